/*
 * Lets the user search the accounts of a level and choose one in a dialog. The query and the week
 * filter belong to the shared `Bills` object, so changing them here also changes what the views
 * behind the dialog list. Each account is first turned into plain texts by `rowTexts`, which holds
 * the differences between levels, and a single row component then draws them. Choosing a row
 * stores the account and closes the dialog.
 */
import { CircleCheck, Users } from "lucide-react";
import { useRef } from "react";
import { Dialog } from "@/core/overlay/Dialog";
import { IconTitle } from "@/core/overlay/IconTitle";
import { ListPlaceholder } from "@/core/table/ListPlaceholder";
import { VirtualList } from "@/core/table/VirtualList";
import { cx } from "@/core/ui/cx";
import { Badge } from "@/core/ui/display/Badge";
import { SearchBox } from "@/core/ui/fields/SearchBox";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { accountKey, type BillAccount } from "../bills";
import { CurrentOnlyToggle } from "../CurrentOnlyToggle";
import type { BillLevel } from "../levels";
import type { Bills } from "../useBills";
import { AccountMark } from "./AccountMark";

interface PickerProps {
  bills: Bills;
  open: boolean;
  onClose: () => void;
}

export function BillAccountPickerDialog({ bills, open, onClose }: PickerProps) {
  const { level, load, search, chosen, choose } = bills;
  // Handed to the dialog as its initial focus and to the search box as its ref, so that typing can
  // start as soon as the dialog opens.
  const searchBox = useRef<HTMLInputElement>(null);
  const isAdmin = level.key === "admin";
  // Counts the rows after search and week filter, not all accounts loaded. At 0 the placeholder
  // takes over and receives `load`, since zero rows can also mean that no answer has arrived. The
  // printed totals wait for `load.data` for the same reason.
  const count = search.rows.length;
  return (
    <Dialog
      open={open}
      onClose={onClose}
      sticky="pointer"
      sheetOnPhones
      initialFocus={searchBox}
      title={isAdmin ? <IconTitle icon={Users}>Select Admin</IconTitle> : `Select ${level.word} Account`}
      subtitle={isAdmin ? "Choose an admin to inspect weekly bills" : load.data && `${count} Total`}
    >
      <SearchBox
        ref={searchBox}
        className="mt-0.5"
        label={isAdmin ? "Search by name, username, ID..." : "Search name, username, ID..."}
        value={search.query}
        onChange={search.setQuery}
      />
      {isAdmin && (
        <div className="mt-2 flex items-center justify-between gap-2 text-muted text-xs">
          <span>{load.data && `Found ${count} admins`}</span>
          <CurrentOnlyToggle bills={bills} label="Current Week Only" hints="tap" dotted />
        </div>
      )}
      <div className="mt-3 h-[45dvh] overflow-y-auto overscroll-contain">
        {count === 0 ? (
          <ListPlaceholder
            load={load}
            empty={<EmptyState icon={<Users />} title={`No ${level.key}s found`} />}
          />
        ) : (
          <VirtualList items={search.rows} itemKey={accountKey} height={64} className="*:pb-1.5">
            {(account) => (
              <BillAccountPickerRow
                texts={rowTexts(account, level)}
                isChosen={account === chosen}
                onChoose={() => {
                  // The choice goes into the shared state, so it outlives the dialog that closes
                  // right after it.
                  choose(account);
                  onClose();
                }}
              />
            )}
          </VirtualList>
        )}
      </div>
    </Dialog>
  );
}

/**
 * Everything a row prints, already worded, so that the row itself needs no knowledge of levels.
 */
interface RowTexts {
  /**
   * Left out for every level but admin, which makes the mark draw its icon.
   */
  letters?: string;
  title: string;
  /**
   * `false` when the account has no bill of the current week, in which case no badge is drawn.
   */
  badge: string | false;
  subtitle: string;
  count: string;
  /** The count gets a line of its own. */
  isStacked?: boolean;
}

/**
 * Admins are worded apart from the rest. Username "north", no name and two bills give the letters
 * "north", cut to "no" by the mark, the subtitle "Admin" and "2 Bills available" on its own line.
 * An empty username gives "AD" as letters.
 */
function rowTexts({ name, username, bills, hasCurrentBill }: BillAccount, { key }: BillLevel): RowTexts {
  if (key === "admin") {
    return {
      letters: username || "AD",
      title: username,
      badge: hasCurrentBill && "Current Week",
      subtitle: name || "Admin",
      count: `${bills.length} Bills available`,
      isStacked: true,
    };
  }
  // Users lead with the username, the others with the name and then the username after an "@". The
  // bullet in the count separates it from the subtitle, as both stand on one line here.
  const [title, subtitle] = key === "user" ? [username, name] : [name, `@${username}`];
  return { title, badge: hasCurrentBill && "Active", subtitle, count: `• ${bills.length} bills` };
}

interface RowProps {
  texts: RowTexts;
  isChosen: boolean;
  onChoose: () => void;
}

/**
 * The row height given to the virtual list is fixed at 64, so texts are truncated instead of
 * wrapping. A change that makes the row taller needs a new height there.
 */
function BillAccountPickerRow({ texts, isChosen, onChoose }: RowProps) {
  return (
    <button
      type="button"
      aria-current={isChosen}
      onClick={onChoose}
      className={cx(
        "flex w-full items-center gap-2.5 rounded-xl border p-2.5 text-left -outline-offset-2",
        isChosen ? "border-brand bg-brand/10" : "border-line hover:bg-hover",
      )}
    >
      <AccountMark letters={texts.letters} isFilled={isChosen} />
      <span className="min-w-0 flex-1">
        <span className="flex items-center gap-1.5">
          <span className="truncate font-semibold text-sm uppercase">{texts.title}</span>
          {texts.badge && <Badge tone="buy">{texts.badge}</Badge>}
        </span>
        <span className={cx("flex gap-x-1 text-muted text-xs", texts.isStacked && "flex-col")}>
          <span className="truncate uppercase">{texts.subtitle}</span>
          <span className="shrink-0">{texts.count}</span>
        </span>
      </span>
      {isChosen && <CircleCheck aria-hidden="true" className="size-5 shrink-0 text-brand" />}
    </button>
  );
}
