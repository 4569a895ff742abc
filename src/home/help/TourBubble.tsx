/*
 * Shows one guide step by step over the page, with a dimmed backdrop, a cut-out around the step's
 * control and a bubble with the text. The step comes from the index state. Its control is measured
 * as a box, and that box gives the cut-out, the bubble's place and its pointer. Buttons and keys
 * share the same close, next and back functions. Closing has two stages: the open state turns
 * false first, and the caller's onClose runs once the dialog reports that its closing has
 * completed.
 */
import { Dialog } from "@base-ui/react/dialog";
import { X } from "lucide-react";
import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from "react";
import { BAND, type Layer, layerStyle, topLayer } from "@/core/overlay/layers";
import { surfaceClass } from "@/core/overlay/OverlayFrame";
import { NO_FINAL_FOCUS, PanelFocus } from "@/core/overlay/PanelFocus";
import { useOverlay } from "@/core/overlay/useOverlay";
import { useWindowSize } from "@/core/ui/breakpoints";
import { Button } from "@/core/ui/controls/Button";
import { IconButton } from "@/core/ui/controls/IconButton";
import { cx } from "@/core/ui/cx";
import { bodyOf, stepsOf } from "./catalogue/catalogue";
import type { GuideId, Layout } from "./guides";
import { type Box, bubbleWidth, type Placement, placeBubble, spotlightAround } from "./placement";
import { TOUR_ROOT } from "./targets";
import { useTargetBox } from "./useTargetBox";

/**
 * Shared by the spotlight and the bubble, so both glide for the same time and stay together
 * between steps. With reduced motion they jump instead.
 */
const POSITION_TRANSITION = "motion-safe:transition-[top,left,width,height] motion-safe:duration-250";

interface TourBubbleProps {
  id: GuideId;
  layout: Layout;
  onClose: () => void;
}

/** Runs one guide: a spotlight on the step's control and a bubble beside it. The page takes no input meanwhile. */
export default function TourBubble({ id, layout, onClose }: TourBubbleProps) {
  const steps = stepsOf(id, layout);
  // The chosen number is kept even when it is out of range. With chosen 4 and only four steps
  // left, 4 < 4 fails and index is 0; if the longer layout returns before a button or key changes
  // it, the fifth step shows again.
  const [chosen, setIndex] = useState(0);
  // A change of layout can shorten the guide.
  const index = chosen < steps.length ? chosen : 0;
  // Undefined when the filter leaves no steps, hence the optional reads in the markup.
  const step = steps[index];
  const isLast = index === steps.length - 1;

  const [isOpen, setOpen] = useState(true);
  // Only starts the fade. Calling onClose here would let the parent unmount the bubble before the
  // fade ends.
  const close = () => setOpen(false);
  // Counts from index, not from chosen, so that after a fallback to the first step Next leads to
  // the second.
  const next = () => (isLast ? close() : setIndex(index + 1));
  // Stops at 0, because ArrowLeft also works on the first step, where there is no Back button.
  const back = () => setIndex(Math.max(index - 1, 0));
  const { layer, root } = useOverlay({
    open: isOpen,
    onClose: close,
    sticky: "pointer",
    priority: BAND.guide,
  });
  useTourKeys(layer, { Escape: close, Enter: next, ArrowRight: next, ArrowLeft: back });

  const mainButton = useRef<HTMLButtonElement>(null);
  // While isLocked is true the viewport is invisible but stays mounted, so the current step is
  // kept.
  const { box, isLocked } = useTargetBox(step);
  const { spotlight, bubbleRef, pointer, style } = usePlacement(box);
  const backByButton = () => {
    back();
    // The button disappears on the first step, and would take the focus with it.
    mainButton.current?.focus();
  };

  return (
    <Dialog.Root {...root} onOpenChangeComplete={(open) => open || onClose()}>
      <Dialog.Portal>
        {/* Blocks the pointer while it fades out, so a double click on "Done" cannot reach the page. */}
        <Dialog.Viewport
          id={TOUR_ROOT}
          style={layerStyle(layer)}
          className={cx(
            "pointer-events-auto! fixed inset-0 touch-none overflow-hidden transition-opacity duration-200 data-ending-style:opacity-0 data-starting-style:opacity-0",
            isLocked && "invisible",
          )}
        >
          <Spotlight box={spotlight} />
          <Dialog.Popup
            {...NO_FINAL_FOCUS}
            ref={bubbleRef}
            initialFocus={mainButton}
            style={style}
            className={cx(surfaceClass, POSITION_TRANSITION, "absolute rounded-2xl border px-4 pt-3.5 pb-3")}
          >
            {pointer && <Pointer {...pointer} />}
            <div aria-live="polite">
              <Dialog.Title className="pr-8 font-semibold text-base">{step?.title}</Dialog.Title>
              <Dialog.Description className="mt-1.5 text-muted text-sm">
                {step && bodyOf(step, layout)}
              </Dialog.Description>
            </div>
            <footer className="mt-3.5 flex items-center gap-2">
              <span className="flex-1 text-muted text-xs tabular-nums">{`${index + 1} of ${steps.length}`}</span>
              {index > 0 && <Button onClick={backByButton}>Back</Button>}
              <Button ref={mainButton} variant="primary" className="min-w-20" onClick={next}>
                {isLast ? "Done" : "Next"}
              </Button>
            </footer>
            <IconButton
              label="Close guide"
              className="absolute top-1.5 right-1.5 lg:top-2.5 lg:right-2.5"
              onClick={close}
            >
              <X />
            </IconButton>
            <PanelFocus open={isOpen} first={mainButton} />
          </Dialog.Popup>
        </Dialog.Viewport>
      </Dialog.Portal>
    </Dialog.Root>
  );
}

