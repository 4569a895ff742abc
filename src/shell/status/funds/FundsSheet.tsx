/*
 * Shows the account's figures in a drawer, laid out by a skin that depends on the brand.
 * `buildFundsRows` formats the figures into top rows, remaining rows and a net, so that a skin
 * decides only on placement and styling. The reload and close buttons reach the skin as a
 * function, and the drawer's open and reloading states belong to the caller. The skins are put
 * together from the shared `Head`, `List`, `Tiles` and `NetBar`.
 */
import { Dialog } from "@base-ui/react/dialog";
import { X } from "lucide-react";
import type { ComponentType, ReactNode } from "react";
import { getBrandConfig } from "@/core/brand/brand";
import { type StyledFamily, styledFamily } from "@/core/brand/families";
import { DragHandle, Drawer } from "@/core/overlay/Drawer";
import { IconButton } from "@/core/ui/controls/IconButton";
import { RefreshButton } from "@/core/ui/controls/RefreshButton";
import { cx } from "@/core/ui/cx";
import type { Figure } from "@/core/ui/display/figures";
import { TONE_TEXT } from "@/core/ui/tones";
import { buildFundsRows, type FundsFigures, type FundsRows } from "./figures";

interface FundsSheetProps {
  open: boolean;
  onClose: () => void;
  figures: FundsFigures;
  /**
   * No promise is expected back; progress comes in through `isReloading` alone.
   */
  reload: () => void;
  isReloading: boolean;
}

/** All figures of the account, over a phone's screen. */
export function FundsSheet({ open, onClose, figures, reload, isReloading }: FundsSheetProps) {
  // The skins are components defined once at module level, so the type stays the same between
  // renders and React updates the sheet in place while live figures change. A component created
  // here would be mounted anew each time.
  const Skin = SKINS[styledFamily(getBrandConfig().SERVER)];
  return (
    <Drawer bare from="bottom" open={open} onClose={onClose} className="max-h-[85dvh]! max-w-[520px]">
      <div className="overflow-y-auto overscroll-contain px-4 pt-4 pb-[22px]">
        <Skin
          rows={buildFundsRows(figures)}
          actions={(className) => (
            <FundsSheetActions
              reload={reload}
              isReloading={isReloading}
              close={onClose}
              className={className}
            />
          )}
        />
      </div>
    </Drawer>
  );
}

interface FundsSheetActionsProps {
  reload: () => void;
  isReloading: boolean;
  close: () => void;
  className?: string;
}

function FundsSheetActions({ reload, isReloading, close, className }: FundsSheetActionsProps) {
  return (
    <span className="flex gap-1.5">
      <RefreshButton
        label="Reload"
        load={{ isLoading: isReloading, reload }}
        disabledWhileLoading
        className={className}
      />
      <IconButton label="Close" onClick={close} className={className}>
        <X />
      </IconButton>
    </span>
  );
}

interface SkinProps {
  rows: FundsRows;
  /**
   * A function rather than an element, so that each skin can style the buttons to match its head;
   * called without an argument it leaves them in their default look.
   */
  actions: (className?: string) => ReactNode;
}

interface HeadProps {
  caption?: string;
  title: string;
  actions: ReactNode;
  className?: string;
}

/**
 * Each skin has to render one `Head`, because `Dialog.Title` gives the dialog its accessible name.
 * A `className` replaces the default title style instead of adding to it, so it must bring its own
 * size and weight.
 */
const Head = ({ caption, title, actions, className = "font-bold text-base" }: HeadProps) => (
  <header className="mb-3 flex items-center justify-between gap-3">
    <div>
      {caption && <p className="font-semibold text-3xs text-brand tracking-[0.2em]">{caption}</p>}
      <Dialog.Title className={className}>{title}</Dialog.Title>
    </div>
    {actions}
  </header>
);

/**
 * A figure without a tone yields undefined and keeps the inherited text colour.
 */
const toneText = ({ tone }: Pick<Figure, "tone">) => tone && TONE_TEXT[tone];

/**
 * The label is the key, so labels must be unique within a list. Some skins join `top` and `rest`,
 * which extends the rule to both together.
 */
const List = ({ rows, className }: { rows: Figure[]; className: string }) => (
  <dl className={cx("divide-y divide-line", className)}>
    {rows.map((row) => (
      <div key={row.label} className="flex h-11 items-center justify-between gap-3 text-sm">
        <dt className="text-muted">{row.label}</dt>
        <dd className={cx("font-semibold tabular-nums", toneText(row))}>{row.value}</dd>
      </div>
    ))}
  </dl>
);

