import { CircleCheck, CircleX, Info, LoaderCircle, TriangleAlert, X } from "lucide-react";
import { type ComponentType, type CSSProperties, type ReactNode, useLayoutEffect } from "react";
import { createPortal } from "react-dom";
import { useStore } from "zustand";
import { createStore } from "zustand/vanilla";
import { getBrandConfig } from "../brand/brand";
import { BRAND_STYLES, type BrandSkin, styledFamily } from "../brand/families";
import { questions } from "../overlay/ask";
import { shownToasts, type Toast, type ToastKind, toast } from "../toast";
import { useBelow, useIsNarrow } from "../ui/breakpoints";
import { cx } from "../ui/cx";
import { tint } from "./colour";
import { useIsDark } from "./ThemeProvider";

interface Kind {
  title: string;
  icon: ComponentType<{ className?: string; "aria-hidden"?: true }>;
  /** Defaults to the brand's colour. */
  colour?: string;
  /** The icon's background on light cards. */
  background?: string;
}

const NOTICE: Kind = { title: "Notice", icon: Info };
const KINDS: Record<ToastKind, Kind> = {
  success: { title: "Success", icon: CircleCheck, colour: "#16A34A", background: "#ECFDF3" },
  error: { title: "Error", icon: CircleX, colour: "#DC2626", background: "#FEF2F2" },
  warning: { title: "Warning", icon: TriangleAlert, colour: "#D97706", background: "#FFFBEB" },
  info: NOTICE,
  loading: { title: "Processing", icon: LoaderCircle },
};

/** The parts that all toast layouts use. */
interface CardParts {
  toast: Toast;
  kind: Kind;
  skin: BrandSkin;
  isDark: boolean;
  colour: string;
  icon: ReactNode;
  /** The icon's background. */
  background: string;
}

const text = "min-w-0 flex-1 wrap-anywhere";
const plainCard =
  "flex w-96 max-w-full items-start gap-3 rounded-xl border border-line bg-card px-4 py-2 text-ink";

function TitledText({ kind, toast: { message } }: CardParts) {
  return (
    <div className={text}>
      <p className="font-semibold">{kind.title}</p>
      <div className="text-muted">{message}</div>
    </div>
  );
}

/** A press on it is one on the card. */
const Dismiss = () => (
  <button
    type="button"
    aria-label="Dismiss"
    className="-my-1 -mr-2 grid size-8 shrink-0 place-items-center rounded-lg text-muted hover:bg-hover hover:text-ink"
  >
    <X className="size-4" />
  </button>
);

/** For the looks without a cross of their own: a toast that stays until it is dismissed needs one. */
const DismissWhatStays = ({ toast: { type, duration } }: { toast: Toast }) =>
  type !== "loading" && !Number.isFinite(duration) && <Dismiss />;

function Pill({ kind, icon, toast }: CardParts) {
  return (
    <div className="flex max-w-96 items-center gap-2.5 rounded-[1.375rem] border border-line bg-card px-4 py-2.5 text-ink">
      {icon}
      <p className={text}>
        <b className="font-semibold">{kind.title}</b> <span className="text-muted">· {toast.message}</span>
      </p>
      <DismissWhatStays toast={toast} />
    </div>
  );
}

function Tile(parts: CardParts) {
  const { kind, icon, background } = parts;
  const border = kind.colour && { borderColor: tint(kind.colour, 1 / 3) };
  return (
    <div className={cx(plainCard, "items-center border-[1.5px]")} style={border || undefined}>
      <span className="grid size-9 shrink-0 place-items-center rounded-lg" style={{ background }}>
        {icon}
      </span>
      <TitledText {...parts} />
      <DismissWhatStays toast={parts.toast} />
    </div>
  );
}

function Stripe(parts: CardParts) {
  return (
    <div className={cx(plainCard, "relative overflow-hidden pl-5")}>
      <span className="absolute inset-y-0 left-0 w-1" style={{ background: parts.colour }} />
      {parts.icon}
      <TitledText {...parts} />
      <Dismiss />
    </div>
  );
}

function Gold({ kind, icon, skin, isDark, toast }: CardParts) {
  const card = isDark
    ? { background: "#0d0b07", borderColor: "#3a3222" }
    : { background: "#fff", borderColor: "#e6dcc4" };
  return (
    <div className={cx(plainCard, "rounded-xs")} style={card}>
      {icon}
      <div className={text}>
        <p
          className="text-xs leading-5 font-semibold tracking-[0.18em] uppercase"
          style={{ color: isDark ? (skin.accentDark ?? skin.accent) : skin.accentLight }}
        >
          {kind.title}
        </p>
        <div className="text-muted">{toast.message}</div>
      </div>
      <DismissWhatStays toast={toast} />
    </div>
  );
}

function Bar(parts: CardParts) {
  const { icon, background, skin, toast } = parts;
  return (
    <div className={cx(plainCard, "relative items-center overflow-hidden")}>
      <span className="grid size-9 shrink-0 place-items-center rounded-full" style={{ background }}>
        {icon}
      </span>
      <TitledText {...parts} />
      <Dismiss />
      {Number.isFinite(toast.duration) && (
        <span
          data-progress
          className="absolute inset-x-0 bottom-0 h-0.5 origin-left animate-[toast-time_linear_forwards]"
          style={{ background: skin.accent, animationDuration: `${toast.duration}ms` }}
        />
      )}
    </div>
  );
}

