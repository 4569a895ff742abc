import type { Screen } from "../src/app/registry";
import { SCREENS } from "../src/app/screens";
import { UserRole } from "../src/core/roles";
import { expect, PHONE, signIn, test } from "./fixtures";
import { inspect, trackRequests } from "./harness/inspect";
import { TROUBLES } from "./harness/troubles";

/**
 * Every screen is opened under each backend fault of `TROUBLES`, on a desktop and on a phone.
 * To keep the run short, the roles that share a screen take turns, and so do the members of a large family.
 */
const DEVICES = [
  { name: "on a desktop", options: {} },
  { name: "on a phone", options: PHONE },
];

const ROLES = {
  client: UserRole.client,
  owner: UserRole.owner,
  admin: UserRole.admin,
  super: UserRole.super,
  master: UserRole.master,
  broker: UserRole.broker,
  sharing: UserRole.sharingBroker,
};
type Login = keyof typeof ROLES;

/** An odd number of turns, so that each comes up on both devices. */
const TURNS: Login[] = ["client", "owner", "master", "client", "admin", "broker", "super"];

/** Of the routes that load the same module, about three are visited in a round. */
function isDue(screen: Screen, turn: number): boolean {
  const family = SCREENS.filter(({ load }) => String(load) === String(screen.load));
  const groups = Math.ceil(family.length / 3);
  return family.indexOf(screen) % groups === turn % groups;
}

/** The login whose turn it is, or else the first that can open the screen. */
function visitorOf({ roles }: Screen, round: number): Login | undefined {
  const logins = [TURNS[round % TURNS.length], ...Object.keys(ROLES)] as Login[];
  return logins.find((login) => roles.includes(ROLES[login]));
}

// Requests may still be on their way when the broker closes.
test.afterEach(({ page }) => page.unrouteAll({ behavior: "ignoreErrors" }));

for (const [deviceIndex, device] of DEVICES.entries()) {
  test.describe(device.name, () => {
    test.use(device.options);

    for (const [troubleIndex, trouble] of TROUBLES.entries()) {
      const due = SCREENS.filter((screen) => isDue(screen, troubleIndex + deviceIndex));
      const round = troubleIndex * DEVICES.length + deviceIndex;

      for (const login of Object.keys(ROLES)) {
        const screens = due.filter((screen) => visitorOf(screen, round) === login);
        const paths = screens.map(({ path }) => (path === "*" ? "/" : path));
        if (!paths.length) continue;

        test(`the screens of ${login} still render while ${trouble.name}`, async ({ page }) => {
          test.slow();
          if (!trouble.hangs) await trackRequests(page);
          await trouble.cause(page);
          await signIn(page, login, { path: paths[0] });
          const faults: string[] = [];
          for (const path of paths) {
            await page.goto(`/#${path}`);
            faults.push(...(await inspect(page)).map((fault) => `${path} ${fault}`));
          }
          expect(faults).toEqual([]);
        });
      }
    }
  });
}
