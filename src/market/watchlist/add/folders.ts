import { useMemo } from "react";
import { useStore } from "zustand";
import { useLoad } from "@/core/api/useLoad";
import type { Segment } from "@/core/segments";
import type { Instrument } from "@/core/symbols/instruments";
import { symbolAll } from "@/core/symbols/symbols";
import { findSymbols, searchable } from "../../search";
import { readOpenFolders } from "../records";

const FIELDS = {};
const NONE: never[] = [];

/** The segments that the account may add symbols from; empty until loaded. */
export const useOpenFolders = (): readonly Segment[] =>
  useLoad("watchlist", FIELDS, { read: readOpenFolders }).data ?? NONE;

/** The open folder's symbols, or, with a search term, the matches in all folders. */
export function useFolderSymbols(
  folders: readonly Segment[],
  folder: Segment | undefined,
  term: string,
): readonly Instrument[] {
  const lists = useStore(symbolAll);
  const pool = useMemo(
    () => searchable(folders.flatMap(({ storeList }) => lists[storeList] ?? NONE)),
    [folders, lists],
  );
  const wanted = term.trim();
  const found = useMemo(() => (wanted ? findSymbols(pool, wanted) : NONE), [pool, wanted]);
  if (wanted) return found;
  return folder ? (lists[folder.storeList] ?? NONE) : NONE;
}
