/*
 * Shows sample groups of scripts as a row of buttons, with the figures and script cards of the
 * selected group below. The selection lives in the page, while the scripts' statuses live in the
 * panel, which starts from the selected group and changes only its own copy. A toggle is therefore
 * visible on the cards until the panel is replaced, and the sample data stays as it was.
 */
import { ShieldCheck } from "lucide-react";
import { useState } from "react";
import { toast } from "@/core/toast";
import { Button } from "@/core/ui/controls/Button";
import { Badge } from "@/core/ui/display/Badge";
import { Card } from "@/core/ui/display/Card";
import { PulsingDot } from "@/core/ui/display/PulsingDot";
import { SampleDataBadge } from "@/core/ui/display/SampleDataBadge";
import { Page, PageBody } from "@/core/ui/page/Page";
import { SummaryCards } from "@/core/ui/page/SummaryCards";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { type BannedScript, type BanSegmentGroup, SAMPLE_GROUPS } from "./samples";

/** A page of fixed samples: it sends no request and stores nothing. */
export default function BanSymbols() {
  // Holds the group object itself, not its id, so comparing with === finds the pressed button. The
  // list needs at least one group, because the figures read the selection without a check.
  const [selected, select] = useState(SAMPLE_GROUPS[0]);
  return (
    <Page title="Risk Network Script Selector" actions={<SampleDataBadge />}>
      <PageBody>
        <div className="grid grid-cols-2 gap-3 md:grid-cols-3 xl:grid-cols-5">
          {SAMPLE_GROUPS.map((group) => (
            <button
              key={group.id}
              type="button"
              aria-pressed={group === selected}
              onClick={() => select(group)}
              className="grid justify-items-start gap-1 rounded-xl border border-line bg-card p-3 text-left aria-pressed:border-brand aria-pressed:ring-1 aria-pressed:ring-brand"
            >
              <span className="font-semibold text-sm">{group.name}</span>
              <span className="text-muted text-xs">Segment: {group.id}</span>
              <Badge tone="sell">{group.totalBanned} Blocked</Badge>
            </button>
          ))}
        </div>
        <Card flush className="*:-mb-px">
          <SummaryCards
            figures={[
              {
                label: "Total Restricted Script Files",
                value: selected.totalBanned,
                note: "Scripts Intercepted",
              },
              {
                label: "Active Margin Breaches Locked",
                value: selected.marginLocks,
                note: "Breach Triggers",
              },
              {
                label: "Ecosystem Sync Status",
                tone: "buy",
                value: (
                  <span className="flex items-center gap-2">
                    <PulsingDot />
                    LIVE
                  </span>
                ),
              },
            ]}
          />
        </Card>
        <ScriptPanel key={selected.id} group={selected} />
      </PageBody>
    </Page>
  );
}

/**
 * The page gives this panel the group's id as its key, and that is what makes switching work:
 * state takes its initial value only on mount, so without the key the previous group's scripts
 * would stay under the new heading. It also means that leaving a group and coming back discards
 * its toggles.
 */
function ScriptPanel({ group }: { group: BanSegmentGroup }) {
  const [scripts, setScripts] = useState(group.scripts);
  // Finds the script by identity, so it must be an object from the current list, as the cards
  // below pass it.
  const toggle = (script: BannedScript) => {
    // Every status other than "BANNED" turns into "BANNED", so two presses on a suspended script
    // give "BANNED" and then "SUSPENDED" again.
    const status = script.status === "BANNED" ? "SUSPENDED" : "BANNED";
    // Builds a new array with one new object, which React needs to notice the change and which
    // leaves the shared samples untouched. The order stays the same. The totals above the panel
    // come from the group, so they do not move with a toggle.
    setScripts(scripts.map((other) => (other === script ? { ...script, status } : other)));
    toast.success("Ecosystem security state altered successfully");
  };
  // With no scripts the empty state appears and the grid below it has no cards.
  return (
    <Card>
      <header className="mb-4 flex flex-wrap items-center justify-between gap-2">
        <h2 className="font-semibold text-sm">
          Script Interception Enforcement Matrices — {group.name.toUpperCase()}
        </h2>
        <Badge tone="brand">RISK CONTROL DESK</Badge>
      </header>
      {scripts.length === 0 && (
        <EmptyState
          icon={<ShieldCheck />}
          title="No Restricted Script Files Found"
          sub="All market instruments inside this network node block are clearing risk protocols cleanly."
        />
      )}
      <div className="grid grid-cols-1 gap-3 md:grid-cols-2 xl:grid-cols-3">
        {scripts.map((script) => (
          <BannedScriptCard key={script.id} script={script} onToggle={() => toggle(script)} />
        ))}
      </div>
    </Card>
  );
}

/**
 * Keeps no state of its own: the badge, its tone and the button's wording all follow the status
 * passed in, and a press only calls onToggle. The panel then renders the card again with the new
 * script.
 */
function BannedScriptCard({ script, onToggle }: { script: BannedScript; onToggle: () => void }) {
  // In the type only the first underscore becomes a space, so "a_b" is shown as "A B".
  const { name, symbol, type, reason, bannedAt, status } = script;
  // The button names the action and not the state: a banned script offers "Lift Ban", any other
  // "Apply Ban".
  const isBanned = status === "BANNED";
  return (
    <article className="grid gap-3 rounded-xl border border-line p-3 text-xs">
      <header className="flex items-start justify-between gap-2">
        <div className="grid gap-1">
          <h3 className="flex flex-wrap items-center gap-2 font-semibold text-sm">
            {name} <Badge tone={isBanned ? "sell" : "warning"}>{status}</Badge>
          </h3>
          <p className="text-muted">
            CODE: {symbol} | {type.replace("_", " ").toUpperCase()}
          </p>
        </div>
        <span className="text-muted tabular-nums">@{bannedAt}</span>
      </header>
      <div className="rounded-lg bg-well p-2.5">
        <p className="text-muted">Enforcement Reason</p>
        <p className="text-sm">{reason}</p>
      </div>
      <footer className="flex items-center justify-between gap-2 text-muted">
        Toggle Enforcement:
        <Button size="small" onClick={onToggle}>
          {isBanned ? "Lift Ban" : "Apply Ban"}
        </Button>
      </footer>
    </article>
  );
}
