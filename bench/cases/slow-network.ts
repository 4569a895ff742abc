import type { Page } from "@playwright/test";
import { PASSWORD } from "../../sandbox/seeds/accounts.ts";
import { pinStored } from "../../tests/harness/session.ts";
import type { Bench } from "../bench.ts";
import { report } from "../measure.ts";

const ROUNDS = 5;
/** Between two keys, for a quick typist. A browser that fills in a saved login takes no time. */
const PACES = { typed: 120, "filled in": 0 };

interface Screen {
  username: string;
  unit: string;
  /** The screen is of use once this element has this text. */
  element: string;
  text: string;
}

const SCREENS: Screen[] = [
  {
    username: "client",
    unit: "press to first price ms",
    element: "main [data-row-index]",
    text: String.raw`\d\.\d\d`,
  },
  { username: "master", unit: "press to home ms", element: "main", text: String.raw`Trades ?\d` },
];

/** Runs in the page: the time from the next click to the end of the first frame in which the screen is of use. */
function timeFromClick({ element, text }: Screen) {
  const time = new Promise<number>((resolve) => {
    const onClick = ({ timeStamp }: Event) => {
      const look = () => {
        const shown = document.querySelector(element)?.textContent ?? "";
        if (new RegExp(text).test(shown)) setTimeout(() => resolve(performance.now() - timeStamp));
        else requestAnimationFrame(look);
      };
      look();
    };
    window.addEventListener("click", onClick, { capture: true, once: true });
  });
  return { time };
}

async function signIn(page: Page, screen: Screen, delay: number) {
  await page.goto("/", { waitUntil: "commit" });
  await page.getByLabel("Login", { exact: true }).focus();
  const form = await page.evaluate(() => performance.now());
  await page.keyboard.type(screen.username, { delay });
  await page.getByLabel("Password", { exact: true }).focus();
  await page.keyboard.type(PASSWORD, { delay });
  const watch = await page.evaluateHandle(timeFromClick, screen);
  await page.getByRole("button", { name: "Sign In", exact: true }).click();
  return { form, shown: await watch.evaluate(({ time }) => time) };
}

const median = (times: number[]): number => times.sort((a, b) => a - b)[times.length >> 1] ?? 0;

/**
 * Target on a phone's network with nothing cached: a client's first price within 1.5 s of the press of "Sign In", and a
 * master's home within 2 s.
 */
export default async function slowNetwork(bench: Bench) {
  const broker = await bench.startBroker();
  for (const screen of SCREENS) {
    for (const [pace, delay] of Object.entries(PACES)) {
      const forms: number[] = [];
      const screens: number[] = [];
      for (let round = 0; round < ROUNDS; round++) {
        const page = await broker.visitor({ phone: true, slowNetwork: true });
        // Without the gates that wait for the user.
        await pinStored(page.context(), { rules_accepted: "true", tour_tips_off: "1", tpassword: "0" });
        const { form, shown } = await signIn(page, screen, delay);
        forms.push(form);
        screens.push(shown);
        await page.close();
      }
      report(`${screen.username}, login ${pace}`, {
        "sign-in form ms": median(forms),
        [screen.unit]: median(screens),
      });
    }
  }
}
