import { LayoutDashboard, RefreshCw, SearchX, Terminal } from "lucide-react";
import { reloadUnasked } from "@/core/api/busy";
import { Button } from "@/core/ui/controls/Button";

/** Shown for a path outside the account's routes. Reloading re-reads what the profile allows. */
export function NotFound() {
  return (
    <div className="relative grid min-h-full place-items-center overflow-hidden bg-page px-6 py-10 text-ink">
      <div
        aria-hidden="true"
        className="absolute inset-0 bg-[linear-gradient(var(--border)_1px,transparent_1px),linear-gradient(90deg,var(--border)_1px,transparent_1px)] bg-size-[40px_40px] opacity-60 mask-radial-from-0% mask-radial-to-70%"
      />
      <div
        aria-hidden="true"
        className="absolute inset-x-0 top-0 h-px animate-[sweep_4s_linear_infinite] bg-brand/40"
      />
      <div className="relative flex flex-col items-center text-center uppercase">
        <span
          aria-hidden="true"
          className="relative grid size-24 place-items-center border border-line bg-surface shadow-[0_0_48px_color-mix(in_srgb,var(--primary)_25%,transparent)]"
        >
          <span className="absolute -top-px -left-px size-4 border-brand border-t-2 border-l-2" />
          <span className="absolute -right-px -bottom-px size-4 border-brand border-r-2 border-b-2" />
          <SearchX className="size-10 animate-pulse text-brand" />
        </span>
        <p className="mt-8 flex items-center gap-2 font-semibold text-brand text-xs tracking-wider">
          <Terminal aria-hidden="true" className="size-3.5" />
          System.Exception.NullData
        </p>
        <h1 className="mt-3 font-extrabold text-4xl italic tracking-tight">
          Entry <span className="text-muted">Missing</span>
        </h1>
        <p className="mt-3 max-w-[280px] text-muted text-xs leading-relaxed">
          The requested module is not initialized or the data stream has been disconnected.
        </p>
        <div className="mt-7 flex gap-3">
          <Button
            className="group uppercase"
            icon={<RefreshCw className="size-4 transition-transform duration-500 group-hover:rotate-180" />}
            onClick={reloadUnasked}
          >
            Re-Sync
          </Button>
          <Button
            variant="primary"
            className="uppercase"
            icon={<LayoutDashboard className="size-4" />}
            onClick={reloadUnasked}
          >
            Dashboard
          </Button>
        </div>
        <dl className="mt-8 grid grid-cols-[auto_auto] gap-x-4 gap-y-1 rounded-lg border border-line bg-surface px-4 py-3 text-left text-xs">
          <dt className="text-muted">Status:</dt>
          <dd className="font-semibold text-sell">Disconnected</dd>
          <dt className="text-muted">Layer:</dt>
          <dd className="font-semibold">UI_DASHBOARD_V4</dd>
        </dl>
      </div>
    </div>
  );
}
