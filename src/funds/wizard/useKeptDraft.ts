import { useEffect, useState } from "react";
import type { Outcome } from "@/core/api/submit";
import { windowStore } from "@/core/platform/storage";
import { type Fields, record } from "@/core/read";
import { accountOf } from "@/core/session/session";

interface KeptForm<Draft> {
  /** Begins the key under which a draft is stored. */
  name: string;
  empty: Draft;
  /** What of a draft is stored. */
  stored: (draft: Draft) => object;
  read: (stored: Fields) => Draft;
  /** What makes it another request; to leaf through the steps does not. */
  entryOf: (draft: Draft) => unknown;
}

/** Another account that logs in to this window begins its own. */
const keyOf = (name: string): string => `${name} ${accountOf()}`;

/**
 * A form's draft, which outlasts a reload: phones drop the page while another app is open. Whoever leaves the screen gives
 * it up, but not whose session has ended. Call `markSent` when it is sent, and `settle` with the outcome: that empties the
 * form, unless the draft was refused or is another one by now.
 */
export function useKeptDraft<Draft>({ name, empty, stored, read, entryOf }: KeptForm<Draft>) {
  const [key] = useState(() => keyOf(name));
  const [draft, setDraft] = useState(() => read(record(windowStore.json(key))));
  const [sent, setSent] = useState<string>();
  const kept = JSON.stringify(stored(draft));
  const entry = JSON.stringify(entryOf(draft));
  const isSent = sent === entry;
  useEffect(() => {
    // After a reload it would invite to send it again.
    if (isSent) return;
    windowStore.set(key, kept);
    return () => {
      if (keyOf(name) === key) windowStore.remove(key);
    };
  }, [name, key, kept, isSent]);

  // Not `isSending`: a reload ends the request, and with it the sending, before the page is gone.
  const markSent = () => setSent(entry);
  const settle = (status: Outcome["status"]) => {
    if (status === "cancelled") return;
    // Another one may be on its way by now.
    setSent((now) => (now === entry ? undefined : now));
    if (status !== "failed") setDraft((now) => (JSON.stringify(entryOf(now)) === entry ? empty : now));
    // The session ended instead, and this form with it.
    else if (keyOf(name) !== key) windowStore.set(key, kept);
  };
  return { draft, setDraft, markSent, settle };
}
