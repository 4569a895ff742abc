/*
 * Asks once on mounting whether a newer version exists and, if so, puts a dialog over the
 * application that offers the download. The offer is the whole state: while it is undefined the
 * dialog stays closed, and once it is set nothing here clears it. The dialog's content comes from
 * the offer, apart from the application's name and the platform.
 */
import { Dialog as Base } from "@base-ui/react/dialog";
import { ArrowRight, ArrowUp, Download } from "lucide-react";
import { useEffect, useState } from "react";
import { useBrandConfig } from "@/core/brand/brand";
import { openAddress } from "@/core/device/open-address";
import { checkForUpdate, type UpdateOffer } from "@/core/device/update";
import { Dialog } from "@/core/overlay/Dialog";
import { getPlatform } from "@/core/platform/platform";
import { Button } from "@/core/ui/controls/Button";
import { Badge } from "@/core/ui/display/Badge";

/**
 * Keyed by the platform's `system`; a system not listed here is called "App" in the badge.
 */
const BUILDS: Record<string, string> = {
  android: "Android App",
  windows: "Windows Desktop",
  mac: "Mac Desktop",
};

/**
 * Formats a readable date for the user's locale and returns other text as it came, so "soon" is
 * shown as "soon" and not as "Invalid Date".
 */
const dateOf = (released: string): string => {
  const date = new Date(released);
  return Number.isNaN(date.getTime()) ? released : date.toLocaleDateString();
};

/** Blocks an outdated application until it has been updated. */
export default function UpdateChecker() {
  const [offer, setOffer] = useState<UpdateOffer>();
  useEffect(() => {
    checkForUpdate().then(setOffer);
  }, []);
  // The empty `onClose` ignores requests to close, which is what makes the dialog blocking. The
  // content is drawn just while there is an offer, because it needs the offer's fields.
  return (
    <Dialog bare open={offer !== undefined} onClose={() => {}} priority={0} className="max-w-[420px]">
      {offer && <Offer {...offer} />}
    </Dialog>
  );
}

/**
 * The release date is left out when it is empty. The notes keep their line breaks and scroll in a
 * box of limited height, so long notes do not push the button far down. Pressing the button opens
 * the address and leaves the dialog up.
 */
function Offer({ current, latest, address, notes, released }: UpdateOffer) {
  const { APP_NAME } = useBrandConfig();
  return (
    <div className="grid min-h-0 justify-items-center gap-4 overflow-y-auto p-6 text-center">
      <span className="grid size-14 place-items-center rounded-2xl bg-brand/10 text-brand">
        <ArrowUp aria-hidden="true" className="size-7" />
      </span>
      <Badge tone="brand">{BUILDS[getPlatform().system] ?? "App"} Update Required</Badge>
      <div>
        <Base.Title className="font-bold text-xl">New Update Available</Base.Title>
        <Base.Description className="mt-1 text-muted text-sm">
          Please update your app to continue using {APP_NAME}
        </Base.Description>
      </div>
      <p className="flex items-center gap-2 rounded-full bg-well px-4 py-1.5 font-semibold text-sm tabular-nums">
        <span className="text-muted">v{current}</span>
        <ArrowRight aria-label="to" className="size-3.5 text-muted" />
        <span className="text-brand">v{latest}</span>
      </p>
      <section className="w-full rounded-xl border border-line p-4 text-left text-sm">
        <h3 className="flex justify-between gap-3 font-semibold">
          What's New
          {released && <span className="font-normal text-muted text-xs">{dateOf(released)}</span>}
        </h3>
        <p className="mt-2 max-h-32 overflow-y-auto whitespace-pre-line text-muted">{notes}</p>
      </section>
      <Button
        wide
        size="large"
        variant="primary"
        icon={<Download className="size-4" />}
        onClick={() => openAddress(address)}
      >
        Update Now
      </Button>
      <p className="text-muted text-xs">Download from official website</p>
    </div>
  );
}
