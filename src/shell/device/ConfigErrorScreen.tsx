/*
 * Shows a static error page with the current host name and a button that reloads the page, which
 * is the one way on from here.
 */
import { RefreshCw, ServerOff } from "lucide-react";
import { reloadUnasked } from "@/core/api/busy";
import { Button } from "@/core/ui/controls/Button";

/** Replaces the application when the settings name no backend. */
export default function ConfigErrorScreen() {
  // The markup sets its own fixed colours and reads no brand, because the brand's settings are
  // what could not be loaded. A page without a host, such as one opened from a `file:` address,
  // has an empty host name and shows "Unknown".
  return (
    <main className="grid h-dvh place-items-center overflow-y-auto bg-[#0B0E14] p-4 text-white">
      <div className="grid w-full max-w-sm justify-items-center gap-5 rounded-2xl border border-white/10 bg-[#151921] p-7 text-center">
        <span className="grid size-14 place-items-center rounded-2xl bg-red-500/15 text-red-400">
          <ServerOff aria-hidden="true" className="size-7" />
        </span>
        <div role="alert">
          <h1 className="font-semibold text-xl">Configuration Error</h1>
          <p className="mt-2 text-slate-400 text-sm">Unable to load site configuration (config.json).</p>
        </div>
        <dl className="w-full rounded-xl bg-white/5 px-4 py-3">
          <dt className="text-slate-400 text-xs">Domain</dt>
          <dd className="mt-0.5 break-all font-medium text-sm">{window.location.hostname || "Unknown"}</dd>
        </dl>
        <Button
          wide
          size="large"
          variant="primary"
          icon={<RefreshCw className="size-4" />}
          onClick={reloadUnasked}
        >
          Retry Loading
        </Button>
      </div>
    </main>
  );
}
