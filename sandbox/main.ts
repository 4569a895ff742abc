import { INVESTOR_PASSWORD, MOBILE, PASSWORD, TRANSACTION_PASSWORD } from "./seeds/accounts.ts";
import { startSandbox } from "./server/server.ts";
import { readSettings } from "./settings.ts";

const settings = readSettings();
const sandbox = await startSandbox(settings).catch((error) => {
  if (error.code !== "EADDRINUSE") throw error;
  console.error(`
Port ${error.port} is taken. Is another "npm start" still running? Else name other ports in a copy of brands.json:
BRANDS_FILE=other.json npm start
`);
  process.exit(1);
});

console.log(`
Local broker: backend on port ${sandbox.apiPort}, event channel on port ${sandbox.channelPort}
Brands        ${settings.brands.map((brand) => brand.server).join(", ")} (each has its own accounts)
Logins        owner, admin, super, master, broker, sharing, client, demo
Password      ${PASSWORD}   view only: ${INVESTOR_PASSWORD}   transaction password: ${TRANSACTION_PASSWORD}
Mobile        ${MOBILE} (for a password reset; one-time codes appear here)
`);

process.once("exit", () => sandbox.broker.flush());
// A signal's default action would skip the exit listener.
for (const signal of ["SIGINT", "SIGTERM", "SIGHUP"]) process.on(signal, () => process.exit());

// When forked by a script: report the ports once listening, and exit when the script does.
process.send?.({ apiPort: sandbox.apiPort, channelPort: sandbox.channelPort });
process.once("disconnect", () => process.exit());
