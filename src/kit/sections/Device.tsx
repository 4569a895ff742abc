import { Copy, FileSpreadsheet, FileText, Image } from "lucide-react";
import { useEffect, useRef, useState } from "react";
import { useAction } from "@/core/api/useAction";
import { copyText } from "@/core/device/clipboard";
import { getDeviceId } from "@/core/device/device-id";
import type { DocumentColumn, Rgb } from "@/core/documents/columns";
import { deliverFile } from "@/core/documents/deliver";
import type { PdfDocument } from "@/core/documents/pdf";
import { qrCode, snapshot } from "@/core/documents/pictures";
import { saveExcelFile, savePdfFile } from "@/core/documents/save";
import { formatMoney } from "@/core/format/numbers";
import { requestNotificationPermission } from "@/core/notifications/permission";
import { showNotification } from "@/core/notifications/show";
import { getPlatform } from "@/core/platform/platform";
import { playSound } from "@/core/sound/sound";
import type { SoundKind } from "@/core/sound/tones";
import { toast } from "@/core/toast";
import { Button } from "@/core/ui/controls/Button";
import { Row } from "../Row";

interface Trade {
  client: string;
  symbol: string;
  lots: number;
  result: number;
  remark: string;
}

const CLIENTS = ["Ramesh", "સંજય પટેલ", "अनिल कुमार शर्मा", "ராஜேஷ்", "=1+1", "Zoë — “VIP” •", "₹ club"];
const TRADES: Trade[] = Array.from({ length: 60 }, (_, index) => ({
  client: CLIENTS[index % CLIENTS.length] ?? "",
  symbol: index % 2 ? "GOLD 05-DEC" : "NIFTY 26-DEC",
  lots: (index % 5) + 1,
  result: Math.round(Math.sin(index) * 5_000_000) / 100,
  remark: index % 9 ? "" : "ग्राहक के अनुरोध पर सौदा बंद किया गया और राशि खाते में जमा की गई",
}));

const GAIN: Rgb = [5, 150, 105];
const LOSS: Rgb = [220, 38, 38];
const columns: readonly DocumentColumn<Trade>[] = [
  { title: "Client", value: ({ client }) => client, bold: true, sheetWidth: 24 },
  { title: "Symbol", value: ({ symbol }) => symbol, sheetWidth: 18 },
  { title: "Lots", value: ({ lots }) => lots, align: "center", paperWidth: 16, sheetWidth: 8 },
  {
    title: "P&L",
    value: ({ result }) => result,
    format: formatMoney,
    align: "right",
    bold: true,
    color: ({ result }) => (result < 0 ? LOSS : GAIN),
  },
  { title: "Remark", value: ({ remark }) => remark, paperWidth: 50, sheetWidth: 40 },
];

const statement: PdfDocument = {
  draw(pages) {
    pages.box(0, 0, pages.width, 22, { fill: [15, 23, 42] });
    pages.text("Trade Book — व्यापार बही", 14, 13, { size: 14, bold: true, color: [255, 255, 255] });
    pages.text("60 trades", pages.width - 14, 13, { size: 8.5, color: [180, 190, 210], align: "right" });
    pages.box(14, 27, 60, 14, { fill: [248, 249, 252], border: [230, 232, 238], radius: 1.5 });
    pages.text("NET P&L", 18, 33, { size: 6.5, bold: true, color: [120, 128, 145] });
    pages.text("+1,23,456.00", 18, 39, { size: 11, bold: true, color: GAIN });
    const end = pages.table({ columns, rows: TRADES, top: 46, foot: ["कुल", "", "180", "1,23,456.00", ""] });
    pages.text("End of the table", 14, end + 6, { size: 8 });
    pages.onEveryPage((page, total) =>
      pages.text(`Page ${page} of ${total}`, pages.width - 14, pages.height - 8, {
        size: 7.5,
        align: "right",
      }),
    );
  },
};

const SOUNDS: readonly SoundKind[] = ["buy", "sell", "login", "logout", "error", "notif"];

export default function Device() {
  const [id, setId] = useState("");
  const [code, setCode] = useState("");
  useEffect(() => {
    getDeviceId().then(setId);
    qrCode("upi://pay?pa=someone@bank").then(setCode);
  }, []);
  const block = useRef<HTMLDivElement>(null);
  const [exportSheet, isWritingSheet] = useAction(() =>
    saveExcelFile({ fileName: "Trades_a/b.xlsx", workbook: { sheet: "Trades", columns, rows: TRADES } }),
  );
  const [exportPdf, isWritingPdf] = useAction(() => savePdfFile({ fileName: "Trades.pdf", doc: statement }));
  const [exportPicture, isDrawing] = useAction(async () => {
    if (block.current) await deliverFile(await snapshot(block.current), "Block.png", { title: "Block" });
  });
  const copy = async () => {
    if (await copyText(id)) toast.success("Copied device id");
    else toast.error("Could not copy. Please try again.");
  };
  const notify = async () => {
    if ((await requestNotificationPermission()) !== "granted") toast.warning("Notifications are not allowed");
    else showNotification({ title: "Order filled", body: "GOLD 05-DEC, 1 lot" });
  };
  return (
    <div ref={block} className="grid gap-4">
      <Row title={`Documents, on this ${getPlatform().kind}`}>
        <Button icon={<FileSpreadsheet className="size-4" />} busy={isWritingSheet} onClick={exportSheet}>
          Workbook
        </Button>
        <Button icon={<FileText className="size-4" />} busy={isWritingPdf} onClick={exportPdf}>
          PDF
        </Button>
        <Button icon={<Image className="size-4" />} busy={isDrawing} onClick={exportPicture}>
          Picture of this section
        </Button>
      </Row>
      <Row title="The brand's sounds">
        {SOUNDS.map((kind) => (
          <Button key={kind} size="small" onClick={() => playSound(kind)}>
            {kind}
          </Button>
        ))}
      </Row>
      <Row title={id}>
        <Button icon={<Copy className="size-4" />} onClick={copy}>
          Copy
        </Button>
        <Button onClick={notify}>Notify</Button>
        {code && <img src={code} alt="QR code" className="size-24 rounded-lg" />}
      </Row>
    </div>
  );
}
