import { Fetch } from "socket.io-client";

let latest: AbortController | undefined;

/**
 * HTTP long-polling that aborts the requests of the previous connection attempt. The library leaves them open, so a
 * server that hangs would use up the browser's six connections to its host, in all tabs and also after it recovered.
 */
export class AbortablePolling extends Fetch {
  private readonly attempt = new AbortController();

  override doOpen(): void {
    latest?.abort();
    latest = this.attempt;
    super.doOpen();
  }

  override doPoll(): void {
    this.request({ method: "GET" }).then(
      (data) => this.onData(data),
      (failure) => this.onError("poll error", failure),
    );
  }

  override doWrite(body: string, onSent: () => void): void {
    this.request({ method: "POST", body }).then(onSent, (failure) => this.onError("write error", failure));
  }

  private async request(options: RequestInit): Promise<string> {
    const response = await fetch(this.uri(), { ...options, signal: this.attempt.signal });
    if (!response.ok) throw new Error(`Status ${response.status}`);
    return response.text();
  }
}
