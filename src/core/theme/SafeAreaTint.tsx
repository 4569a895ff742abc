/*
 * Colours the strips at the top and bottom edges of an iOS screen after the page beside them.
 * Strips samples on a timer and at every resize: colourAt collects the layers under a point,
 * topmost first, layerOf and readColour turn computed styles into colours, and solidColour picks
 * the first that is nearly opaque. The results go into state for the two strips, and the upper one
 * also decides the status bar's style.
 */
import { useEffect, useRef, useState } from "react";
import { getPlatform } from "../platform/platform";
import { channelsOf } from "./colour";

interface Layer {
  colour: Rgba;
  opacity: number;
}
type Rgba = readonly [red: number, green: number, blue: number, alpha: number];

/** Reads "rgb(…)", "rgba(…)" and six-digit hex, also from within a gradient's description. */
export function readColour(source: string): Rgba | undefined {
  // Without a match red is undefined, so the hex form is tried next; alpha falls back to 1 where
  // the colour names none.
  const [, red, green, blue, alpha = "1"] =
    /rgba?\(\s*([\d.]+)[\s,]+([\d.]+)[\s,]+([\d.]+)(?:[\s,/]+([\d.]+%?))?\s*\)/.exec(source) ?? [];
  if (red !== undefined) {
    const part = Number.parseFloat(alpha) / (alpha.endsWith("%") ? 100 : 1);
    return [Number(red), Number(green), Number(blue), part];
  }
  // The lookahead refuses longer hex strings, so #11223344 is not read as #112233.
  const hex = /#([0-9a-f]{6})(?![0-9a-f])/i.exec(source)?.[1];
  return hex ? [...channelsOf(`#${hex}`), 1] : undefined;
}

/** The colour of the topmost opaque layer. */
export const solidColour = (layers: readonly Layer[]): Rgba | undefined =>
  layers.find(({ colour, opacity }) => colour[3] * opacity >= 0.98)?.colour;

/** Whether text on this colour must be light. */
export const isDarkColour = ([red, green, blue]: Rgba): boolean =>
  0.299 * red + 0.587 * green + 0.114 * blue < 140;

/**
 * Gives at most one layer per element. The background image is read only if the background colour
 * is fully transparent or unreadable.
 */
function layerOf(element: Element): Layer[] {
  const { visibility, display, opacity, backgroundColor, backgroundImage } = getComputedStyle(element);
  if (visibility === "hidden" || display === "none" || Number(opacity) === 0) return [];
  const own = readColour(backgroundColor);
  const colour = own?.[3] ? own : readColour(backgroundImage);
  return colour?.[3] ? [{ colour, opacity: Number(opacity) }] : [];
}

function colourAt(y: number): Rgba {
  const stack = document.elementsFromPoint(window.innerWidth / 2, y);
  const layers = stack.filter((element) => element !== document.documentElement).flatMap(layerOf);
  return (
    solidColour(layers) ?? readColour(getComputedStyle(document.body).backgroundColor) ?? [255, 255, 255, 1]
  );
}

const inRgb = ([red, green, blue]: Rgba): string => `rgb(${[red, green, blue].map(Math.round).join(", ")})`;

/**
 * On iOS, tints the safe areas under the status bar and the home indicator like the adjacent content, and sets the
 * status bar's text to match. Elsewhere it renders nothing.
 */
export const SafeAreaTint = () => getPlatform().system === "ios" && <Strips />;

function Strips() {
  const measure = useRef<HTMLDivElement>(null);
  const [top, setTop] = useState("transparent");
  const [bottom, setBottom] = useState("transparent");

  useEffect(() => {
    const { statusBar } = getPlatform();
    let samples = 0;
    let sent: string | undefined;
    const sample = () => {
      if (!measure.current) return;
      const { paddingTop, paddingBottom } = getComputedStyle(measure.current);
      // The computed padding is the inset in pixels: with 47 at the top, the sampled point lies 2
      // px into the content, at 49.
      const above = colourAt(Number.parseFloat(paddingTop) + 2);
      setTop(inRgb(above));
      setBottom(inRgb(colourAt(window.innerHeight - Number.parseFloat(paddingBottom) - 2)));
      // DARK stands for a dark background, which takes light text.
      const style = isDarkColour(above) ? "DARK" : "LIGHT";
      // Resend it periodically, since other native views reset it.
      if (style !== sent || samples % 4 === 0) statusBar?.setStyle({ style }).catch(() => {});
      sent = style;
      // Every fourth sample resends the style; on the timer alone that is every 1.4 seconds.
      samples += 1;
    };
    sample();
    const timer = setInterval(sample, 350);
    window.addEventListener("resize", sample);
    return () => {
      clearInterval(timer);
      window.removeEventListener("resize", sample);
    };
  }, []);

  // Without pointer events the strips stay out of elementsFromPoint; otherwise they would sample
  // their own tint.
  const strip = "pointer-events-none fixed inset-x-0 z-[2147483647]";
  return (
    <>
      <div
        ref={measure}
        className="invisible fixed pt-[env(safe-area-inset-top)] pb-[env(safe-area-inset-bottom)]"
      />
      <div className={`${strip} top-0 h-[env(safe-area-inset-top)]`} style={{ background: top }} />
      <div className={`${strip} bottom-0 h-[env(safe-area-inset-bottom)]`} style={{ background: bottom }} />
    </>
  );
}
