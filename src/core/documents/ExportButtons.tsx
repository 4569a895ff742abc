import { FileImage, FileSpreadsheet, FileText } from "lucide-react";
import { useAction } from "../api/useAction";
import { Button } from "../ui/controls/Button";
import { cx } from "../ui/cx";

const KINDS = {
  Excel: { Icon: FileSpreadsheet, color: "text-buy" },
  PDF: { Icon: FileText, color: "text-sell" },
  Image: { Icon: FileImage, color: "text-brand" },
};

type Export = () => Promise<unknown>;

interface ExportButtonProps {
  kind: keyof typeof KINDS;
  onExport: Export;
  label?: string;
  title?: string;
  /** Shows the icon alone below 640 px. */
  iconOnPhones?: boolean;
  disabled?: boolean;
}

/** Shows a spinner while its export runs and ignores further presses until then. */
export function ExportButton({
  kind,
  onExport,
  label = kind,
  title = `Export ${kind}`,
  iconOnPhones,
  disabled,
}: ExportButtonProps) {
  const [run, busy] = useAction(onExport);
  const { Icon, color } = KINDS[kind];
  return (
    <Button
      className="px-3!"
      title={title}
      icon={
        <Icon aria-hidden="true" className={cx("size-4", color, !iconOnPhones && "max-[359px]:hidden")} />
      }
      busy={busy}
      disabled={disabled}
      onClick={() => run()}
    >
      {iconOnPhones ? <span className="max-sm:sr-only">{label}</span> : label}
    </Button>
  );
}

/** The usual pair. It has no wrapper, so it flows in the toolbar that holds it. */
export function ExportButtons({ onExcel, onPdf }: { onExcel: Export; onPdf: Export }) {
  return (
    <>
      <ExportButton kind="PDF" onExport={onPdf} />
      <ExportButton kind="Excel" onExport={onExcel} />
    </>
  );
}
