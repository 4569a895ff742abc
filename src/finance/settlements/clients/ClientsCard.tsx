/*
 * Shows a settlement's clients as a table with totals or, for an account's own statement on a
 * narrow screen, as a list of cards. ClientsCard picks the layout; columnsOf and fieldsOf then
 * word the same client amounts for each, with common sign rules, sharing text and status badge.
 * Totals are summed from the rows by the same function that fills the cells, so a column's foot
 * agrees with its body.
 */
import { useMemo } from "react";
import { type AmountRule, amountTone, sumOf, type TonedText, tonedAmount } from "@/core/format/numbers";
import { amountColumn } from "@/core/table/amount-column";
import type { Column } from "@/core/table/columns";
import { VirtualList } from "@/core/table/VirtualList";
import { useBelow } from "@/core/ui/breakpoints";
import { Badge } from "@/core/ui/display/Badge";
import type { Figure } from "@/core/ui/display/figures";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { PhoneRow, periodText, StatementCard, StatementTable, Toned, userColumn } from "../parts";
import {
  type SettlementClientRow as Client,
  clientTotal,
  netOfRow,
  type WeeklySettlement,
} from "../settlement";
import { SIGNS, stripFigure } from "../signs";
import type { Statement } from "../useSettlement";

/**
 * Five clients or more make the card long.
 */
const ROWS_WITHOUT_SCROLLING = 4;
const EMPTY = <EmptyState title="No users found under this broker" />;

/**
 * A client without a username is named by position, so position 3 reads "User 3".
 */
const nameOf = ({ username, position }: Client) => username || `User ${position}`;
/**
 * Keyed by position, since NAME_COLUMN allows for a client whose id is empty.
 */
const keyOf = ({ position }: Client) => position;

/**
 * The tone follows the amount alone; the percentage is added to the finished text, so "+500" at 20
 * becomes "+500 (20%)".
 */
function sharingOf({ sharing, percent }: Client): TonedText {
  const { value, tone } = tonedAmount(sharing, SIGNS.plusOnly);
  return { value: `${value} (${percent}%)`, tone };
}

/** Which way the money goes for these clients. */
function Status({ clients }: { clients: readonly Client[] }) {
  // The net amounts are added before the sign is read: clients at 300 and -100 are judged together
  // as 200, whatever their single badges say.
  const tone = amountTone(sumOf(clients, netOfRow), SIGNS.upline);
  return <Badge tone={tone}>{tone === "buy" ? "Pay To Master" : "Receiv From Master"}</Badge>;
}

const NAME_COLUMN = userColumn((client: Client) => (
  <>
    <span className="block font-semibold leading-4 max-sm:w-20 max-sm:whitespace-normal max-sm:wrap-anywhere">
      {nameOf(client)}
    </span>
    {client.id && <span className="block text-2xs text-muted">ID: {client.id}</span>}
  </>
));

function columnsOf({ clients, hasInterest }: WeeklySettlement, isOwn: boolean): Column<Client>[] {
  const summed = (title: string, rule: AmountRule, amount: (client: Client) => number) =>
    amountColumn({ title, rule, amount, sum: sumOf(clients, amount) });
  const status: Column<Client> = {
    key: "status",
    title: "Status",
    align: "right",
    cell: (client) => <Status clients={[client]} />,
    total: () => <Status clients={clients} />,
  };
  return [
    NAME_COLUMN,
    summed("P&L", SIGNS.plusOnly, ({ booked }) => booked),
    summed("BRK", SIGNS.unsignedCost, ({ brokerage }) => brokerage),
    summed("Total", SIGNS.plusOnly, clientTotal),
    summed("BROKER BRK", SIGNS.unsignedIncome, (row) => (isOwn ? row.brokerBrokerage : row.directBrokerage)),
    ...(hasInterest ? [summed("INT", SIGNS.unsignedCost, ({ interest }) => interest)] : []),
    {
      ...summed("Sharing", SIGNS.plusOnly, ({ sharing }) => sharing),
      // Replaces the cell of the spread column to add the percentage; the total stays a bare
      // amount, as the percentages of different clients do not add up.
      cell: (client) => <Toned {...sharingOf(client)} />,
    },
    ...(isOwn ? [status] : []),
  ];
}

/**
 * Uses the broker's brokerage without asking isOwn, because the cards appear for an own statement
 * only.
 */
const fieldsOf = (client: Client, hasInterest: boolean): Figure[] => [
  stripFigure("Total P&L", clientTotal(client), SIGNS.plusOnly),
  stripFigure("BRK", client.brokerage, SIGNS.unsignedCost),
  stripFigure("P&L", client.booked, SIGNS.plusOnly),
  stripFigure("Broker BRK", client.brokerBrokerage, SIGNS.unsignedIncome),
  ...(hasInterest ? [stripFigure("INT", client.interest, SIGNS.unsignedCost)] : []),
  { label: "Sharing", ...sharingOf(client) },
];

function PhoneRows({ clients, hasInterest }: WeeklySettlement) {
  if (clients.length === 0) return EMPTY;
  return (
    <VirtualList items={clients} itemKey={keyOf} height={176} className="divide-y divide-line">
      {(client) => (
        <PhoneRow
          heading={nameOf(client)}
          badge={<Status clients={[client]} />}
          fields={fieldsOf(client, hasInterest)}
        />
      )}
    </VirtualList>
  );
}

interface ClientsCardProps extends Statement {
  /** A broker's own statement, as opposed to the workspace's: it has a status per client, and cards on phones. */
  isOwn?: boolean;
}

export function ClientsCard({ settlement, period, isOwn = false }: ClientsCardProps) {
  const { username, clients } = settlement;
  const showsCards = useBelow("sm") && isOwn;
  // Columns carry totals over all clients, so they are rebuilt for a new settlement and otherwise
  // keep their identity between renders.
  const columns = useMemo(() => columnsOf(settlement, isOwn), [settlement, isOwn]);
  // The period bar is not part of a snapshot, so an exported statement names its period here.
  const subtitle = `Total Users: ${clients.length}${isOwn ? ` · ${periodText(period)}` : ""}`;
  return (
    <StatementCard username={username} subtitle={subtitle} isLong={clients.length > ROWS_WITHOUT_SCROLLING}>
      {showsCards ? (
        <PhoneRows {...settlement} />
      ) : (
        <StatementTable columns={columns} rows={clients} rowKey={keyOf} empty={EMPTY} />
      )}
    </StatementCard>
  );
}
