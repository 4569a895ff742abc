/*
 * Picks the bills for the one-by-one download and renders the toolbar that offers it beside the
 * PDF overview. The overview button first asks for a week, then exports the accounts and form as
 * they are when the answer comes. The list from useCurrentBills has the shape that the toolbar
 * takes as its batch.
 */
import { FileText } from "lucide-react";
import { useLayoutEffect, useMemo, useRef } from "react";
import { useAction } from "@/core/api/useAction";
import { useIsNarrow } from "@/core/ui/breakpoints";
import { Button } from "@/core/ui/controls/Button";
import { cx } from "@/core/ui/cx";
import { Toolbar } from "@/core/ui/page/Page";
import type { WeeklyBill } from "../bills";
import { exportClientBillOverview } from "../documents/exports";
import type { Bills } from "../useBills";
import { BatchButton } from "./BatchButtons";
import { askWhichWeek } from "./WeekChoice";

/** The bills of the one-by-one download: each shown client's current one. It is offered with Current Only on. */
export function useCurrentBills({ level, currentOnly, search }: Bills): WeeklyBill[] | undefined {
  // Undefined means that the download is not offered, while an empty list is still a batch and
  // keeps its button.
  const accounts = level.key === "user" && currentOnly ? search.rows : undefined;
  // An account without a current bill adds nothing, and one with several adds its first. The list
  // stays the same object until the rows change.
  return useMemo(
    () => accounts?.flatMap(({ bills }) => bills.find(({ isCurrent }) => isCurrent) ?? []),
    [accounts],
  );
}

interface ClientExportsProps {
  bills: Bills;
  batch: readonly WeeklyBill[] | undefined;
}

export function ClientExports({ bills: { accounts, form, load }, batch }: ClientExportsProps) {
  const [exportOverview, busy] = useAction(exportClientBillOverview);
  const isNarrow = useIsNarrow();
  // chooseWeek keeps the values of the render it was clicked in; the ref lets it read newer ones
  // after its await.
  const latest = useRef({ accounts, form });
  // Without a dependency list this runs after every render, so the ref follows each reload.
  useLayoutEffect(() => {
    latest.current = { accounts, form };
  });
  // The first load counts as having accounts: the toolbar then takes up its space with invisible
  // buttons.
  const hasAccounts = accounts.length > 0 || load.isFirst;
  // Without accounts, a narrow screen shows nothing even when there is a batch. This return has to
  // stay below the hooks, which must run on every render.
  if (!hasAccounts && (isNarrow || !batch)) return null;
  const chooseWeek = async () => {
    const scope = await askWhichWeek();
    // The bills may have been loaded again while the question was open.
    if (scope) await exportOverview(latest.current.accounts, latest.current.form, scope);
  };
  return (
    <Toolbar className={cx("max-lg:*:grow lg:flex-row-reverse", load.isFirst && "*:invisible")}>
      {hasAccounts && (
        <Button
          className="px-3! max-[359px]:text-dense"
          title="Download flat grid overview PDF statements for active items"
          icon={<FileText aria-hidden="true" className="size-4 text-sell max-[359px]:hidden" />}
          busy={busy}
          onClick={chooseWeek}
        >
          Download Bill Overview (PDF Datatable)
        </Button>
      )}
      {batch && <BatchButton batch={batch} />}
    </Toolbar>
  );
}
