/*
 * Checks how a raw answer becomes groups and how filters choose and order them, using one small
 * answer for all cases.
 */
import { expect, test } from "vitest";
import { type GroupView, ipRiskLevel, readIpCheck, shownGroups } from "./groups";

/**
 * The fixture mixes numbers with numeric text, and gives one readable time, one missing and one
 * unreadable.
 */
const { groups } = readIpCheck({
  error: "False",
  data: {
    ips: [
      { ip: "a", user_count: 1, total_logins: 9, last_login: "2025-03-05 14:07:09", city: "Pune" },
      {
        ip: "b",
        user_count: "2",
        total_logins: 4,
        users: [{ status: "1", broker_username: "Ravi" }, { status: 0 }],
      },
      { ip: "c", user_count: 3, total_logins: 4, last_login: "soon" },
    ],
  },
});

// A missing time becomes "-", while text that is no date is kept as it came.
test("reads dates, risk bands and a status that arrives as text", () => {
  expect(groups.map((group) => [group.lastLogin, ipRiskLevel(group).label])).toEqual([
    ["05 Mar 2025, 02:07:09 pm", "Normal"],
    ["-", "Medium (2)"],
    ["soon", "High (3+)"],
  ]);
  expect(groups[1]?.accounts.map(({ isActive }) => isActive)).toEqual([true, false]);
});

// Each case overrides the defaults below. " rav " finds the broker Ravi despite spaces and case;
// by logins, `a` leads with 9 and the tie at 4 leaves `b` before `c`; by ascending time, the two
// without a usable date come before `a`.
test.each<[Partial<GroupView>, string]>([
  [{}, "cba"],
  [{ onlyShared: true }, "cb"],
  [{ search: " rav " }, "b"],
  [{ search: "PUNE" }, "a"],
  [{ sortBy: "logins" }, "abc"],
  [{ sortBy: "lastLoginTime", isAscending: true }, "bca"],
])("the view %j shows %s", (view, expected) => {
  const shown = shownGroups(groups, {
    search: "",
    onlyShared: false,
    sortBy: "userCount",
    isAscending: false,
    ...view,
  });
  expect(shown.map(({ ip }) => ip).join("")).toBe(expected);
});
