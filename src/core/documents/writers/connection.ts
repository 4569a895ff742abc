/** The writers run in workers: laying out and compressing thousands of rows takes seconds. */

/** Told how far a piece of work has come, from 0 to 1. */
export type OnProgress = (share: number) => void;

type Handler<Request, Response> = (request: Request, onProgress?: OnProgress) => Promise<Response>;
type Reply<Response> = { response: Response } | { failure: string } | { progress: number };

/** Rows are formatted and sent in batches of this size, and the main thread is free between two batches. */
const BATCH_SIZE = 500;

export function* batches<Row>(rows: readonly Row[]): Generator<[batch: readonly Row[], offset: number]> {
  for (let offset = 0; offset < rows.length; offset += BATCH_SIZE)
    yield [rows.slice(offset, offset + BATCH_SIZE), offset];
}

/** The worker's side. */
export function serve<Request, Response>(handle: Handler<Request, Response>): void {
  self.onmessage = ({ data }: MessageEvent<Request>) => {
    let posted = 0;
    const onProgress = (progress: number) => {
      if (progress < posted + 0.01) return;
      posted = progress;
      self.postMessage({ progress });
    };
    handle(data, onProgress).then(
      (response) => self.postMessage({ response }),
      (failure: unknown) => self.postMessage({ failure: String(failure) }),
    );
  };
}

/** The page's side: runs `use` with a function that sends one request at a time, then ends the worker. */
export async function withWorker<Request, Response, Result>(
  worker: Worker,
  use: (send: Handler<Request, Response>) => Promise<Result>,
): Promise<Result> {
  // Rejects for good, because a script that fails to load may report it before the first request.
  const crashed = new Promise<never>((_, reject) => {
    worker.onerror = (event) => reject(new Error(event.message || "The document writer could not be loaded"));
  });
  const send = (request: Request, onProgress?: OnProgress) =>
    new Promise<Response>((resolve, reject) => {
      worker.onmessage = ({ data }: MessageEvent<Reply<Response>>) => {
        if ("progress" in data) onProgress?.(data.progress);
        else if ("failure" in data) reject(new Error(data.failure));
        else resolve(data.response);
      };
      worker.postMessage(request);
    });
  try {
    return await Promise.race([use(send), crashed]);
  } finally {
    worker.terminate();
  }
}
