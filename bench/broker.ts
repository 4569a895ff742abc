import { fork } from "node:child_process";
import { once } from "node:events";
import { PASSWORD } from "../sandbox/seeds/accounts.ts";
import { readSettings } from "../sandbox/settings.ts";
import type { AnswerOf } from "../src/core/api/contract.ts";

export interface BrokerOptions {
  /** The size of the brokerage. Without it there are the few usual accounts. */
  clients?: number;
  /** Of the whole market. Without it each symbol ticks twice a second. */
  ticksPerSecond?: number;
}

/** A local broker on free ports, in a process of its own so that it does not slow down the measuring one. */
export async function forkBroker(dataFolder: string, { clients, ticksPerSecond }: BrokerOptions) {
  const child = fork("sandbox/main.ts", {
    execArgv: ["--import", "tsx"],
    stdio: ["ignore", "ignore", "inherit", "ipc"],
    env: {
      ...process.env,
      SANDBOX_API_PORT: "0",
      SANDBOX_CHANNEL_PORT: "0",
      SANDBOX_DATA: dataFolder,
      SANDBOX_CLIENTS: String(clients ?? ""),
      SANDBOX_TICKS_PER_SECOND: String(ticksPerSecond ?? ""),
    },
  });
  const exited = once(child, "exit");
  const ports = await new Promise<{ apiPort: number; channelPort: number }>((resolve, reject) => {
    child.once("message", resolve);
    exited.then(() => reject(new Error("The local broker did not start.")));
  });

  async function logIn(username: string): Promise<AnswerOf<"login">> {
    const [brand] = readSettings({}).brands;
    const response = await fetch(`http://127.0.0.1:${ports.apiPort}/login`, {
      method: "POST",
      headers: { EntryKey: brand?.entryKey ?? "" },
      body: JSON.stringify({ data: { server: brand?.server, username, password: PASSWORD } }),
    });
    return response.json();
  }

  async function stop(): Promise<void> {
    child.kill();
    await exited;
  }

  return { ...ports, logIn, stop };
}