const LAYOUTS: Record<BrandSkin["toast"], ComponentType<CardParts>> = {
  pill: Pill,
  tile: Tile,
  stripe: Stripe,
  gold: Gold,
  bar: Bar,
};

const withDetail = ({ message, detail }: Toast): ReactNode =>
  detail ? (
    <>
      <span>{message}</span>
      <span className="mt-0.5 block max-h-40 overflow-y-auto whitespace-pre-line text-xs">{detail}</span>
    </>
  ) : (
    message
  );

interface ToastCardProps {
  toast: Toast;
  onDismiss: () => void;
}

export function ToastCard({ toast: shown, onDismiss }: ToastCardProps) {
  const isDark = useIsDark();
  const skin = BRAND_STYLES[styledFamily(getBrandConfig().SERVER)];
  const kind = KINDS[shown.type] ?? NOTICE;
  const colour = kind.colour ?? (isDark ? skin.accent : (skin.accentLight ?? skin.accent));
  const background = isDark
    ? tint(kind.colour ?? "#ffffff", kind.colour ? 0.16 : 0.08)
    : (kind.background ?? "#EEF1FB");
  const Icon = kind.icon;
  const icon = (
    <span style={{ color: colour }} className="shrink-0">
      <Icon aria-hidden className={cx("size-5", shown.type === "loading" && "animate-spin")} />
    </span>
  );
  const Layout = LAYOUTS[skin.toast];
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: the press is a shortcut; a toast leaves on its own
    <div
      role="alert"
      aria-live="polite"
      onClick={onDismiss}
      className="pointer-events-auto max-w-full animate-[toast-in_180ms_ease-out] cursor-pointer rounded-xl text-sm drop-shadow-lg"
    >
      <Layout
        toast={{ ...shown, message: withDetail(shown) }}
        kind={kind}
        skin={skin}
        isDark={isDark}
        colour={colour}
        icon={icon}
        background={background}
      />
    </div>
  );
}

const AREA = "toasts";

const noticeCount = createStore(() => 0);

/** A notice of another kind, which stands before a toast and gives way to two. */
export function ToastNotice({ children }: { children: ReactNode }) {
  useLayoutEffect(() => {
    noticeCount.setState((count) => count + 1, true);
    return () => noticeCount.setState((count) => count - 1, true);
  }, []);
  return createPortal(
    <div className="order-first max-w-full group-data-full/toasts:invisible group-data-full/toasts:absolute">
      {children}
    </div>,
    document.getElementById(AREA) ?? document.body,
  );
}

/**
 * Two messages at most, so that the menu and the buttons of a list's first rows stay free: the newest toast, and beside it
 * a refusal or a warning, else a notice, else the toast before it, for which tablets have no room.
 */
function useToastsInSight(): readonly Toast[] {
  const isNarrow = useIsNarrow();
  const isPhone = useBelow("sm");
  const hasNotice = useStore(noticeCount) > 0;
  const [newest, ...others] = useStore(shownToasts);
  const refusal = others.find(({ type }) => type === "error" || type === "warning");
  const hasRoom = !hasNotice && (isPhone || !isNarrow);
  return [newest, refusal ?? (hasRoom ? others[0] : undefined)].filter((one) => one !== undefined);
}

const rightEdge = createStore<string | undefined>(() => undefined);

/** Keeps the toasts this far from the right edge on wide windows, for an overlay with buttons of its own there. */
export function useToastsRight(distance: string): void {
  useLayoutEffect(() => {
    rightEdge.setState(distance, true);
    return () => rightEdge.setState(undefined, true);
  }, [distance]);
}

/**
 * Renders the toasts, newest first, above everything else. On wide windows they stand side by side, but a single one below
 * a trade's notice, the only `status` here, which leaves the menu free. On narrow windows they are below the head of the
 * page, where the way back is, and leave while a question is open.
 */
export function Toasts() {
  const toasts = useToastsInSight();
  const right = useStore(rightEdge);
  const isAsking = useStore(questions, (all) => all.some(({ isOpen }) => isOpen));
  return createPortal(
    // A portal into the body, so that a press on a toast does not count as a press outside an open dialog.
    <div
      id={AREA}
      aria-live="polite"
      aria-atomic="false"
      data-full={toasts.length > 1 || undefined}
      style={{ "--toasts-right": right } as CSSProperties}
      className={cx(
        "group/toasts pointer-events-none fixed inset-x-3 top-[calc(env(safe-area-inset-top,0px)+var(--title-bar,0px)+4rem)] z-2000000 flex flex-col items-end gap-2 sm:left-4 sm:right-(--toasts-right,1rem) sm:flex-row-reverse sm:items-start sm:*:min-w-0 lg:top-[calc(env(safe-area-inset-top,0px)+var(--title-bar,0px)+0.25rem)] lg:standstill:mt-3",
        "lg:not-data-full:has-[[role=status]]:flex-col lg:not-data-full:has-[[role=status]]:items-end",
        isAsking && "max-lg:invisible",
      )}
    >
      {toasts.map((shown) => (
        <ToastCard key={shown.id} toast={shown} onDismiss={() => toast.dismiss(shown.id)} />
      ))}
    </div>,
    document.body,
  );
}
