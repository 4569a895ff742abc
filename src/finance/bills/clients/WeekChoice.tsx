/*
 * Asks which of three weeks the clients' overview should cover. Each button answers with its whole
 * scope entry, from which the export takes the week, the heading and the file name; closing the
 * dialog answers with nothing.
 */
import { ask } from "@/core/overlay/ask";
import { Dialog } from "@/core/overlay/Dialog";
import { Badge } from "@/core/ui/display/Badge";
import type { OverviewScope } from "../documents/exports";
import { weekText } from "../weeks";

/**
 * weeksBack counts from the current week at 0. Each label doubles as the React key and so must be
 * unique. The fileWord ends the name of the saved file: the second entry gives "ALL
 * USERS_User_Bills_Summary_Last_Settled_Week.pdf".
 */
const SCOPES = [
  {
    weeksBack: 0,
    label: "Current Open Week",
    description: "Compiles real-time active ledger metrics for the running session.",
    title: "CURRENT RUNNING WEEK",
    fileWord: "Current_Running_Week",
  },
  {
    weeksBack: 1,
    label: "Last Settled Week",
    description: "Compiles historical statements for the previous finalized cycle period.",
    title: "LAST SETTLED WEEK",
    fileWord: "Last_Settled_Week",
  },
  {
    weeksBack: 2,
    label: "Last to Last Week",
    description: "Compiles historical data from two calculation cycles ago.",
    title: "LAST TO LAST WEEK",
    fileWord: "Last_To_Last_Week",
  },
];

/**
 * The badge takes its dates from weekText with the same weeksBack that the export uses to find the
 * bills, so both speak of the same week.
 */
export const askWhichWeek = () =>
  ask<OverviewScope>((isOpen, answer) => (
    <Dialog
      open={isOpen}
      onClose={() => answer()}
      sheetOnPhones
      title="Export Statement Scope"
      subtitle="Select the specific billing cycle context you want to compile into your aggregated table report summary statement:"
    >
      <div className="grid gap-2">
        {SCOPES.map((scope) => (
          <button
            key={scope.label}
            type="button"
            onClick={() => answer(scope)}
            className="grid gap-1 rounded-xl border border-line p-3 text-left -outline-offset-2 hover:border-brand hover:bg-hover"
          >
            <span className="flex flex-wrap items-center justify-between gap-x-2 font-semibold text-sm">
              {scope.label}
              <Badge tone="brand">{weekText(scope.weeksBack, "MMM DD")}</Badge>
            </span>
            <span className="text-muted text-xs">{scope.description}</span>
          </button>
        ))}
      </div>
    </Dialog>
  ));
