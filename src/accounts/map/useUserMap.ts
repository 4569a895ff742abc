import { startTransition, useCallback, useMemo, useState } from "react";
import type { AnswerOf } from "@/core/api/contract";
import { useLoad } from "@/core/api/useLoad";
import { getSession } from "@/core/session/session";
import { findNode, type HierarchyNode, readHierarchy } from "./hierarchy";

const TEXTS = { refused: "Failed to load user map data", network: "Failed to connect to UserMap service" };
const NONE: ReadonlySet<string> = new Set();

const read = (answer: AnswerOf<"user_map">) => readHierarchy(answer, getSession().role);

/** The map with its open branches and the chosen account. A successful load resets the branches and keeps the choice. */
export function useUserMap() {
  const load = useLoad("user_map", {}, { read, texts: TEXTS });
  const map = load.data;

  const initial = map?.initiallyOpen ?? NONE;
  const [branches, setBranches] = useState({ initial, open: initial });
  if (branches.initial !== initial) setBranches({ initial, open: initial });
  const toggle = useCallback(
    (id: string) =>
      setBranches((now) => {
        const open = new Set(now.open);
        if (!open.delete(id)) open.add(id);
        return { ...now, open };
      }),
    [],
  );

  const [picked, choose] = useState<HierarchyNode>();
  const chosen = useMemo(() => {
    if (!picked || !map) return picked;
    // Only the tree's records carry children.
    return findNode(picked.children.length > 0 ? map.tree : map.users, picked.id) ?? picked;
  }, [picked, map]);

  /** With thousands of accounts this is rendered in short tasks. */
  const setOpen = (open: ReadonlySet<string>) => startTransition(() => setBranches({ initial, open }));

  return {
    load,
    open: branches.open,
    toggle,
    expandAll: () => setOpen(new Set(map?.users.map(({ id }) => id))),
    collapseAll: () => setOpen(NONE),
    chosen,
    choose,
  };
}
