/*
 * Turns the raw user map response into typed nodes and holds the rules that the map's views share.
 * readHierarchy reads the same accounts twice, as a flat list and as a tree, and works out which
 * branches start open. flattenTree then turns the tree and a set of open ids into rows,
 * matchesMapFilters decides on one node at a time, and buildLineage lists the chain above an
 * account. Nothing here keeps state.
 */
import { type AccountRef, type HierarchyChain, readChain } from "@/core/accounts/chain";
import { LEVEL, LEVELS, type LevelKey, levelOf, levelsBelow } from "@/core/accounts/levels";
import type { AnswerOf } from "@/core/api/contract";
import type { MapFields, MapStatsFields } from "@/core/api/records";
import { Refusal } from "@/core/api/request";
import { isRecord, num, optionalNum, records, text } from "@/core/read";

export interface HierarchyNode extends AccountRef {
  /**
   * Undefined when the response has no readable number. Display falls back to client through
   * levelKeyOf, but the filters compare this raw value.
   */
  role: number | undefined;
  /** 1 is active and 0 suspended. Any other value is shown as suspended but passes neither status filter. */
  status: number | undefined;
  chain: HierarchyChain;
  balance: number | undefined;
  credit: number | undefined;
  profitLoss: number | undefined;
  sharing: number | undefined;
  /** These three are shown as received. */
  createdAt: string;
  lastLogin: string;
  device: string;
  children: readonly HierarchyNode[];
}

export interface HierarchyStats {
  /**
   * A count missing from the response stays undefined, so it can be told from zero.
   */
  counts: Record<LevelKey, number | undefined>;
  balance: number;
}

export interface Hierarchy {
  /**
   * The nodes here and in `tree` are separate objects even for the same account, so match them by
   * id and not by reference.
   */
  users: readonly HierarchyNode[];
  tree: readonly HierarchyNode[];
  stats: HierarchyStats | undefined;
  /** The branches that start open, by the viewer's role. A new set for every response. */
  initiallyOpen: ReadonlySet<string>;
}

/**
 * Calls itself for the children, so reading a root reads its whole branch.
 */
const readNode = (row: MapFields): HierarchyNode => ({
  id: text(row.id),
  username: text(row.username),
  name: text(row.name),
  role: optionalNum(row.type),
  status: optionalNum(row.status),
  chain: readChain(row),
  balance: optionalNum(row.deposit_current),
  credit: optionalNum(row.deposit_total),
  profitLoss: optionalNum(row.profit_loss),
  sharing: optionalNum(row.sharing),
  createdAt: text(row.date_created),
  lastLogin: text(row.last_login_date),
  device: text(row.device),
  children: records(row.children).map(readNode),
});

export const readStats = (stats: MapStatsFields): HierarchyStats => ({
  counts: {
    admin: optionalNum(stats.total_admins),
    super: optionalNum(stats.total_supers),
    master: optionalNum(stats.total_masters),
    broker: optionalNum(stats.total_brokers),
    user: optionalNum(stats.total_clients),
  },
  balance: num(stats.total_balance),
});

export function readHierarchy(answer: AnswerOf<"user_map">, viewerRole: number | undefined): Hierarchy {
  const { data } = answer;
  // An answer without a data record counts as refused. Missing stats, by contrast, only leave
  // `stats` undefined.
  if (!isRecord(data)) throw new Refusal(answer);
  const users = records(data.users).map(readNode);
  // The index counts before clients are dropped, so no third level moves up to take their place.
  // With broker and user below the viewer, only brokers start open.
  const openLevels = levelsBelow(viewerRole).filter((level, index) => index < 2 && level !== LEVEL.user);
  // Checked against the flat list, so a node that occurs only in the tree starts closed.
  const startsOpen = (node: HierarchyNode) => openLevels.some(({ role }) => role === node.role);
  return {
    users,
    tree: records(data.tree).map(readNode),
    stats: isRecord(data.stats) ? readStats(data.stats) : undefined,
    initiallyOpen: new Set(users.filter(startsOpen).map(({ id }) => id)),
  };
}

/** The map shows any unknown role as a client. */
export const levelKeyOf = ({ role }: HierarchyNode): LevelKey => levelOf(role)?.key ?? "user";

export const statusText = ({ status }: HierarchyNode) => (status === 1 ? "Active" : "Suspended");

/**
 * Searches depth first and stops at the first match. A missing id visits every node and gives
 * undefined.
 */
export function findNode(nodes: readonly HierarchyNode[], id: string): HierarchyNode | undefined {
  for (const node of nodes) {
    const found = node.id === id ? node : findNode(node.children, id);
    if (found) return found;
  }
  return undefined;
}

interface LineageStep extends AccountRef {
  level: LevelKey;
  isTarget: boolean;
}

/** The account's uplines from the top down, and last the account itself. */
export function buildLineage(node: HierarchyNode): LineageStep[] {
  // The empty array makes flatMap skip the client level, which has no place among the uplines.
  const uplines = LEVELS.flatMap(({ key }) =>
    key === "user" ? [] : { ...node.chain[key], level: key, isTarget: false },
  );
  const { id, username, name } = node;
  // An upline counts when it has a username, a name or an id above 0. With super id 2, a master
  // username and broker id 0, the result is super, master and the account itself.
  return [
    ...uplines.filter((step) => step.username || step.name || num(step.id) > 0),
    { id, username, name, level: levelKeyOf(node), isTarget: true },
  ];
}

export interface MapFilters {
  query: string;
  level: LevelKey | "all";
  status: "all" | "active" | "suspended";
}

/**
 * All three filters must pass. An account of unknown role is displayed as a client, yet the client
 * filter leaves it out because its own role number differs.
 */
export function matchesMapFilters(node: HierarchyNode, { query, level, status }: MapFilters): boolean {
  if (level !== "all" && node.role !== LEVEL[level].role) return false;
  if (status !== "all" && node.status !== (status === "active" ? 1 : 0)) return false;
  // A query of spaces alone becomes empty and lets the account through.
  const wanted = query.trim().toLowerCase();
  if (!wanted) return true;
  // Matches any part of the field, so "40" also finds an id of 1402.
  const has = (field: string) => field.toLowerCase().includes(wanted);
  return (
    has(node.username) ||
    has(node.name) ||
    has(node.id) ||
    Object.values(node.chain).some(({ username }) => has(username))
  );
}

/** A visible node of the tree. */
export interface TreeRow {
  node: HierarchyNode;
  depth: number;
  isOpen: boolean;
}

/** The visible nodes in reading order, so that the tree can be virtualised like a list. */
export function flattenTree(roots: readonly HierarchyNode[], open: ReadonlySet<string>): TreeRow[] {
  const rows: TreeRow[] = [];
  // Adds the parent before its children, which gives reading order. Below a closed node nothing is
  // added, even if ids further down are in the set; they show again once it opens.
  const add = (node: HierarchyNode, depth: number) => {
    const isOpen = open.has(node.id);
    rows.push({ node, depth, isOpen });
    if (isOpen) for (const child of node.children) add(child, depth + 1);
  };
  for (const root of roots) add(root, 0);
  return rows;
}
