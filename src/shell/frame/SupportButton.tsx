import { MessageCircle, X } from "lucide-react";
import { type ReactNode, useState } from "react";
import { useLocation } from "react-router";
import { useBackHandler } from "@/core/overlay/back-button";
import { BAND } from "@/core/overlay/layers";
import { useSignal } from "@/core/signals";
import { useBrandStyle } from "@/core/ui/brand-style";
import { useIsPhoneLayout } from "@/core/ui/breakpoints";

// In desktop view a phone scales the page, so its safe area must be scaled too.
const LIFT = "calc(1.25rem + env(safe-area-inset-bottom, 0px) * var(--dv-k, 0))";

/** The floating support chat on wide windows; `panel` renders its content. */
export function SupportButton({ panel }: { panel: (close: () => void) => ReactNode }) {
  const { accent, onAccent, line } = useBrandStyle();
  const { pathname } = useLocation();
  const isPhone = useIsPhoneLayout();
  const [isHidden, setHidden] = useState(false);
  const [isOpen, setOpen] = useState(false);
  useSignal("hide_support_chatbot", () => setHidden(true));
  useSignal("show_support_chatbot", () => setHidden(false));
  const isShown = !isPhone && !isHidden && !pathname.toLowerCase().startsWith("/support");
  const close = () => setOpen(false);
  useBackHandler(isShown && isOpen, close, BAND.sheet);
  if (!isShown) return null;
  return (
    <div className="fixed right-5 z-900 flex flex-col items-end gap-3" style={{ bottom: LIFT }}>
      {isOpen && (
        <section
          aria-label="Support"
          className="h-[600px] max-h-[calc(100dvh-110px)] w-[380px] overflow-y-auto rounded-2xl border bg-surface shadow-2xl"
          style={{ borderColor: line }}
        >
          {panel(close)}
        </section>
      )}
      <button
        type="button"
        aria-label={isOpen ? "Close support" : "Open support"}
        aria-expanded={isOpen}
        onClick={() => setOpen(!isOpen)}
        className="flex h-11 items-center gap-2 rounded-full px-5 text-sm font-semibold shadow-lg transition hover:brightness-110"
        style={{ background: accent, color: onAccent }}
      >
        {isOpen ? <X className="size-4" /> : <MessageCircle className="size-4" />}
        {isOpen ? "Close" : "Support"}
      </button>
    </div>
  );
}
