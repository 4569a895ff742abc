/*
 * Shows the manual trade desk for an account that the parent supplies, with no picker. The outer
 * component only sets the key; the inner one owns the trade state and shares it between the header
 * buttons and the desk.
 */
import { Toolbar, ToolbarEnd } from "@/core/ui/page/Page";
import type { AccountFunds } from "./AccountFigures";
import { QueueButtons, TradeDesk } from "./TradeDesk";
import { useManualTrade } from "./useManualTrade";
import { PANEL } from "./variants";

interface ManualTradePanelProps {
  user_id: string;
  username: string;
  funds: AccountFunds;
}

/** Manual trades for one given account. The key keeps a form or a queue from passing to another account. */
export default function ManualTradePanel(props: ManualTradePanelProps) {
  // The hook has to be called below this key, in Panel. Called here, its state would survive a
  // change of account.
  return <Panel key={props.user_id} {...props} />;
}

function Panel({ user_id, username, funds }: ManualTradePanelProps) {
  const trade = useManualTrade(PANEL, { id: user_id, label: username });
  return (
    <div className="flex h-full min-h-0 flex-col overflow-y-auto bg-page text-ink">
      <Toolbar>
        <div>
          <h2 className="font-semibold text-md">Manual Trade</h2>
          <p className="text-muted text-xs">{trade.subtitle}</p>
        </div>
        <ToolbarEnd>
          <QueueButtons trade={trade} />
        </ToolbarEnd>
      </Toolbar>
      <TradeDesk trade={trade} funds={funds} />
    </div>
  );
}
