/*
 * Shows the support button and, while `isOpen` is set, the panel above it. `isShown` governs
 * everything else: the rendering, the back handler and the early loading of the panel's script.
 * Hiding does not touch `isOpen`, so a panel that was open when the button was hidden is open
 * again when it returns.
 */
import { MessageCircle, X } from "lucide-react";
import { useEffect, useState } from "react";
import { useLocation } from "react-router";
import { whenLoadsSettle } from "@/core/api/cache";
import { LazyBoundary, lazyView } from "@/core/lazy";
import { useBackHandler } from "@/core/overlay/back-button";
import { BAND } from "@/core/overlay/layers";
import { PanelFocus } from "@/core/overlay/PanelFocus";
import { isDemoAccount } from "@/core/session/session";
import { useSignal } from "@/core/signals";
import { useBrandStyle } from "@/core/ui/brand-style";
import { useIsPhoneLayout } from "@/core/ui/breakpoints";
import { Loading } from "@/core/ui/states/Loading";

const Support = lazyView(() => import("./Support"));
/** Its script waits for the screen's data at most this long. */
const LONGEST_WAIT = 10_000;

/** The button in the bottom right corner of wide windows, and the support panel that it opens. */
export default function SupportButton() {
  const { accent, onAccent, line, page } = useBrandStyle();
  const { pathname } = useLocation();
  const isPhone = useIsPhoneLayout();
  const [isHidden, setHidden] = useState(false);
  const [isOpen, setOpen] = useState(false);
  useSignal("hide_support_chatbot", () => setHidden(true));
  useSignal("show_support_chatbot", () => setHidden(false));
  // The path is lowercased first, so "/Support" and "/supportInbox" both count as support screens,
  // where a second way into support would be redundant.
  const isShown = !isPhone && !isHidden && !isDemoAccount() && !pathname.toLowerCase().startsWith("/support");
  const close = () => setOpen(false);
  // Takes the back action only while the panel is really on screen. An open panel on a hidden
  // button must not swallow it.
  useBackHandler(isShown && isOpen, close, BAND.sheet);
  // Whatever `whenLoadsSettle` returns becomes the effect's cleanup, which runs when the button
  // stops being shown or unmounts.
  useEffect(() => (isShown ? whenLoadsSettle(Support.preload, LONGEST_WAIT) : undefined), [isShown]);
  // Hooks have to stay above this return, because React needs the same hooks in the same order on
  // each render.
  if (!isShown) return null;
  return (
    <div className="relative flex shrink-0 items-center border-line border-t bg-surface px-2">
      <button
        type="button"
        aria-label={isOpen ? "Close support" : "Open support"}
        aria-expanded={isOpen}
        onClick={() => setOpen(!isOpen)}
        className="flex h-6.5 w-24 items-center justify-center gap-1.5 rounded-full text-xs font-semibold transition hover:brightness-110"
        style={{ background: accent, color: onAccent }}
      >
        {isOpen ? <X className="size-3.5" /> : <MessageCircle className="size-3.5" />}
        {isOpen ? "Close" : "Support"}
      </button>
      {isOpen && (
        <section
          aria-label="Support"
          // In a phone's desktop view, the "Mobile view" button would cover "Send".
          className="absolute right-3 bottom-full z-900 mb-2 h-[600px] max-h-[calc(100dvh-110px)] w-[380px] overflow-hidden rounded-2xl border shadow-2xl in-[.desktop-view]:right-50"
          style={{ borderColor: line, background: page }}
        >
          <LazyBoundary fallback={<Loading label="Loading support" />}>
            <Support onClose={close} />
          </LazyBoundary>
          <PanelFocus open first={false} />
        </section>
      )}
    </div>
  );
}
