import { ListFilter } from "lucide-react";
import { ExportButton } from "@/core/documents/ExportButtons";
import { Button } from "@/core/ui/controls/Button";
import { PulsingDot } from "@/core/ui/display/PulsingDot";

/** Opens a phone list's filter sheet; filled while a filter is set. */
export const FilterButton = ({
  isActive,
  ...button
}: {
  title: string;
  isActive: boolean;
  onClick: () => void;
}) => (
  <Button
    {...button}
    className="relative px-3!"
    variant={isActive ? "primary" : "secondary"}
    icon={<ListFilter className="size-4 max-[359px]:hidden" />}
  >
    Filter
    {isActive && <PulsingDot className="absolute top-1 right-1" />}
  </Button>
);

interface SheetFooterProps {
  clearLabel: string;
  /** Undefined while there is nothing to clear. */
  onClear: (() => void) | undefined;
  onApply: () => void;
}

export const SheetFooter = ({ clearLabel, onClear, onApply }: SheetFooterProps) => (
  <>
    {onClear && (
      <Button size="large" onClick={onClear}>
        {clearLabel}
      </Button>
    )}
    <Button size="large" variant="primary" onClick={onApply}>
      Apply & Close
    </Button>
  </>
);

interface ExportsProps {
  onExcel: () => Promise<unknown>;
  onPdf: () => Promise<unknown>;
  disabled: boolean;
  /** The labels of a phone toolbar. */
  short?: boolean;
}

export const Exports = ({ onExcel, onPdf, disabled, short }: ExportsProps) => (
  <>
    <ExportButton
      kind="Excel"
      label={short ? "XLS" : "Excel"}
      title={short ? "Export Excel" : "Export Excel Sheet"}
      disabled={disabled}
      onExport={onExcel}
    />
    <ExportButton
      kind="PDF"
      title={short ? "Export PDF" : "Export PDF Document"}
      disabled={disabled}
      onExport={onPdf}
    />
  </>
);
