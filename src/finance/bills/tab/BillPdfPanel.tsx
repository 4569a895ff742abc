/*
 * Lets the user pick a period, has the backend make a client's bill for it, and shows the PDF
 * inline or offers it for download. All state of the bill lives in `useGeneratedBill`; `Panel`
 * calls it once and hands the result to `Body` and the save buttons, so they share one bill and
 * one busy flag. `Body` moves from the empty state through loading to the preview, with a failure
 * shown in place of the bill.
 */
import { Download, FileText } from "lucide-react";
import { useState } from "react";
import { weekToDate } from "@/core/format/periods";
import { PeriodInputs } from "@/core/period/PeriodInputs";
import { Button } from "@/core/ui/controls/Button";
import { cx } from "@/core/ui/cx";
import { Toolbar, ToolbarEnd } from "@/core/ui/page/Page";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { LoadFailed } from "@/core/ui/states/LoadFailed";
import { Loading } from "@/core/ui/states/Loading";
import { useObjectUrl } from "@/core/ui/useObjectUrl";
import { useGeneratedBill } from "./useGeneratedBill";

type Generated = ReturnType<typeof useGeneratedBill>;

/** A client's bill of any period, made by the backend, saved and shown inline. It fills the height of its parent. */
export default function BillPdfPanel({ user_id }: { user_id: string }) {
  // The key mounts a new panel for another client. Without it the previous client's bill, error
  // and period would stay on screen.
  return <Panel key={user_id} userId={user_id} />;
}

function Panel({ userId }: { userId: string }) {
  // The function itself is passed, so React calls it only for the first render and later renders
  // keep the user's choice.
  const [period, setPeriod] = useState(weekToDate);
  const generated = useGeneratedBill(userId);
  const { bill, isSaved, isGenerating } = generated;
  // Serves both the main button and Retry. A retry therefore uses the period chosen now, which may
  // differ from the one that failed.
  const generate = () => generated.generate(period);
  const readyText = isSaved ? "Invoice Ready & Downloaded" : "Invoice Ready";
  return (
    <div className="flex h-full min-h-0 flex-col overflow-y-auto">
      <Toolbar className="[&_button]:px-3 [&_label]:whitespace-nowrap max-sm:[&_label]:w-full max-sm:[&_label>span]:min-w-18">
        <PeriodInputs value={period} onChange={setPeriod} labels={["Date Range:", "TO"]} mayBeEmpty />
        <ToolbarEnd>
          {bill && <SaveButton generated={generated} label="Download PDF" title="Download PDF again" />}
          <Button
            variant="primary"
            icon={<Download aria-hidden="true" className="size-4" />}
            busy={isGenerating}
            onClick={generate}
          >
            {isGenerating ? "GENERATING..." : "GENERATE BILL"}
          </Button>
        </ToolbarEnd>
      </Toolbar>
      <div className="flex flex-1 flex-col justify-center">
        <Body generated={generated} onRetry={generate} />
      </div>
      <footer className="flex shrink-0 flex-wrap items-center gap-x-2 border-line border-t bg-card px-3 py-2 text-muted text-xs sm:px-5">
        <span className={cx("size-2 rounded-full", bill ? "bg-buy" : "bg-off")} />
        <span className="mr-auto">{bill ? readyText : "Awaiting Generation"}</span>
        {bill && <span>Invoice: {bill.number}</span>}
      </footer>
    </div>
  );
}

/**
 * Appears in up to two places at once, which all turn busy together because they read the same
 * `isSaving`.
 */
function SaveButton({ generated, label, title }: { generated: Generated; label: string; title?: string }) {
  return (
    <Button title={title} busy={generated.isSaving} onClick={() => generated.saveAgain()}>
      {label}
    </Button>
  );
}

/**
 * The order of the checks matters: loading hides an old error, an error hides the bill, and only
 * then is a missing bill treated as "nothing generated yet".
 */
function Body({ generated, onRetry }: { generated: Generated; onRetry: () => void }) {
  const { bill, isSaved, error, setError, isGenerating } = generated;
  // Not the bill's own address: the server may send the document as a download, and the preview would stay empty.
  const preview = useObjectUrl(bill?.file ?? undefined);
  // True while the file is undefined, and also for the moment when it has arrived but has no
  // object URL yet. A file of null means that the fetch failed, so there is nothing to wait for
  // and the download card appears instead of an endless spinner.
  const isFetching = bill && bill.file !== null && !preview;
  // A browser without an inline PDF viewer has no use for the preview, so it skips this wait and
  // gets the download card as soon as the bill is generated.
  if (isGenerating || (isFetching && navigator.pdfViewerEnabled)) {
    return (
      <Loading
        text="Generating & Downloading Invoice..."
        sub="Please wait while your PDF is being generated"
      />
    );
  }
  if (error) return <LoadFailed title={error} retryLabel="Retry" onRetry={onRetry} />;
  if (!bill) {
    return (
      <EmptyState
        icon={<FileText />}
        title="No Invoice Generated"
        sub='Select a date range and click "GENERATE BILL" to create and download your PDF invoice.'
      />
    );
  }
  // The preview needs both a viewer and a fetched file. In every other case the card offers the
  // download, which fetches the document again if the first attempt left null. The bar with the
  // number and button above them is for small screens only.
  return (
    <>
      <div className="flex items-center justify-between gap-2 border-line border-b px-3 py-2 sm:hidden">
        <p className="min-w-0 font-semibold text-sm">
          Invoice Ready
          <span className="block truncate font-normal text-muted text-xs">{bill.number}</span>
        </p>
        <SaveButton generated={generated} label="Download PDF" />
      </div>
      {navigator.pdfViewerEnabled && preview ? (
        <object
          aria-label="Invoice"
          type="application/pdf"
          data={preview}
          className="min-h-[350px] w-full flex-1"
          onError={() => setError("Failed to load PDF preview. You can still download the file below.")}
        />
      ) : (
        <div className="my-auto">
          <EmptyState
            icon={<FileText />}
            title="PDF Document Ready"
            sub={
              isSaved &&
              "Your bill has been generated and downloaded. Click below if you need to download again."
            }
            action={<SaveButton generated={generated} label="Download Invoice PDF" />}
          />
        </div>
      )}
    </>
  );
}
