/*
 * Draws the profile menu from plain section and row data, so that one set of components serves
 * every skin. The skin selects class names and a few variations in layout, while the fields
 * present on a row decide which kind of element it becomes. Each row is built from a label on the
 * left and, unless it holds a switch or a control, a state or chevron on the right.
 */
import { ChevronRight } from "lucide-react";
import { Link } from "react-router";
import { ICON_SHAPES } from "@/core/ui/controls/IconButton";
import { Switch } from "@/core/ui/controls/Switch";
import { cx } from "@/core/ui/cx";
import { Badge } from "@/core/ui/display/Badge";
import { TONE_TEXT, TONE_TINT } from "@/core/ui/tones";
import type { ProfileSkin } from "../skins";
import type { ProfileMenuRow, ProfileMenuSection } from "./menu";

/**
 * Typed by the skin's own values, so a new title style does not compile until it has classes here.
 */
const TITLES: Record<ProfileSkin["title"], string> = {
  caps: "font-semibold text-muted text-xs uppercase",
  spaced: "font-semibold text-2xs text-muted uppercase tracking-[0.18em]",
  bold: "font-extrabold text-md",
  gold: "font-semibold text-2xs text-brand uppercase tracking-[0.24em]",
};

/**
 * The `*:` classes style the list items from the list itself, so `MenuRow` needs to know little
 * about the frame around it.
 */
const LISTS: Record<ProfileSkin["rows"], string> = {
  cards: "space-y-1.5 *:overflow-hidden *:rounded-2xl *:bg-card *:shadow-xs",
  cardsBorder: "space-y-1.5 *:overflow-hidden *:rounded-xl *:border *:border-line *:bg-card",
  group: "divide-y divide-dashed divide-line overflow-hidden rounded-xl border border-line bg-card",
  lines: "*:border-line *:border-b",
};

/** One column on phones; more where the page is wide enough. */
export function MenuSections({
  sections,
  skin,
}: {
  sections: readonly ProfileMenuSection[];
  skin: ProfileSkin;
}) {
  // Titles serve as React keys, so they must be unique among the sections and among the rows of
  // one section.
  return (
    <nav aria-label="Profile menu" className="-mb-5 @2xl:columns-2 gap-5">
      {sections.map(({ title, rows, isHighlighted }) => (
        <section key={title} className="break-inside-avoid pb-5">
          <h2 className={cx("mb-2 px-1", TITLES[skin.title])}>{title}</h2>
          <ul className={cx(LISTS[skin.rows], isHighlighted && "border-brand/40! bg-brand/8!")}>
            {rows.map((row) => (
              <li key={row.title}>
                <MenuRow row={row} skin={skin} />
              </li>
            ))}
          </ul>
        </section>
      ))}
    </nav>
  );
}

interface RowProps {
  row: ProfileMenuRow;
  skin: ProfileSkin;
}

/**
 * The first matching kind wins, in the order switch, control, link, button. A row with both `to`
 * and `onClick` becomes a link and its action is not called.
 */
function MenuRow({ row, skin }: RowProps) {
  const { to, onClick, toggle, control } = row;
  const frame = cx(
    "flex min-h-12! w-full items-center gap-3 py-2 text-left -outline-offset-2",
    skin.rows === "lines" ? "px-1" : "px-3",
    (to || onClick) && "hover:bg-hover",
  );
  const label = <RowLabel row={row} skin={skin} />;
  // Compared with undefined because false is a switch that is off. The switch's new value is
  // ignored: `onClick` does the toggling, and the row changes when `toggle` is passed in anew.
  if (toggle !== undefined)
    return (
      <Switch
        label={label}
        checked={toggle}
        disabled={!onClick}
        onChange={() => onClick?.()}
        className={frame}
      />
    );
  // A plain `div`, since a control with buttons of its own must not sit inside another button. It
  // may wrap below the label on narrow screens.
  if (control)
    return (
      <div className={cx(frame, "flex-wrap")}>
        {label}
        {control}
      </div>
    );
  const content = (
    <>
      {label}
      <RowEnd row={row} skin={skin} />
    </>
  );
  return to ? (
    <Link to={`/${to}`} className={frame}>
      {content}
    </Link>
  ) : (
    <button type="button" onClick={onClick} className={frame}>
      {content}
    </button>
  );
}

/**
 * With the "plain" icon style the icon loses its tinted frame and the subtitle is left out.
 */
function RowLabel({ row: { icon: Icon, title, sub, isDanger }, skin: { icon } }: RowProps) {
  const tone = isDanger ? "sell" : "brand";
  const iconFrame = cx(icon === "smallSquare" ? "size-8" : "size-9", ICON_SHAPES[icon], TONE_TINT[tone]);
  return (
    <span className="flex min-w-0 flex-[1_1_11rem] items-center gap-3">
      <span
        className={cx("grid shrink-0 place-items-center", icon === "plain" ? TONE_TEXT[tone] : iconFrame)}
      >
        <Icon aria-hidden="true" className="size-4.5" strokeWidth={1.75} />
      </span>
      <span className="min-w-0">
        <span className={cx("block font-medium text-sm", isDanger && "text-sell")}>{title}</span>{" "}
        {sub && icon !== "plain" && <span className="block text-muted text-xs">{sub}</span>}
      </span>
    </span>
  );
}

function RowEnd({ row: { value, valueOn = true, count = 0, badge }, skin }: RowProps) {
  // `valueOn` defaults to true, so a value without it, such as "Dark", takes the brand tone, while
  // a "Disabled" with `valueOn` false is neutral.
  const tone = valueOn ? "brand" : "neutral";
  if (value && skin.hasValueChips) return <Badge tone={tone}>{value}</Badge>;
  if (value)
    return (
      <span
        className={cx(
          "font-semibold text-xs",
          TONE_TEXT[tone],
          skin.title === "gold" && "uppercase tracking-widest",
        )}
      >
        {value}
      </span>
    );
  // Reached only without a value, so a count or badge on a row that has one is not shown.
  return (
    <>
      {count > 0 && <Badge tone="brand">{count}</Badge>}
      {badge && <Badge tone="buy">{badge}</Badge>}
      <ChevronRight aria-hidden="true" className="size-4 shrink-0 text-muted" />
    </>
  );
}
