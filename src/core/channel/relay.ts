import { WebSocket as Transport } from "socket.io-client";
import RelayWorker from "./relay.worker?worker&inline";

type SocketEvent = { name: "open" } | { name: "error" } | { name: "close"; code: number; reason: string };

/** The part of the WebSocket interface that the client uses; the real socket is in the worker. */
class RelayedSocket {
  onopen?: () => void;
  onmessage?: (event: { data: unknown }) => void;
  onerror?: (event: unknown) => void;
  onclose?: (event: unknown) => void;
  private readonly worker = new RelayWorker();

  constructor(address: string) {
    this.worker.onmessage = ({ data: events }: MessageEvent<(string | ArrayBuffer | SocketEvent)[]>) => {
      for (const event of events) {
        if (typeof event === "object" && "name" in event) this[`on${event.name}`]?.(event);
        else this.onmessage?.({ data: event });
      }
    };
    this.worker.onerror = (event) => this.onerror?.(event);
    this.worker.postMessage({ open: address });
  }

  send(data: string | ArrayBuffer): void {
    this.worker.postMessage({ send: data });
  }

  close(): void {
    this.worker.postMessage("close");
  }
}

/**
 * A WebSocket transport that receives in a worker. A busy market sends thousands of messages a second, and receiving
 * them one by one costs the main thread more than rendering them: the worker passes them on in batches.
 */
export class WorkerTransport extends Transport {
  override createSocket(address: string): RelayedSocket {
    return new RelayedSocket(address);
  }
}
