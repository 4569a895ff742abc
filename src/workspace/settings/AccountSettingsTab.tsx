/*
 * Holds the settings back until the account has been loaded for this visit and the permissions are
 * known, then lays them out in cards. The sections get the account, the permissions and
 * `openDialog` from one context instead of props. The dialog state lives here, so one dialog at
 * most is open, and closing it sets the state back to undefined.
 */
import { useEffect, useState } from "react";
import { usePermissions } from "@/core/accounts/permissions";
import { UserRole } from "@/core/roles";
import type { Segment } from "@/core/segments";
import { AccountPending } from "../account/AccountPending";
import { isClient } from "../account/detail";
import type { AccountLoad } from "../account/useAccount";
import { BrokerSection, IdentityRows } from "./account-rows";
import { SettingsContext } from "./context";
import { DollarRateSection } from "./DollarRateSection";
import { type DialogName, SettingsDialog } from "./dialogs/SettingsDialog";
import { ExchangeSettings, UserExchanges } from "./exchanges/sections";
import { SettingsCard } from "./layout";
import { RiskSettings } from "./RiskSettings";
import { SwitchRow } from "./switches/SwitchRow";

/** Whether the account was loaded during this visit. The first visit shares the workspace's own request. */
function useIsFresh({ open, isLoading, problem, reload }: AccountLoad): boolean {
  // An account that is already at hand dates from before this visit and starts as "stale". With
  // none at hand, the request already under way counts as this visit's.
  const [stage, setStage] = useState<"stale" | "requested" | "fresh">(open ? "stale" : "requested");
  // The stage moves on only after the reload has resolved. If it moved earlier, the old account,
  // not yet marked as loading, could pass for the new one.
  useEffect(() => {
    if (stage === "stale") void reload().then(() => setStage("requested"));
  }, [stage, reload]);
  // React allows a component to set its own state while rendering and renders again at once. A
  // problem keeps the stage at "requested" until a later load succeeds. "fresh" is never left
  // again, so the reload after a save does not hide the settings.
  if (stage === "requested" && open && !isLoading && !problem) setStage("fresh");
  return stage === "fresh";
}

/** Every setting of an account, each with a control that saves at once. */
export function AccountSettingsTab({ load }: { load: AccountLoad }) {
  const isFresh = useIsFresh(load);
  const permissions = usePermissions();
  const [dialog, setDialog] = useState<DialogName | Segment>();
  const { open } = load;
  // Before the permissions are known, every guarded control would refuse.
  if (!open || !isFresh || !permissions.ready) return <AccountPending load={load} />;
  const { account } = open;
  return (
    <SettingsContext value={{ ...open, permissions, openDialog: setDialog }}>
      <div className="grid h-full auto-rows-max grid-cols-1 gap-3 overflow-y-auto p-3 md:grid-cols-2 lg:grid-cols-3 lg:grid-rows-1">
        <SettingsCard>
          <IdentityRows />
          <SwitchRow />
        </SettingsCard>
        <SettingsCard>
          <UserExchanges />
          {isClient(account) && <BrokerSection />}
          {account.type !== UserRole.owner && <DollarRateSection />}
          {isClient(account) && <RiskSettings />}
        </SettingsCard>
        <SettingsCard className="md:max-lg:col-span-2">
          <ExchangeSettings />
        </SettingsCard>
      </div>
      {dialog && (
        <SettingsDialog
          dialog={dialog}
          open={open}
          can={permissions.can}
          onClose={() => setDialog(undefined)}
        />
      )}
    </SettingsContext>
  );
}
