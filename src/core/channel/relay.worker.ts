/** Holds the WebSocket of `relay.ts` and posts its messages to the main thread in batches. */

const BATCH_MS = 16;

/**
 * Set by the `open` message, which must therefore come before `send` and `close`.
 */
let connection: WebSocket;
let batch: unknown[] = [];

function flush(): void {
  self.postMessage(batch);
  batch = [];
}

/**
 * The first event of a batch starts the timer; those of the next 16 ms join it in order.
 */
function enqueue(event: unknown): void {
  if (!batch.length) setTimeout(flush, BATCH_MS);
  batch.push(event);
}

function open(address: string): void {
  connection = new WebSocket(address);
  connection.binaryType = "arraybuffer";
  connection.onmessage = ({ data }) => enqueue(data);
  connection.onopen = () => enqueue({ name: "open" });
  connection.onerror = () => enqueue({ name: "error" });
  // Flushed at once, because `self.close()` discards pending timers and the last messages would be
  // lost with them.
  connection.onclose = ({ code, reason }) => {
    batch.push({ name: "close", code, reason });
    flush();
    self.close();
  };
}

self.onmessage = ({ data }: MessageEvent<{ open: string } | { send: string | ArrayBuffer } | "close">) => {
  if (data === "close") connection.close();
  else if ("open" in data) open(data.open);
  else connection.send(data.send);
};
