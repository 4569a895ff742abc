import { INVESTOR_PASSWORD, MOBILE, PASSWORD, TRANSACTION_PASSWORD } from "./seeds.ts";
import { startSandbox } from "./server.ts";
import { readSettings } from "./settings.ts";

const settings = readSettings();
const sandbox = await startSandbox(settings);

console.log(`
Local broker: backend on port ${sandbox.apiPort}, event channel on port ${sandbox.channelPort}
Brands        ${settings.brands.map((brand) => brand.server).join(", ")} (each has its own accounts)
Logins        owner, admin, super, master, broker, sharing, client, demo
Password      ${PASSWORD}   view only: ${INVESTOR_PASSWORD}   transaction password: ${TRANSACTION_PASSWORD}
Mobile        ${MOBILE} (for a password reset; one-time codes appear here)
`);

for (const signal of ["SIGINT", "SIGTERM"] as const) {
  process.once(signal, async () => {
    await sandbox.close();
    process.exit(0);
  });
}
