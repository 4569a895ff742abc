import { useSyncExternalStore } from "react";
import { roundTo } from "../format/numbers";
import { onSessionEnd } from "../session/session";

export type EntryId = string | number;

/** The live profit and loss of one position, and the viewer's share of it. */
export interface PnlEntry {
  id: EntryId;
  pf: number;
  sharing_pf: number;
}

export interface PnlSums {
  total: number;
  sharing_pf: number;
}

const NOTHING: PnlSums = { total: 0, sharing_pf: 0 };

/** Live results by position id, with their sums. Ids are told apart exactly: 7 and "7" are two entries. */
export class Tally {
  private readonly entries = new Map<EntryId, PnlEntry>();
  private readonly entryViews = new Map<EntryId, Set<() => void>>();
  private readonly sumViews = new Set<() => void>();
  private shown = NOTHING;
  private isDue = false;

  /**
   * Replaces the entries of these ids. The sums follow when all of a frame's quotes have been taken in, and before it is
   * drawn: at every moment the rows on the screen add up to the total beside them.
   */
  setPl(entries: readonly PnlEntry[]): void {
    for (const entry of entries) {
      this.entries.set(entry.id, entry);
      this.tell(entry.id);
    }
    if (this.isDue) return;
    this.isDue = true;
    queueMicrotask(() => this.publish());
  }

  clearPl(): void {
    this.keepOnly(new Set());
  }

  /** Drops the entries of positions that are no longer open. */
  keepOnly(ids: ReadonlySet<EntryId>): void {
    for (const id of [...this.entries.keys()]) {
      if (ids.has(id)) continue;
      this.entries.delete(id);
      this.tell(id);
    }
    this.publish();
  }

  entry(id: EntryId): PnlEntry | undefined {
    return this.entries.get(id);
  }

  get pfdata(): PnlEntry[] {
    return [...this.entries.values()];
  }

  /** The sums of this very moment, also within a frame. */
  get sums(): PnlSums {
    let total = 0;
    let sharing = 0;
    for (const { pf, sharing_pf } of this.entries.values()) {
      total += pf;
      sharing += sharing_pf;
    }
    return { total: roundTo(total), sharing_pf: roundTo(sharing) };
  }

  readonly shownSums = (): PnlSums => this.shown;

  readonly onSums = (hear: () => void): (() => void) => {
    this.sumViews.add(hear);
    return () => this.sumViews.delete(hear);
  };

  onEntry(id: EntryId, hear: () => void): () => void {
    const views = this.entryViews.get(id) ?? new Set();
    this.entryViews.set(id, views.add(hear));
    return () => {
      views.delete(hear);
      if (!views.size) this.entryViews.delete(id);
    };
  }

  private tell(id: EntryId): void {
    for (const hear of this.entryViews.get(id) ?? []) hear();
  }

  private publish(): void {
    this.isDue = false;
    const { total, sharing_pf } = this.sums;
    if (total !== this.shown.total || sharing_pf !== this.shown.sharing_pf)
      this.shown = { total, sharing_pf };
    for (const hear of this.sumViews) hear();
  }
}

function createTally(): Tally {
  const tally = new Tally();
  onSessionEnd(() => tally.clearPl());
  return tally;
}

/** The open positions of the screen in view. */
export const masterPl = createTally();
/** Everything open below the viewer, for the frame's own summary. */
export const summaryPl = createTally();
/** What the account holds. */
export const holdingPl = createTally();

const scopes = new Map<string, Tally>();

/** A tally of its own for a view beside the screen, such as the account workspace. */
export function scopedPl(scope: string): Tally {
  const tally = scopes.get(scope) ?? createTally();
  scopes.set(scope, tally);
  return tally;
}

export const usePlSums = (tally: Tally): PnlSums => useSyncExternalStore(tally.onSums, tally.shownSums);