/** Takes these keys in the capture phase, so that Enter cannot submit the order or form underneath. */
function useTourKeys(layer: Layer, actions: Record<string, () => void>): void {
  // An effect event reads the actions and layer of the latest render, so the listener can be added
  // once and still act on the current step.
  const onKey = useEffectEvent((event: KeyboardEvent) => {
    const action = actions[event.key];
    // Leaves the key alone if it has no action here, such as Tab, or if a layer of higher priority
    // is on top. A layer of equal priority does not take the keys away.
    if (!action || (topLayer()?.priority ?? 0) > layer.priority) return;
    event.preventDefault();
    event.stopImmediatePropagation();
    // A held key is still swallowed but acts once, so holding Enter cannot race through the steps
    // and close the guide.
    if (!event.repeat) action();
  });
  useEffect(() => {
    const listener = (event: KeyboardEvent) => onKey(event);
    window.addEventListener("keydown", listener, true);
    return () => window.removeEventListener("keydown", listener, true);
  }, []);
}

/**
 * Works out the place in order: window size, bubble width, measured height, then position. Without
 * a target the spotlight stays undefined, and placeBubble has to cope with that.
 */
function usePlacement(target: Box | undefined) {
  const [windowWidth, windowHeight] = useWindowSize();
  // The state setter serves as the ref, so mounting the popup causes another render and the effect
  // below can measure it.
  const [bubble, bubbleRef] = useState<HTMLElement | null>(null);
  // The 180 is an estimate for the first render, before there is an element to measure.
  const [height, setHeight] = useState(180);
  // After every render, since the text and the width both change the height.
  useLayoutEffect(() => {
    // Setting an unchanged height causes no further update, so this ends once the height settles.
    // The returned style has no height, so the measurement does not feed back into itself.
    if (bubble) setHeight(bubble.offsetHeight);
  });
  const width = bubbleWidth(windowWidth);
  const view = { width: windowWidth, height: windowHeight };
  const spotlight = target && spotlightAround(target, view);
  const { top, left, pointer } = placeBubble(spotlight, { width, height }, view);
  return { spotlight, bubbleRef, pointer, style: { top, left, width } };
}

/** Dims everything outside the box, or the whole window without one. */
const Spotlight = ({ box }: { box: Box | undefined }) =>
  box ? (
    <div
      // Its own element, or it would glide in from the corner of the full-window one.
      key="spotlight"
      data-spotlight
      style={box}
      className={cx(
        POSITION_TRANSITION,
        "absolute rounded-[12px] shadow-[0_0_0_200vmax_rgb(0_0_0/0.62)] ring-3 ring-brand",
      )}
    />
  ) : (
    <div className="absolute inset-0 bg-black/62" />
  );

/**
 * A square of 14 pixels turned by 45 degrees. The offset of -7 is half its side, so half of it
 * sticks out of the bubble, and only the two sides that face outwards have a border.
 */
const Pointer = ({ edge, left }: NonNullable<Placement["pointer"]>) => (
  <span
    aria-hidden="true"
    style={{ left, [edge]: -7 }}
    className={cx(
      "absolute size-[14px] rotate-45 border-line bg-card",
      edge === "top" ? "border-t border-l" : "border-r border-b",
    )}
  />
);
