import { INVESTOR_PASSWORD, PASSWORD, TRANSACTION_PASSWORD } from "./accounts.ts";
import { startSandbox } from "./server.ts";
import { readSettings } from "./settings.ts";

const settings = readSettings();
const sandbox = await startSandbox(settings);

console.log(`
Local broker: backend on port ${sandbox.apiPort}, event channel on port ${sandbox.channelPort}
Brands        ${settings.brands.map((brand) => brand.server).join(", ")} (each has its own accounts)
Logins        owner, admin, super, master, broker, sharing, client, demo
Password      ${PASSWORD}   view only: ${INVESTOR_PASSWORD}   transaction password: ${TRANSACTION_PASSWORD}
`);

for (const signal of ["SIGINT", "SIGTERM"] as const) {
  process.once(signal, async () => {
    await sandbox.close();
    process.exit(0);
  });
}
