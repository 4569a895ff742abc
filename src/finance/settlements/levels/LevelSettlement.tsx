/*
 * Shows the signed-in account its settlement with its parent, one row per group of a settling
 * level. The level picked by levelKey supplies the wording, the groups, the totals and the strip,
 * and StatementPage supplies the page and exports around GroupsCard. The four amount definitions
 * are shared by table columns and phone fields, so both layouts keep the same titles and sign
 * rules.
 */
import { amountTone } from "@/core/format/numbers";
import { useSession } from "@/core/session/session";
import { amountColumn } from "@/core/table/amount-column";
import type { Column } from "@/core/table/columns";
import { useBelow } from "@/core/ui/breakpoints";
import { Badge } from "@/core/ui/display/Badge";
import type { Figure } from "@/core/ui/display/figures";
import { PhoneRow, periodText, StatementCard, StatementTable, userColumn } from "../parts";
import { StatementPage } from "../StatementPage";
import type { WeeklySettlement } from "../settlement";
import { SIGNS, stripFigure } from "../signs";
import { type Statement, useSettlement } from "../useSettlement";
import { type GroupRow, groupRows, levelStrip, SETTLING_LEVELS, type SettlingLevel } from "./levels";

function ResultBadge({ group: { profitLoss } }: { group: GroupRow }) {
  // A group may come without a result and then has no badge.
  if (profitLoss === undefined) return null;
  const tone = amountTone(profitLoss, SIGNS.upline);
  return <Badge tone={tone}>{tone === "buy" ? "▲ PROFIT" : "▼ LOSS"}</Badge>;
}

const PROFIT_LOSS = { title: "P&L", rule: SIGNS.upline, amount: (group: GroupRow) => group.profitLoss };
const BROKERAGE = { title: "BRK", rule: SIGNS.income, amount: (group: GroupRow) => group.brokerage };
const INTEREST = { title: "INT", rule: SIGNS.income, amount: (group: GroupRow) => group.interest };
/**
 * A row's total is its sharing amount, while the column's foot is the settlement's netAmount.
 */
const TOTAL = { title: "Total", rule: SIGNS.upline, amount: (group: GroupRow) => group.sharing };

function columnsOf(settlement: WeeklySettlement, level: SettlingLevel): Column<GroupRow>[] {
  // The feet come from the level's totals and the settlement rather than from adding up the rows,
  // so a change to the grouping has to keep the two in step.
  const { profitLoss, interest } = level.totals(settlement);
  return [
    userColumn((group) => (
      <span className="flex items-center gap-2 font-semibold">
        {group.label} <ResultBadge group={group} />
      </span>
    )),
    amountColumn({ ...PROFIT_LOSS, sum: profitLoss }),
    amountColumn({ ...BROKERAGE, sum: settlement.commission }),
    ...(interest ? [amountColumn({ ...INTEREST, sum: interest })] : []),
    amountColumn({ ...TOTAL, sum: settlement.netAmount }),
  ];
}

/**
 * Interest is decided per group here but by the level's total in the table: with groups at 0 and
 * 40 and a total of 40, the first card has no INT while the table shows the column for both.
 */
const fieldsOf = (group: GroupRow): Figure[] =>
  [PROFIT_LOSS, BROKERAGE, ...(group.interest ? [INTEREST] : []), TOTAL].map(({ title, rule, amount }) =>
    stripFigure(title, amount(group), rule),
  );

/**
 * Labels are the row keys in both layouts, so two groups of one settlement must not share a label.
 */
const labelOf = ({ label }: GroupRow) => label;

function GroupsCard({ settlement, period, level }: Statement & { level: SettlingLevel }) {
  const showsCards = useBelow("sm");
  const { username } = settlement;
  const groups = groupRows(settlement, level);
  return (
    <StatementCard username={username} subtitle={`${level.heading(username)} (${periodText(period)})`}>
      {showsCards ? (
        <ul className="divide-y divide-line">
          {groups.map((group) => (
            <li key={group.label}>
              <PhoneRow
                heading={group.label}
                badge={<ResultBadge group={group} />}
                fields={fieldsOf(group)}
              />
            </li>
          ))}
        </ul>
      ) : (
        <StatementTable columns={columnsOf(settlement, level)} rows={groups} rowKey={labelOf} />
      )}
    </StatementCard>
  );
}

/** The settlement of an admin, a super or a master with its parent. */
export default function LevelSettlement({ levelKey }: { levelKey: keyof typeof SETTLING_LEVELS }) {
  const level = SETTLING_LEVELS[levelKey];
  const ownId = useSession(({ id }) => id);
  const load = useSettlement(ownId, { loadOnEdit: true });
  return (
    <StatementPage
      load={load}
      levelWord={level.word}
      phoneTitle={`${level.word.toUpperCase()} SETTLEMENT`}
      card={(statement) => <GroupsCard {...statement} level={level} />}
      strip={(settlement) => levelStrip(settlement, level)}
    />
  );
}
