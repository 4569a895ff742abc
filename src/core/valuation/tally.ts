import { useSyncExternalStore } from "react";
import { onSessionEnd } from "../session/session";

export type EntryId = string | number;

/** The live profit and loss of one position or account, and the viewer's share of it. */
export interface PnlEntry {
  id: EntryId;
  pf: number;
  sharing_pf: number;
}

export interface PnlSums {
  total: number;
  sharing_pf: number;
}

type Listener = () => void;

const cents = (amount = 0): number => Math.round(amount * 100);

/** A store of live results by id, with their sums. Ids are compared strictly: 7 and "7" are two entries. */
export class Tally {
  private entries = new Map<EntryId, PnlEntry>();
  private readonly entryListeners = new Map<EntryId, Set<Listener>>();
  private readonly sumListeners = new Set<Listener>();
  // Running sums in whole cents cannot drift.
  private totalCents = 0;
  private sharingCents = 0;
  private sums: PnlSums = { total: 0, sharing_pf: 0 };
  private isPublishQueued = false;

  /** The sums are published once, after all of a frame's quotes and before its paint, so rows and totals always agree. */
  set(entry: PnlEntry): void {
    this.store(entry);
    this.notify(entry.id);
    if (this.isPublishQueued) return;
    this.isPublishQueued = true;
    queueMicrotask(() => this.publishSums());
  }

  /** Replaces all entries in one step. */
  reset(entries: readonly PnlEntry[] = []): void {
    this.entries = new Map();
    this.totalCents = 0;
    this.sharingCents = 0;
    for (const entry of entries) this.store(entry);
    for (const id of this.entryListeners.keys()) this.notify(id);
    this.publishSums();
  }

  entry(id: EntryId): PnlEntry | undefined {
    return this.entries.get(id);
  }

  readonly getSums = (): PnlSums => this.sums;

  readonly subscribeToSums = (listener: Listener): (() => void) => {
    this.sumListeners.add(listener);
    return () => this.sumListeners.delete(listener);
  };

  subscribeToEntry(id: EntryId, listener: Listener): () => void {
    const listeners = this.entryListeners.get(id) ?? new Set();
    this.entryListeners.set(id, listeners.add(listener));
    return () => {
      listeners.delete(listener);
      if (!listeners.size) this.entryListeners.delete(id);
    };
  }

  private store(entry: PnlEntry): void {
    const previous = this.entries.get(entry.id);
    this.totalCents += cents(entry.pf) - cents(previous?.pf);
    this.sharingCents += cents(entry.sharing_pf) - cents(previous?.sharing_pf);
    this.entries.set(entry.id, entry);
  }

  private notify(id: EntryId): void {
    const listeners = this.entryListeners.get(id);
    if (listeners) for (const listener of listeners) listener();
  }

  private publishSums(): void {
    this.isPublishQueued = false;
    const total = this.totalCents / 100;
    const sharing_pf = this.sharingCents / 100;
    if (total !== this.sums.total || sharing_pf !== this.sums.sharing_pf) this.sums = { total, sharing_pf };
    for (const listener of this.sumListeners) listener();
  }
}

function createSessionTally(): Tally {
  const tally = new Tally();
  onSessionEnd(() => tally.reset());
  return tally;
}

/** The open positions of the current screen. */
export const masterPl = createSessionTally();
/** Everything open below the viewer, for the footer. */
export const summaryPl = createSessionTally();
/** The holdings screen. */
export const holdingPl = createSessionTally();

const scopes = new Map<string, Tally>();

/** A separate tally for a view that can be open beside the current screen, such as the account workspace. */
export function scopedPl(scope: string): Tally {
  const tally = scopes.get(scope) ?? createSessionTally();
  scopes.set(scope, tally);
  return tally;
}

/** Renders on every change of the sums; `LiveSum` shows one without a render. */
export const usePlSums = (tally: Tally): PnlSums =>
  useSyncExternalStore(tally.subscribeToSums, tally.getSums);