/** Two to a row; a long figure gets a row of its own. */
const Tiles = ({ rows, tile }: { rows: Figure[]; tile: (row: Figure) => string | undefined }) => (
  <dl className="flex flex-wrap gap-2.5">
    {rows.map((row) => (
      <div key={row.label} className={cx("min-w-fit grow basis-2/5 rounded-xl p-3", tile(row))}>
        <dt className="text-muted text-xs">{row.label}</dt>
        <dd className={cx("mt-0.5 whitespace-nowrap font-bold text-base tabular-nums", toneText(row))}>
          {row.value}
        </dd>
      </div>
    ))}
  </dl>
);

/**
 * The net stands on the brand colour without a tone of its own, so only the "+" or "-" that
 * `buildFundsRows` puts before the amount tells a gain from a loss.
 */
function StandardSheet({ rows: { top, rest, net }, actions }: SkinProps) {
  return (
    <>
      <DragHandle />
      <div className="h-1.5" />
      <Head title="Funds & Positions" actions={actions()} />
      <div className="mb-2.5 rounded-2xl bg-brand p-4 text-on-brand">
        <p className="text-sm opacity-85">Net realised total</p>
        <p className="mt-0.5 font-bold text-3xl tabular-nums">{net.value}</p>
      </div>
      <Tiles rows={top} tile={() => "bg-well"} />
      <List rows={rest} className="mt-2 px-1" />
    </>
  );
}

/**
 * Booked and live results are not set apart here: they are simply the first rows of the one list.
 */
function TorvaneSheet({ rows: { top, rest, net }, actions }: SkinProps) {
  return (
    <>
      <Head caption="TORVANE" title="Funds overview" actions={actions()} />
      <List rows={[...top, ...rest]} className="border-line border-t px-1" />
      <NetBar value={net.value} className="rounded-full px-5" />
    </>
  );
}

/**
 * The `!` lets the skin's corner radius win over the one the buttons bring along.
 */
function DunmarkSheet({ rows: { top, rest, net }, actions }: SkinProps) {
  return (
    <>
      <Head title="Funds & positions" actions={actions("rounded-lg! border border-line")} />
      <Tiles rows={[...top, ...rest]} tile={() => "border border-line"} />
      <NetBar value={net.value} className="rounded-xl px-4" />
    </>
  );
}

/**
 * Corners and padding come from the caller, since they differ by skin. It takes the value without
 * its tone, so the sign in the text has to carry the meaning.
 */
const NetBar = ({ value, className }: { value: string; className: string }) => (
  <p
    className={cx(
      "mt-3 flex h-12 items-center justify-between gap-3 bg-brand text-on-brand text-sm",
      className,
    )}
  >
    Net realised total
    <b className="text-lg tabular-nums">{value}</b>
  </p>
);

/**
 * The tile borders know two colours: any tone other than "buy", a missing one included, gets the
 * sell border. The net is coloured by its tone here, as it stands on no brand background.
 */
function VelmoraSheet({ rows: { top, rest, net }, actions }: SkinProps) {
  return (
    <>
      <Head title="Funds & positions" actions={actions()} />
      <Tiles rows={top} tile={({ tone }) => (tone === "buy" ? "border border-buy" : "border border-sell")} />
      <List rows={rest} className="mt-2.5 divide-dashed rounded-xl border border-line px-3" />
      <div className="mt-2.5 rounded-xl border border-brand px-3 py-2.5">
        <p className="font-semibold text-muted text-xs tracking-wide">NET REALISED TOTAL</p>
        <p className={cx("font-bold text-2xl tabular-nums", toneText(net))}>{net.value}</p>
      </div>
    </>
  );
}

/** In the black and white of the gold brands' own palette. */
function GoldSheet({ rows: { top, rest, net }, actions }: SkinProps) {
  // A net gain takes the brand colour instead of the buy colour and only a loss takes the sell
  // colour; the rows in the list keep their usual tones.
  return (
    <>
      <Head
        title="FUNDS OVERVIEW"
        className="font-semibold text-brand text-xs tracking-[0.25em]"
        actions={actions("text-brand/80!")}
      />
      <div className="h-px bg-linear-to-r from-brand to-transparent" />
      <List rows={[...top, ...rest]} className="px-1" />
      <p className="mt-2 flex h-12 items-center justify-between gap-3 border-brand border-t px-1 text-xs tracking-[0.2em]">
        NET REALISED
        <b
          className={cx(
            "text-xl tabular-nums tracking-normal",
            net.tone === "sell" ? "text-sell" : "text-brand",
          )}
        >
          {net.value}
        </b>
      </p>
    </>
  );
}

/**
 * The `Record` type makes a new family a compile error until it has a skin, so the lookup in
 * `FundsSheet` needs no fallback. Families may share a skin, as the last two do.
 */
const SKINS: Record<StyledFamily, ComponentType<SkinProps>> = {
  HALV22: StandardSheet,
  TORVANE: TorvaneSheet,
  DUNMARK: DunmarkSheet,
  VELMORA: VelmoraSheet,
  KIVENTA: GoldSheet,
  Q4HALV: GoldSheet,
};
