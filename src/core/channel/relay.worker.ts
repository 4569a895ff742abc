/** Holds the connection of `relay.ts`: what comes from it is handed on a few dozen messages at a time. */

const BEAT = 8;

let connection: WebSocket;
let waiting: unknown[] = [];

function flush(): void {
  self.postMessage(waiting);
  waiting = [];
}

function tell(event: unknown): void {
  if (!waiting.length) setTimeout(flush, BEAT);
  waiting.push(event);
}

function open(address: string): void {
  connection = new WebSocket(address);
  connection.binaryType = "arraybuffer";
  connection.onmessage = ({ data }) => tell(data);
  connection.onopen = () => tell({ name: "open" });
  connection.onerror = () => tell({ name: "error" });
  connection.onclose = ({ code, reason }) => {
    waiting.push({ name: "close", code, reason });
    flush();
    self.close();
  };
}

self.onmessage = ({ data }: MessageEvent<{ open: string } | { send: string | ArrayBuffer } | "close">) => {
  if (data === "close") connection.close();
  else if ("open" in data) open(data.open);
  else connection.send(data.send);
};
