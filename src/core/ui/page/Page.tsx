import type { ComponentProps, ReactNode } from "react";
import { useIsNarrow } from "../breakpoints";
import { cx } from "../cx";
import { BackHeader } from "./BackHeader";
import { WordMark } from "./WordMark";

/** On small phones, a longer title needs the room of the word mark. */
const LONG_TITLE = 18;

interface HeaderProps {
  title: string;
  /** Before the title; left out below 1024 px. */
  icon?: ReactNode;
  subtitle?: ReactNode;
  /** A badge beside the title. Leave it undefined until the list has loaded. */
  count?: ReactNode;
  /** A few buttons at the right of the header. Filters and exports go into a `Toolbar`. */
  actions?: ReactNode;
  /** By default the back button goes one step back in the history. */
  onBack?: () => void;
  backLabel?: string;
}

interface PageProps extends HeaderProps {
  children: ReactNode;
}

/**
 * A back-office screen: a header over a scrolling column. A table in it takes the remaining height; cards scroll with
 * the page. Below 1024 px, where there is no top bar, it has the brand's phone header and the word mark.
 */
export function Page({ children, ...header }: PageProps) {
  const isNarrow = useIsNarrow();
  return (
    <div className="flex h-full min-h-0 min-w-0 flex-1 flex-col bg-page text-ink">
      {isNarrow ? <NarrowHeader {...header} /> : <WideHeader {...header} />}
      <div
        // Cards may hold no control, and the keyboard must still scroll them.
        tabIndex={isNarrow ? 0 : undefined}
        className="flex min-h-0 flex-1 flex-col overflow-y-auto -outline-offset-2"
      >
        {children}
      </div>
    </div>
  );
}

const Count = ({ children }: { children: ReactNode }) => (
  <span className="shrink-0 rounded-full bg-brand/10 px-2 py-0.5 font-semibold text-brand text-xs tabular-nums">
    {children}
  </span>
);

const WideHeader = ({ title, icon, subtitle, count, actions }: HeaderProps) => (
  <header className="flex min-h-12 shrink-0 items-center gap-2 border-line border-b bg-card py-1 pr-4 pl-5">
    <div className="min-w-0 flex-1">
      <div className="flex items-center gap-2">
        {icon && <span className="text-brand *:size-4">{icon}</span>}
        <h1 className="truncate font-semibold text-md">{title}</h1>
        {count !== undefined && <Count>{count}</Count>}
      </div>
      {subtitle && <p className="line-clamp-3 text-muted text-xs">{subtitle}</p>}
    </div>
    {actions && <div className="flex shrink-0 items-center gap-2">{actions}</div>}
  </header>
);

const NarrowHeader = ({ title, subtitle, count, actions, onBack, backLabel }: HeaderProps) => (
  <BackHeader
    border
    title={title}
    badge={count !== undefined && <Count>{count}</Count>}
    subtitle={subtitle}
    onBack={onBack}
    backLabel={backLabel}
    right={
      <>
        {actions && <div className="flex shrink-0 items-center gap-1 sm:gap-2">{actions}</div>}
        <WordMark
          className={cx(
            "shrink-0 text-sm",
            Boolean(actions) && "max-sm:hidden",
            title.length > LONG_TITLE && "max-[400px]:hidden",
          )}
        />
      </>
    }
  />
);

/** A wrapping row of search, filters and buttons. `ToolbarEnd` holds what belongs at its right. */
export function Toolbar({ className, ...rest }: ComponentProps<"div">) {
  return (
    <div
      {...rest}
      className={cx(
        "flex shrink-0 flex-wrap items-center gap-2 border-line border-b bg-card px-3 py-2 sm:pr-4 sm:pl-5",
        className,
      )}
    />
  );
}

export const ToolbarEnd = ({ children }: { children: ReactNode }) => (
  <div className="ml-auto flex flex-wrap items-center justify-end gap-2">{children}</div>
);

/** Keeps the room of controls that come with the first data, so that the page below them does not move. */
export const ComesWithData = ({ isWaiting, children }: { isWaiting: boolean; children: ReactNode }) => (
  <div className={cx("contents", isWaiting && "invisible")}>{children}</div>
);

/** Padded content of a page that is not a list: forms, cards, charts. */
export function PageBody({ className, ...rest }: ComponentProps<"div">) {
  return <div {...rest} className={cx("grid shrink-0 grid-cols-1 gap-3 p-3 sm:gap-4 sm:p-5", className)} />;
}
