/*
 * Lays the gate out for wide windows: a header with logo and name, a card with the rules, and a
 * footer. It holds no state of its own; the tick and the acceptance go back through the callbacks
 * in gate. The checkbox is disabled during the wait and the button needs the tick, so neither can
 * be used before the rules are ready.
 */
import { Lock } from "lucide-react";
import { useBrandConfig } from "@/core/brand/brand";
import { BRAND_NAMES, logoOf, resolveStyleBrand, styledFamily } from "@/core/brand/families";
import { useIsDark } from "@/core/theme/ThemeProvider";
import { Button } from "@/core/ui/controls/Button";
import { Checkbox } from "@/core/ui/controls/Checkbox";
import { type GateProps, gateColours } from "./gate";

/** The gate on wide windows. The URL can choose other colours; name and logo are the account's own broker's. */
export function RulesGateDesktop({ gate: { rules, fetching, isChecked, setChecked, onAccept } }: GateProps) {
  // Taken from the configuration, not the address. With "?theme=dunmark" and an account on
  // TORVANE, the header still reads Torvane.
  const brand = styledFamily(useBrandConfig().SERVER);
  const { name } = BRAND_NAMES[brand];
  // resolveStyleBrand picks the colours separately from the brand above. They are set as CSS
  // variables on the outermost element, so everything inside inherits them. useIsDark is a hook
  // and must run on every render, so this call cannot move into a condition. The card is limited
  // to the window's height and its list may shrink and scroll, which keeps the checkbox and button
  // in view under long rules.
  return (
    <div className="flex h-full flex-col bg-page" style={gateColours(resolveStyleBrand(), useIsDark())}>
      <header className="flex h-14 shrink-0 items-center gap-2.5 border-b border-line bg-card px-6 font-semibold">
        <img src={logoOf(brand)} alt="" className="size-7" />
        {name}
      </header>
      <div className="flex min-h-0 flex-1 items-center justify-center p-6">
        <section className="flex max-h-full w-full max-w-[680px] flex-col gap-5 rounded-2xl border border-line bg-card p-8 shadow-card">
          <div>
            <h1 className="text-xl font-semibold">Platform rules</h1>
            <p className="mt-1 text-sm text-muted">
              Please read all {rules.length} rules of {name}. You need to accept them once to continue to your
              account.
            </p>
          </div>
          <ol
            // biome-ignore lint/a11y/noNoninteractiveTabindex: long texts must scroll by keyboard
            tabIndex={0}
            className="min-h-0 divide-y divide-line overflow-y-auto rounded-xl border border-line px-4 text-sm"
          >
            {rules.map(({ position, text }) => (
              <li key={position} className="flex gap-3 py-3">
                <span className="font-semibold text-brand tabular-nums">{position}.</span>
                <p className="whitespace-pre-wrap wrap-anywhere">{text}</p>
              </li>
            ))}
          </ol>
          <div className="flex items-center justify-between gap-4">
            <Checkbox
              label="I have read and agree to all platform rules"
              checked={isChecked}
              disabled={fetching}
              onChange={setChecked}
            />
            <Button variant="primary" size="large" busy={fetching} disabled={!isChecked} onClick={onAccept}>
              {fetching ? "Loading…" : "Accept and continue"}
            </Button>
          </div>
        </section>
      </div>
      <footer className="flex shrink-0 justify-between px-6 py-3 text-xs text-muted">
        <span>
          © {new Date().getFullYear()} {name}
        </span>
        <span className="flex items-center gap-1.5">
          <Lock aria-hidden="true" className="size-3.5" />
          Secure encrypted connection
        </span>
        <span>Press Enter to accept</span>
      </footer>
    </div>
  );
}
