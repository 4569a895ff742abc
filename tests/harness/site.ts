import { once } from "node:events";
import { readFileSync } from "node:fs";
import { readFile } from "node:fs/promises";
import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import { extname, join } from "node:path";
import { gzipSync } from "node:zlib";
import { readSettings } from "../../sandbox/settings.ts";

const CONTENT_TYPES: Record<string, string> = {
  ".html": "text/html",
  ".js": "text/javascript",
  ".css": "text/css",
  ".svg": "image/svg+xml",
};

interface Ports {
  apiPort: number;
  channelPort: number;
}

const builtFor = readSettings({});

const README = readFileSync("README.md", "utf8");
/** The security policy that the README gives to operators, with the local broker's plain addresses. */
const POLICY = (/Content-Security-Policy "(.*)" always/.exec(README)?.[1] ?? "")
  .replaceAll("https:", "https: http:")
  .replaceAll("wss:", "wss: ws:");

/**
 * Serves a build on a free port. The ports of `brands.json` in its scripts are replaced by the given broker's, so one
 * build serves any number of brokers side by side. With `compress`, scripts and styles are sent as a web server would.
 */
export async function serveBuild(folder: string, { apiPort, channelPort }: Ports, { compress = false } = {}) {
  const withPorts = (script: string) =>
    script.replace(new RegExp(`(?<=localhost:)(${builtFor.apiPort}|${builtFor.channelPort})`, "g"), (port) =>
      String(Number(port) === builtFor.apiPort ? apiPort : channelPort),
    );

  const server = createServer(async (request, response) => {
    const { pathname } = new URL(request.url ?? "/", "http://localhost");
    const file = join(folder, pathname.replace(/\/$/, "/index.html"));
    const content = await readFile(file).catch(() => undefined);
    if (!content) return response.writeHead(404).end();
    response.setHeader("Content-Security-Policy", POLICY);
    response.setHeader("Content-Type", CONTENT_TYPES[extname(file)] ?? "application/octet-stream");
    const body = file.endsWith(".js") ? withPorts(content.toString()) : content;
    if (compress && /\.(html|js|css|svg)$/.test(file))
      response.setHeader("Content-Encoding", "gzip").end(gzipSync(body));
    else response.end(body);
  });
  await once(server.listen(0, "127.0.0.1"), "listening");
  return {
    url: `http://localhost:${(server.address() as AddressInfo).port}`,
    close() {
      server.closeAllConnections();
      server.close();
    },
  };
}
