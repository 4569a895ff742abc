/*
 * Checks how a response becomes nodes, which branches start open, what the filters let through and
 * which uplines a lineage keeps. Three small records, a master, a broker and a client, serve all
 * the tests.
 */
import { expect, test } from "vitest";
import type { MapFields } from "@/core/api/records";
import { buildLineage, flattenTree, type MapFilters, matchesMapFilters, readHierarchy } from "./hierarchy";

/**
 * Names its super by id only and its master by username, while a broker id of 0 means no broker.
 * Status 2 is neither active nor suspended.
 */
const client: MapFields = {
  id: 40,
  username: "asha",
  name: "Asha Rao",
  type: 4,
  status: 2,
  super_id: 2,
  master_username: "mohan",
  master_name: "Patel",
  broker_id: 0,
};
const broker: MapFields = { id: 5, username: "bina", type: 5, status: 0 };
/**
 * The status is text here, and must still pass the "active" filter.
 */
const master: MapFields = {
  id: 3,
  username: "mohan",
  type: 3,
  status: "1",
  children: [{ ...broker, children: [client] }],
};
const answer = { data: { users: [master, broker, client], tree: [master] } };
/**
 * The role decides only which branches start open, so any role would give the same users.
 */
const { users } = readHierarchy(answer, 0);

// For role 2 both the master and the broker start open, so all three rows show. For role 5 only
// clients are below, and nothing opens.
test.each([
  [0, ["mohan"]],
  [1, ["mohan", "-bina"]],
  [2, ["mohan", "-bina", "--asha"]],
  [5, ["mohan"]],
])("role %i starts with the two levels below it open", (role, shown) => {
  const { tree, initiallyOpen } = readHierarchy(answer, role);
  expect(
    flattenTree(tree, initiallyOpen).map(({ node, depth }) => "-".repeat(depth) + node.username),
  ).toEqual(shown);
});

// "MOH " finds the client through its master's username, but "patel" finds nobody, as an upline's
// name is not searched.
test.each<[Partial<MapFilters>, string[]]>([
  [{ query: "  " }, ["mohan", "bina", "asha"]],
  [{ query: "MOH " }, ["mohan", "asha"]],
  [{ query: " r" }, ["asha"]],
  [{ query: "patel" }, []],
  [{ query: "40" }, ["asha"]],
  [{ query: "moh", level: "user" }, ["asha"]],
  [{ status: "active" }, ["mohan"]],
  [{ status: "suspended" }, ["bina"]],
])("the filter %o", (filters, found) => {
  const passing = users.filter((node) =>
    matchesMapFilters(node, { query: "", level: "all", status: "all", ...filters }),
  );
  expect(passing.map(({ username }) => username)).toEqual(found);
});

test("a lineage has the uplines that are named by id or by name, and no others", () => {
  expect(users.map((node) => buildLineage(node).map(({ level }) => level))).toEqual([
    ["master"],
    ["broker"],
    ["super", "master", "user"],
  ]);
});
