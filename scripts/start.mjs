/** Runs the local broker and the development server until Ctrl+C. */
import "./install.mjs";
import { fork } from "node:child_process";
import { once } from "node:events";

const broker = fork("sandbox/main.ts", { execArgv: ["--import", "tsx"] });
// The code is null when a signal ended the broker; that counts as a failure.
broker.once("exit", (code) => process.exit(code ?? 1));
await once(broker, "message");

/**
 * A static import would be resolved before `install.mjs` runs, and fail while packages are
 * missing.
 */
const { createServer } = await import("vite");
const hasScreen = process.platform !== "linux" || process.env.DISPLAY || process.env.WAYLAND_DISPLAY;
const application = await createServer({ server: { open: Boolean(hasScreen) } });
await application.listen();
application.printUrls();
