/*
 * Lays the gate out for phones, with looks and wording taken from a skin. phoneSkin picks the skin
 * from the configured SERVER, and this component fills the gaps with defaults and places the rules
 * between a fixed header and footer. During the wait a loading text stands in for the list, and
 * both the checkbox and the button are disabled.
 */
import { ArrowRight } from "lucide-react";
import { useBrandConfig } from "@/core/brand/brand";
import { useIsDark } from "@/core/theme/ThemeProvider";
import { Button } from "@/core/ui/controls/Button";
import { Checkbox } from "@/core/ui/controls/Checkbox";
import { cx } from "@/core/ui/cx";
import { Loading } from "@/core/ui/states/Loading";
import { type GateProps, gateColours } from "./gate";
import { phoneSkin } from "./skins";

/** The gate on phones, in the skin of the configured brand. */
export function RulesGateFrame({ gate: { rules, fetching, isChecked, setChecked, onAccept } }: GateProps) {
  // Read here and not in the style below, where it would sit behind a condition; hooks must run on
  // every render.
  const isDark = useIsDark();
  const { brand, skin } = phoneSkin(useBrandConfig().SERVER);
  // The defaults apply where a skin leaves a field out. Without a number function, String prints
  // position 3 as "3"; a skin with its own may print "3." instead.
  const {
    checkLabel = "I agree to all platform rules",
    buttonLabel = "Accept & continue",
    loadingText = "Loading rules…",
    number = String,
    classes,
  } = skin;
  // Without a brand the style is undefined, and the theme's own colours stay. The middle part
  // alone scrolls, so the checkbox and button remain reachable however long the rules are.
  return (
    <div className="h-full bg-page" style={brand && gateColours(brand, isDark)}>
      <div className="mx-auto flex h-full max-w-[520px] flex-col">
        <header className="shrink-0 px-5 pt-6 pb-4">{skin.header(rules.length)}</header>
        <div
          // biome-ignore lint/a11y/noNoninteractiveTabindex: long texts must scroll by keyboard
          tabIndex={0}
          className="min-h-0 flex-1 overflow-y-auto px-5 pb-3 outline-none"
        >
          {fetching ? (
            <Loading text={loadingText} />
          ) : (
            <ol className={cx("grid grid-cols-1 text-sm", classes.list)}>
              {rules.map(({ position, text }) => (
                <li key={position} className={cx("flex items-start gap-3", classes.row)}>
                  <span className={cx("shrink-0 font-bold tabular-nums", classes.number)}>
                    {number(position)}
                  </span>
                  <p className="whitespace-pre-wrap wrap-anywhere">{text}</p>
                </li>
              ))}
            </ol>
          )}
        </div>
        <footer className={cx("grid shrink-0 gap-2 px-5 pt-2 pb-5", classes.footer)}>
          <Checkbox
            label={checkLabel}
            className={cx("[&>input]:rounded-md", classes.check)}
            checked={isChecked}
            disabled={fetching}
            onChange={setChecked}
          />
          <Button
            variant="primary"
            size="large"
            className={classes.button}
            disabled={!isChecked || fetching}
            onClick={onAccept}
          >
            {buttonLabel}
            {skin.arrow && <ArrowRight aria-hidden="true" className="size-4" />}
          </Button>
        </footer>
      </div>
    </div>
  );
}
