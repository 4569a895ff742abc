/*
 * Shows one app with its icon, colour, build state, download links and config entry. It works from
 * an `AppBrand` that `readAppBrands` has already checked, so it can put the colour and addresses
 * straight into the markup. The only state is whether the details are open and whether the entry
 * was just copied.
 */
import { Check, ChevronDown, Copy, Download, Globe } from "lucide-react";
import { useState } from "react";
import { Button, buttonClass } from "@/core/ui/controls/Button";
import { useCopy } from "@/core/ui/controls/CopyButton";
import { cx } from "@/core/ui/cx";
import { Badge } from "@/core/ui/display/Badge";
import { Card } from "@/core/ui/display/Card";
import type { AppBrand } from "./app-brand";

/**
 * An icon that fails to load is made invisible rather than removed, so its square keeps the layout
 * steady. The colour dot and the build badge are left out when their values are undefined.
 * Download links are keyed by label, which works because the labels come from a fixed list without
 * repeats.
 */
export function AppCard({ app }: { app: AppBrand }) {
  // Belongs to this card alone, so several cards can be open at once.
  const [isOpen, setOpen] = useState(false);
  // Copies the same text that the details show, so the entry can be taken without opening them.
  const [copy, isCopied] = useCopy(app.configEntry);
  return (
    <Card aria-label={app.name}>
      <div className="flex flex-wrap items-center gap-3">
        <span className="size-12 shrink-0 overflow-hidden rounded-xl bg-well">
          <img
            src={app.icon}
            alt=""
            className="size-full"
            onError={(event) => event.currentTarget.classList.add("invisible")}
          />
        </span>
        <div className="min-w-0 flex-[1_1_11rem]">
          <div className="flex items-center gap-2">
            <h2 className="truncate font-semibold text-base">{app.name}</h2>
            {app.color && (
              <span
                title={app.color}
                className="size-3.5 shrink-0 rounded-full"
                style={{ background: app.color }}
              />
            )}
            {app.build && <Badge tone="warning">{app.build === "queued" ? "Queued" : "Building"}</Badge>}
          </div>
          <p className="truncate text-muted text-xs">
            <Globe aria-hidden="true" className="mr-1 inline size-3.5 align-text-bottom" />
            {app.domain} · Server {app.server} · v{app.version}
          </p>
        </div>
        <div className="flex flex-wrap gap-2">
          {app.downloads.map(({ label, address }) => (
            <a
              key={label}
              href={address}
              target="_blank"
              rel="noreferrer"
              className={buttonClass({ size: "small" })}
            >
              <Download aria-hidden="true" className="size-4" />
              {label}
            </a>
          ))}
          <Button
            size="small"
            icon={isCopied ? <Check className="size-4 text-buy" /> : <Copy className="size-4" />}
            onClick={copy}
          >
            Copy config.php entry
          </Button>
          <Button size="small" variant="quiet" aria-expanded={isOpen} onClick={() => setOpen(!isOpen)}>
            Details
            <ChevronDown
              aria-hidden="true"
              className={cx("size-4 transition-transform", isOpen && "rotate-180")}
            />
          </Button>
        </div>
      </div>
      {isOpen && <pre className="mt-3 overflow-x-auto rounded-lg bg-well p-3 text-xs">{app.configEntry}</pre>}
    </Card>
  );
}
