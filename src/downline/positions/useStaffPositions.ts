import type { LevelChoices } from "@/core/accounts/filter/model";
import { type Load, useLoad } from "@/core/api/useLoad";
import { useReloadOnDownlineEvent } from "@/core/channel/useReloadOnEvent";
import { useSignal } from "@/core/signals";
import { type Position, type PositionBook, readPositionBook } from "@/portfolio";
import { withoutFormer } from "../frame/useStaffList";
import { showsClientIn } from "../shown-clients";

const ID_FIELDS = ["admin_id", "super_id", "master_id", "broker_id", "client_id"] as const;

const idsOf = (choices: LevelChoices): Record<(typeof ID_FIELDS)[number], string | null> => ({
  admin_id: choices.admin?.id || null,
  super_id: choices.super?.id || null,
  master_id: choices.master?.id || null,
  broker_id: choices.broker?.id || null,
  client_id: choices.user?.id || null,
});

const NONE: readonly Position[] = [];

interface StaffPositions {
  load: Load<PositionBook>;
  /** The rows of the last response, whatever its choices: they keep the filter menus in place during a load. */
  lastRows: readonly Position[];
}

/** The open positions below an account. The backend narrows them by the chosen levels. */
export function useStaffPositions(accountId: string, choices: LevelChoices): StaffPositions {
  const load = useLoad(
    "load_position",
    { user_id: accountId, ...idsOf(choices) },
    {
      read: readPositionBook,
      keep: ID_FIELDS,
      success: { status: true, missing: ["standing", "data"] },
      texts: { refused: "Failed to load positions data", network: "Network connection error encountered" },
    },
  );
  useSignal("positions_changed", load.reload);
  useReloadOnDownlineEvent(load.reload, showsClientIn(load.data?.positions ?? NONE));
  return { load: withoutFormer(load), lastRows: load.data?.positions ?? NONE };
}
