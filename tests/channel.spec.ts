/*
 * Checks how the page copes when its price channel hangs, closes, dismisses it or merely falls
 * silent. A proxy sits between the built site and the broker's channel, while the API is reached
 * directly, so prices can be cut off without disturbing the sign-in. The tests then compare the
 * notice on the page, the movement of the prices and the sockets counted on the server.
 */
import type { Page } from "@playwright/test";
import { BUILD, test as base, expect, PHONE, signIn } from "./fixtures";
import { openProxy } from "./harness/proxy";
import { serveBuild } from "./harness/site";
import { watchRow } from "./pages";

/**
 * The fixtures build on one another: broker, then proxy, then site. What follows use() is the
 * teardown, which runs in reverse order, so the site closes before the proxy it points to.
 */
const test = base.extend<{ channelProxy: Awaited<ReturnType<typeof openProxy>> }>({
  channelProxy: async ({ broker }, use) => {
    const channelProxy = await openProxy(broker.channelPort);
    await use(channelProxy);
    channelProxy.close();
  },
  // Replacing baseURL makes relative addresses open this site, whose channel port is the proxy's.
  baseURL: async ({ broker, channelProxy }, use) => {
    const site = await serveBuild(BUILD, { apiPort: broker.apiPort, channelPort: channelProxy.port });
    await use(site.url);
    site.close();
  },
});

const NOTICE = "No connection: prices stand still";

async function pricesMove(page: Page): Promise<void> {
  const table = page.getByRole("table", { name: "Watchlist" });
  // Waits for a first price, since otherwise the filling of an empty table would count as a
  // movement.
  await expect(table).toContainText(/\d\.\d\d/);
  // The text is read once and the table must come to differ from it. Both sides have to use
  // innerText: the default, textContent, can differ in white space alone and would pass at once.
  await expect(table).not.toHaveText(await table.innerText(), { useInnerText: true });
}

test("a channel that hangs is reported, and reconnects after any number of hung attempts", async ({
  page,
  channelProxy,
}) => {
  await signIn(page, "client");
  await pricesMove(page);
  const row = watchRow(page, "GOLD");
  const place = await row.boundingBox();
  channelProxy.hang();
  // Well before the protocol's own heartbeat would give up, which takes 20 to 45 seconds.
  await expect(page.getByText(NOTICE)).toBeVisible({ timeout: 18_000 });
  // The row has not moved by a pixel, so the notice does not push the list down.
  expect(await row.boundingBox()).toEqual(place);

  // More abandoned handshakes than the six connections that a browser opens to a host.
  const attempt = async () => {
    // The wait starts before the event, so a handshake sent at once is not missed.
    const handshake = page.waitForRequest(/socket\.io/);
    await page.evaluate(() => window.dispatchEvent(new Event("online")));
    await handshake;
  };
  // Twelve is twice the browser's six. If hung handshakes kept their connections, none would be
  // left for the attempt after the recovery.
  for (let count = 0; count < 12; count++) await attempt();
  channelProxy.recover();
  await attempt();
  await expect(page.getByText(NOTICE)).toBeHidden();
  await pricesMove(page);
});

test("prices come back by themselves after a backend that restarts has dismissed its clients", async ({
  page,
  broker,
}) => {
  await signIn(page, "client");
  await pricesMove(page);
  const clients = () => broker.broker.channel?.of("/").sockets.size;
  // A Socket.IO client does not reconnect on its own when the server has disconnected it, so the
  // page has to open the connection again itself.
  broker.broker.channel?.disconnectSockets();
  // The count must be seen at zero first, or the poll for one could be satisfied by the old
  // connection.
  expect(clients()).toBe(0);
  await expect.poll(clients).toBe(1);
  await pricesMove(page);
});

test.describe("in a market that stands still", () => {
  test.use({ stillMarket: true });

  test("the server answers the client's probes, so the connection is kept", async ({ page, broker }) => {
    await signIn(page, "client");
    await expect.poll(() => broker.broker.channel?.of("/").sockets.size).toBe(1);
    const [socket] = broker.broker.channel?.of("/").sockets.values() ?? [];
    let probes = 0;
    socket?.conn.on("data", (packet) => {
      // In the Socket.IO protocol a packet that starts with 0/ asks to join a namespace other than
      // the default, so ordinary events are not counted.
      if (String(packet).startsWith("0/")) probes++;
    });
    await expect.poll(() => probes).toBeGreaterThanOrEqual(3);
    expect(socket?.connected).toBe(true);
    await expect(page.getByText(NOTICE)).toBeHidden();
  });
});

test.describe("on a phone", () => {
  test.use(PHONE);

  test("the notice lies above the market depth page, which covers the frame", async ({
    page,
    channelProxy,
  }) => {
    await signIn(page, "client");
    await page
      .getByRole("main")
      .getByRole("button", { name: /CRUDEOIL/ })
      .tap();
    await page.getByRole("button", { name: "MarketDepth" }).tap();
    channelProxy.close();
    const notice = page.getByText(NOTICE);
    await expect(notice).toBeVisible();
    // Runs inside the browser, so it can use nothing from the test's scope. It asks which element
    // lies at the centre of the notice. An element that lets presses through would be skipped
    // there, hence the change of style.
    const isOnTop = (bar: HTMLElement) => {
      // Presses go through it.
      bar.style.pointerEvents = "auto";
      const { left, top, width, height } = bar.getBoundingClientRect();
      return bar.contains(document.elementFromPoint(left + width / 2, top + height / 2));
    };
    expect(await notice.evaluate(isOnTop)).toBe(true);
  });
});
