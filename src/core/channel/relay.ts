import { WebSocket as Transport, XHR } from "socket.io-client";
import RelayWorker from "./relay.worker?worker&inline";

type Notice = { name: "open" } | { name: "error" } | { name: "close"; code: number; reason: string };

/** What the client uses of a socket; the connection itself is in the worker. */
class RelayedSocket {
  onopen?: () => void;
  onmessage?: (event: { data: unknown }) => void;
  onerror?: (event: unknown) => void;
  onclose?: (event: unknown) => void;
  private readonly worker = new RelayWorker();

  constructor(address: string) {
    this.worker.onmessage = ({ data: events }: MessageEvent<(string | ArrayBuffer | Notice)[]>) => {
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

class Relay extends Transport {
  override createSocket(address: string): RelayedSocket {
    return new RelayedSocket(address);
  }
}

/**
 * How the channel travels. A busy market sends thousands of messages a second, and receiving one costs the window
 * more than drawing it: a worker receives them and hands them on together. Where there can be no worker, the channel
 * stays with plain requests.
 */
export const TRANSPORTS = [XHR, Relay];
export { io } from "socket.io-client";
