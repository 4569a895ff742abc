/*
 * Opens a payment receipt in a dialog, from which it can also be saved. A ReceiptButton hands the
 * picture's address through a context to the ReceiptHost around it, whose state alone decides
 * whether the viewer is mounted. The buttons may therefore sit in cells and cards that come and
 * go, as long as a host encloses them.
 */
import { Download, X } from "lucide-react";
import { createContext, type ReactNode, use, useState } from "react";
import { deliverFile } from "@/core/documents/deliver";
import { Dialog } from "@/core/overlay/Dialog";
import { BAND } from "@/core/overlay/layers";
import { readPicture } from "@/core/read";
import { toast } from "@/core/toast";
import { Button } from "@/core/ui/controls/Button";
import { IconButton } from "@/core/ui/controls/IconButton";

const TITLE = "Payment Proof Receipt";

/**
 * By default a click does nothing, so a button outside a ReceiptHost opens no viewer but does not
 * fail either.
 */
const ShowReceipt = createContext<(source: string) => void>(() => undefined);

/** Holds the viewer for the buttons inside it, so it stays open when its row is replaced by a reload or a rotation. */
export function ReceiptHost({ children }: { children: ReactNode }) {
  // Undefined means closed. An empty string is an open viewer without a picture, which is why the
  // test below is against undefined and not for truth.
  const [source, setSource] = useState<string>();
  return (
    <ShowReceipt value={setSource}>
      {children}
      {source !== undefined && <ReceiptViewer source={source} onClose={() => setSource(undefined)} />}
    </ShowReceipt>
  );
}

export function ReceiptButton({ receipt, children }: { receipt: string; children: string }) {
  const show = use(ShowReceipt);
  return (
    <Button size="small" title="View receipt proof" onClick={() => show(readPicture(receipt))}>
      {children}
    </Button>
  );
}

/**
 * Handles its own failures with a toast, so the click handler need not wait for the promise.
 */
async function saveReceipt(source: string): Promise<void> {
  try {
    // The picture may lie on another server, so neither cookies nor the address of this page are
    // sent along.
    const picture = await (
      await fetch(source, { credentials: "omit", referrerPolicy: "no-referrer" })
    ).blob();
    // The type comes from the uploader, so only known picture types name the file's extension.
    const extension = /^image\/(jpe?g|gif|webp|avif|bmp|heic)\b/.exec(picture.type)?.[1] ?? "png";
    // Anything not matched above is relabelled as PNG, without converting its bytes: a file sent
    // as text/html is saved as image/png with the ending png. An image/jpeg keeps its type and
    // gets the ending jpeg.
    const file = extension === "png" ? new Blob([picture], { type: "image/png" }) : picture;
    await deliverFile(file, `receipt_${Date.now()}.${extension}`, { title: TITLE });
  } catch {
    toast.error("The picture could not be saved.");
  }
}

function ReceiptViewer({ source, onClose }: { source: string; onClose: () => void }) {
  // Lasts only as long as the viewer is mounted, and the host unmounts it on closing, so one
  // broken picture does not hide the next.
  const [isBroken, setBroken] = useState(false);
  return (
    <Dialog open bare label={TITLE} priority={BAND.stacked} onClose={onClose} className="max-w-5xl">
      <header className="flex items-center gap-1 py-3 pr-3 pl-5">
        <div className="min-w-0 flex-1">
          <h2 className="text-base font-semibold">{TITLE}</h2>
          <p className="text-xs text-muted">Uploaded Transaction Image</p>
        </div>
        {source && (
          <IconButton label="Download Image" onClick={() => saveReceipt(source)}>
            <Download />
          </IconButton>
        )}
        <IconButton label="Close Modal" onClick={onClose}>
          <X />
        </IconButton>
      </header>
      <div className="grid min-h-40 place-items-center overflow-y-auto bg-well p-3">
        {source && !isBroken ? (
          <img
            src={source}
            alt="Payment Receipt"
            referrerPolicy="no-referrer"
            className="rounded-lg"
            onError={() => setBroken(true)}
          />
        ) : (
          <p className="text-sm text-muted">No image preview available</p>
        )}
      </div>
      <footer className="flex items-center justify-between px-5 py-3">
        <p className="text-xs text-muted max-sm:hidden">Tap outside or close button to exit</p>
        <Button className="max-sm:w-full" onClick={onClose}>
          Close Preview
        </Button>
      </footer>
    </Dialog>
  );
}
