import { expect, test } from "vitest";
import {
  accountText,
  ageInYears,
  areDetailsComplete,
  formatDepositAmount,
  generateLoginName,
  generatePassword,
  latestBirthDate,
  noFields,
} from "./account";

const details = {
  ...noFields,
  first_name: "Asha",
  last_name: "Rao",
  dob: "1990-01-01",
  mobile: "9876501234",
  email: "asha@mail.example",
};

test.each([
  ["complete", {}, true, true],
  ["a blank name", { last_name: " " }, false, false],
  ["under age", { dob: new Date().toISOString().slice(0, 10) }, false, false],
  ["no birth date", { dob: "" }, false, false],
  ["an address without a full stop", { email: "asha@mail" }, false, false],
  ["a country code, blanks and hyphens", { mobile: "+91 98765-01234" }, true, true],
  ["nine digits", { mobile: "987650123" }, false, true],
  ["a bracket in the number", { mobile: "(98765)01234" }, true, false],
])("details with %s", (_what, changes, real, demo) => {
  expect(areDetailsComplete("real", { ...details, ...changes })).toBe(real);
  expect(areDetailsComplete("demo", { ...details, ...changes })).toBe(demo);
});

test("the latest birth date that can be chosen is of age", () => {
  const now = Date.parse("2025-03-10T18:00Z");
  expect(ageInYears(latestBirthDate(now), now)).toBeGreaterThanOrEqual(18);
  expect(ageInYears("1970-01-01", now)).toBeGreaterThan(55);
});

test("generated names and passwords are easy to read aloud", () => {
  expect(generateLoginName("Aé Bo-cdef")).toMatch(/^ABOC[1-9]\d{3}$/);
  expect(generateLoginName("आशा")).toMatch(/^USER\d{4}$/);
  expect(generatePassword(200)).toMatch(/^[a-hjkmnp-zA-HJ-NP-Z2-9]{200}$/);
});

test("deposits are grouped as their currency is", () => {
  expect([formatDepositAmount(10_000_000), formatDepositAmount("25000", "USD")]).toEqual([
    "1,00,00,000 INR",
    "25,000 USD",
  ]);
});

test("the copied text of a new account", () => {
  const account = {
    kind: "demo",
    username: "DEMO1",
    password: "p1",
    investor_password: "",
    server: "",
  } as const;
  expect(accountText(account, "VELMORA")).toBe(
    "Server: VELMORA-Demo\nAccount: Demo · INR\nLogin: DEMO1\nPassword: p1\nInvestor password: -",
  );
});
