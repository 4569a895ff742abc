/*
 * Draws a card with a switch for each entry of `SETTINGS` and lets `useSwitch` send the change.
 * The field of an entry ties it together: it picks the account flag that the card shows and names
 * the setting to flip. The cards share one opened account, because the trade mode card also has to
 * look at the theme flag.
 */
import { Layers, type LucideIcon, Palette } from "lucide-react";
import { useEffect } from "react";
import { Switch } from "@/core/ui/controls/Switch";
import { Badge } from "@/core/ui/display/Badge";
import { Card } from "@/core/ui/display/Card";
import { PageBody } from "@/core/ui/page/Page";
import type { OpenAccount } from "../account/useAccount";
import { useSwitch } from "../account/useSwitch";

interface MetaSetting {
  field: "meta_theme" | "trade_mode";
  title: string;
  icon: LucideIcon;
  description: string;
}

const SETTINGS: readonly MetaSetting[] = [
  {
    field: "meta_theme",
    title: "META THEME",
    icon: Palette,
    description:
      "The client gets the ZR4-style app (Quotes, Chart, Trade, History) on phone and desktop instead of the Velmora design. Applies at the client's next login.",
  },
  {
    field: "trade_mode",
    title: "META TRADE SYSTEM",
    icon: Layers,
    description:
      "Every order opens its own position (buy 100 + buy 100 = two positions; a sell opens a separate sell). There is no add / remove trade - each position is closed by its own square-off. Each position blocks its own margin.",
  },
];

export default function MetaSettingsPanel(open: OpenAccount) {
  const { account, reload } = open;
  // Fetches the account again when the panel is mounted, so the switches do not rest on flags read
  // earlier. `void` drops the promise, since an effect may return nothing but a cleanup function.
  // `reload` has to keep its identity between renders, or each new one would start another
  // request.
  useEffect(() => void reload(), [reload]);
  return (
    <PageBody className="mx-auto max-h-full w-full max-w-2xl auto-rows-max overflow-y-auto">
      <p className="text-muted text-sm">
        <b className="text-ink">{account.username}</b> · Meta settings
      </p>
      {SETTINGS.map((setting) => (
        <MetaCard key={setting.field} setting={setting} open={open} />
      ))}
      <p className="text-muted text-xs">
        Meta can only be activated or deactivated when this client has no open standing and no pending orders.
        Turning Meta Theme off also turns the Meta Trade System off.
      </p>
    </PageBody>
  );
}

function MetaCard({ setting, open }: { setting: MetaSetting; open: OpenAccount }) {
  const { account } = open;
  const { field, title, icon: Icon, description } = setting;
  const isOn = account[field];
  // Only the trade mode card can lack the theme. It then blocks switching on but not switching
  // off: with the theme off, a trade mode that is off has a disabled switch, and one that is still
  // on can be turned off.
  const lacksTheme = field === "trade_mode" && !account.meta_theme;
  // The texts follow the state before the flip, so a flag that is on is announced as being
  // switched "off".
  const [flip, busy] = useSwitch(open, field, {
    what: `Switch ${title} of ${account.username} ${isOn ? "off" : "on"}`,
    done: `${title} updated`,
    refused: `Could not change ${title}`,
    network: "Network error",
  });
  return (
    <Card>
      <div className="flex items-center gap-2">
        <Icon aria-hidden="true" className="size-4 shrink-0 text-brand" />
        <h3 className="flex-1 font-semibold text-sm">{title}</h3>
        <Badge tone={isOn ? "buy" : "neutral"}>{isOn ? "ACTIVE" : "INACTIVE"}</Badge>
        <Switch
          label={title}
          labelHidden
          checked={isOn}
          disabled={busy || (lacksTheme && !isOn)}
          onChange={flip}
        />
      </div>
      <p className="mt-1 text-muted text-sm">{description}</p>
      {lacksTheme && <p className="mt-1 text-warning text-xs">Activate Meta Theme first.</p>}
    </Card>
  );
}
