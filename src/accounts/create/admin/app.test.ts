/*
 * Checks how `adminFields` turns the form's state into a request: derived names, cleaned domains,
 * the colour's order of precedence, and the refusals.
 */
import { expect, test } from "vitest";
import { adminFields, EMPTY_APP } from "./app";

/**
 * Each picture is a different letter, and the colour differs from the default, so its source can
 * be told.
 */
const logo = { logo: "a", logo192: "b", logo512: "c", ico: "d", color: "#ff0000", width: 64, height: 64 };
const app = { ...EMPTY_APP, logo, domain: "acme.in" };

test.each([
  ["my-server 2", app, { app_name: "MyServer2", theme_color: "#ff0000", build: false }],
  ["SVR1", { ...app, domain: " HTTPS://www.Acme.in:8080/a?b " }, { app_name: "Svr1", domain: "acme.in" }],
  ["--", { ...app, appName: "Own", color: "#00aa00" }, { app_name: "Own", theme_color: "#00aa00" }],
  [
    "a",
    { ...app, logo: { ...logo, color: undefined }, apiUrl: " x " },
    { theme_color: "#435abd", api_url: "x" },
  ],
])("the app of server %s", (server, state, brand) => {
  expect(adminFields(server, state)).toMatchObject({ fields: { admin_server: server, brand } });
});

// "localhost:80.1" has its only dot after the colon. That part is cut off, and "localhost" is
// refused.
test.each([
  ["a", EMPTY_APP, /^Pick the app logo/],
  ["a", { ...app, domain: "localhost:80.1" }, /^Enter the domain/],
  ["--", app, /^Enter the app name/],
])("an incomplete app is refused unless it is turned off (%#)", (server, state, problem) => {
  expect(adminFields(server, state).problem).toMatch(problem);
  // `toEqual` also rules out a leftover `brand` or problem.
  expect(adminFields(server, { ...state, enabled: false })).toEqual({ fields: { admin_server: server } });
});
