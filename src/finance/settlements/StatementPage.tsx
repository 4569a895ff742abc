/*
 * Frames a settlement in a page with its period bar, export buttons and statement. The caller
 * supplies the card and the strip, and one block function joins them for both the screen and the
 * snapshots, so an exported picture is built from the same elements. Every button goes through
 * buttonFor, which is given a function of the statement.
 */
import { type ReactNode, useRef } from "react";
import { ExportButton } from "@/core/documents/ExportButtons";
import { useBelow } from "@/core/ui/breakpoints";
import { Badge } from "@/core/ui/display/Badge";
import { Page } from "@/core/ui/page/Page";
import { SharingBrokersBlock } from "../sharing/summaries";
import { exportSettlementSnapshot, type SnapshotFormat } from "./documents/snapshot";
import { exportBrokerTradeReportPdf, TRADE_REPORT_BUTTON } from "./documents/trade-report";
import { PeriodBar, summaryLine } from "./PeriodBar";
import { Loaded, StatementColumn, Strip } from "./parts";
import type { WeeklySettlement } from "./settlement";
import type { StripFigure } from "./signs";
import { useExport } from "./useExport";
import type { SettlementLoad, Statement } from "./useSettlement";

/**
 * The label is also the snapshot format and, in lower case, the file's extension; as const keeps
 * it a literal type that saveAs accepts.
 */
const SNAPSHOTS = [
  { label: "PDF", kind: "PDF", title: "Download Bill as PDF" },
  { label: "PNG", kind: "Image", title: "Download Bill as PNG Image" },
  { label: "JPG", kind: "Image", title: "Download Bill as JPG Image" },
] as const;

interface StatementPageProps {
  load: SettlementLoad;
  levelWord: string;
  /** The header below 768 px. */
  phoneTitle: string;
  phoneBadge?: string;
  withTradeReport?: boolean;
  card: (statement: Statement) => ReactNode;
  strip: (settlement: WeeklySettlement) => StripFigure[];
}

/** An upline account's own settlement, with its exports. */
export function StatementPage(props: StatementPageProps) {
  const { load, levelWord, phoneTitle, phoneBadge, withTradeReport, card, strip } = props;
  // The two limits differ: between sm and md the page has the phone title and badge and still
  // shows the subtitle.
  const isPhone = useBelow("md");
  const hasSubtitle = !useBelow("sm");
  const { buttonFor } = useExport(load);
  // An empty element in the page's flow whose width is read when an export runs, so the snapshot
  // is laid out as wide as the statement's place on screen.
  const ruler = useRef<HTMLDivElement>(null);

  const block = (statement: Statement) => (
    <StatementColumn>
      {card(statement)}
      <SharingBrokersBlock {...statement.settlement.sharingBrokers} />
      <Strip figures={strip(statement.settlement)} />
    </StatementColumn>
  );
  // Fixes the format now and leaves the statement to the export, which matches the shape buttonFor
  // takes.
  const saveAs = (format: SnapshotFormat) => (statement: Statement) =>
    exportSettlementSnapshot(format, {
      statement,
      levelWord,
      block: block(statement),
      width: ruler.current?.clientWidth ?? 0,
    });

  return (
    <Page
      title={isPhone ? phoneTitle : "Settlement"}
      actions={isPhone && phoneBadge && <Badge tone="brand">{phoneBadge}</Badge>}
      subtitle={hasSubtitle && summaryLine(load, levelWord)}
    >
      <PeriodBar load={load}>
        {withTradeReport && (
          <ExportButton {...TRADE_REPORT_BUTTON} {...buttonFor(exportBrokerTradeReportPdf)} />
        )}
        {SNAPSHOTS.map((button) => (
          <ExportButton key={button.label} {...button} {...buttonFor(saveAs(button.label))} />
        ))}
      </PeriodBar>
      <div ref={ruler} />
      <Loaded load={load}>{block}</Loaded>
    </Page>
  );
}
