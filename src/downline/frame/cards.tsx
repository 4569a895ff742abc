import { UserRound } from "lucide-react";
import type { ReactNode } from "react";
import { UplineTags } from "@/core/accounts/AccountLink";
import { LEVEL, type Level, levelsBelow } from "@/core/accounts/levels";
import { dateText } from "@/core/format/periods";
import { text } from "@/core/read";
import { useSession } from "@/core/session/session";
import { cx } from "@/core/ui/cx";
import { CardFields } from "@/core/ui/display/CardFields";
import { Chip } from "@/core/ui/display/Chip";
import type { Figure } from "@/core/ui/display/figures";
import { SideBadge } from "@/core/ui/display/SideBadge";
import type { Deal } from "@/portfolio";

export const useLevelsBelow = (): Level[] => levelsBelow(useSession(({ role }) => role));

/** One line of a card: its content wraps, and `end` stays at the right. */
export const CardLine = ({
  children,
  end,
  small,
}: {
  children: ReactNode;
  end?: ReactNode;
  small?: boolean;
}) => (
  <div
    className={cx(
      "flex flex-wrap items-center gap-x-3 gap-y-1 tabular-nums",
      small ? "text-muted text-xs" : "text-sm",
    )}
  >
    <div className="flex max-w-full flex-1 flex-wrap items-center gap-x-2 gap-y-1">{children}</div>
    {end && <div className="ml-auto flex shrink-0 items-center gap-1.5 text-right">{end}</div>}
  </div>
);

export const CardLines = ({ children }: { children: ReactNode }) => (
  <div className="grid grid-cols-1 gap-2 [&_b]:font-semibold [&_b]:text-ink">{children}</div>
);

export const CardSymbol = ({ symbol, term }: { symbol: string; term: string }) => (
  <>
    <b className="max-w-full break-words uppercase">{symbol || "—"}</b>
    {term && <Chip>{term}</Chip>}
  </>
);

export const ClientName = ({ children }: { children: string }) => (
  <span className="min-w-0 truncate">
    <UserRound aria-hidden="true" className="mr-1 inline size-3.5 align-text-bottom" />
    <b>{children}</b>
  </span>
);

/** "B: " and "M: ", as far as they are below the viewer. They open no account. */
export function BrokerAndMasterTags({ deal }: { deal: Deal }) {
  const below = useLevelsBelow();
  return (
    <UplineTags
      plain
      row={deal}
      levels={[LEVEL.broker, LEVEL.master].filter((level) => below.includes(level))}
    />
  );
}

interface CompactCardProps {
  deal: Deal;
  /** The date pattern of the expiry; without it none is shown. */
  expiry?: string;
  end?: ReactNode;
  tags: ReactNode;
  fields: readonly Figure[];
  children?: ReactNode;
}

/** A table row as a card, where the wide layout is squeezed below 640 px. */
export function CompactCard({ deal, expiry, end, tags, fields, children }: CompactCardProps) {
  const expires = expiry && dateText(deal.expiry, expiry);
  return (
    <CardLines>
      <CardLine end={end}>
        <SideBadge buy={deal.side === "buy"} label={`${deal.side.toUpperCase()} ${text(deal.qty)}`} />
        <CardSymbol symbol={deal.symbol} term={expires ? `Exp: ${expires}` : ""} />
      </CardLine>
      <CardLine>{tags}</CardLine>
      <CardFields fields={fields} />
      {children}
    </CardLines>
  );
}
