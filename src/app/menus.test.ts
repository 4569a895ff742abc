/*
 * Collects the menu entries of six roles and checks that each value is the path of a screen of
 * that role or one of two values that stand for actions.
 */
import { expect, test } from "vitest";
import { GLOBAL_ALERT } from "@/core/destinations";
import type { UserRole } from "@/core/roles";
import { SEGMENTS } from "@/core/segments";
import { DRAWER_TAB, phoneTabs, sideTreeMenu, stripTabs, topBarMenu } from "@/shell/navigation/menus";
import { screensOf } from "./screens";

/**
 * Menus and screens are both given this profile with each flag set to 1.
 */
const flags = [...SEGMENTS.map(({ flag }) => flag), "mtrade", "intraday_sq"];
const profile = Object.fromEntries(flags.map((flag) => [flag, 1]));

test.each([0, 1, 2, 3, 4, 5] as UserRole[])("every menu entry of role %i leads to a screen", (role) => {
  const viewer = { role, profile, viewOnly: false };
  const entries = [sideTreeMenu, topBarMenu, stripTabs].flatMap((menu) => menu(viewer));
  const values = [...entries, ...entries.flatMap(({ children = [] }) => children), ...phoneTabs(role)].map(
    ({ value }) => value,
  );
  const paths = screensOf(role, profile).map(({ path }) => path);
  const actions = [GLOBAL_ALERT, DRAWER_TAB];
  // Guards the next check, which would pass without testing anything if the menus came out empty.
  expect(values.length).toBeGreaterThan(30);
  expect(values.filter((value) => !paths.includes(`/${value}`) && !actions.includes(value))).toEqual([]);
});
