/*
 * Shows a branded picture over the page, fades it out and then removes it, all on fixed timers
 * that do not wait for the application to load. The brand is chosen once on mounting, and a brand
 * without a splash shows nothing. A module variable remembers that the splash has run, so a later
 * mount stays empty. Phase changes flow from the timers into the drawing component, which handles
 * colours, logo and name.
 */
import { type CSSProperties, useEffect, useState } from "react";
import { getBrandConfig } from "@/core/brand/brand";
import { BRAND_NAMES, type BrandFamily, isGoldBrand } from "@/core/brand/families";
import { useIsDark } from "@/core/theme/ThemeProvider";
import { cx } from "@/core/ui/cx";
import { SPLASH_COLOURS, splashBrand } from "./splash-brand";
import "./splash.css";

/**
 * The fade starts at 1900 ms and its CSS transition lasts 400 ms, so removal at 2300 ms comes just
 * as it ends. Change these together with the `duration-400` class.
 */
const FADES_AT = 1900;
const GONE_AT = 2300;

/** The splash is shown once per page load. */
let hasStarted = false;

/** Covers the application while it starts. */
export function BrandSplash() {
  // The initializer runs once per mount, so setting `hasStarted` later does not take the brand
  // away from a splash that is still showing.
  const [brand] = useState(() => (hasStarted ? undefined : splashBrand(getBrandConfig())));
  const [phase, setPhase] = useState<"show" | "out" | "done">("show");
  useEffect(() => {
    if (!brand) return;
    // Set in the effect, not while rendering, so a render that React discards does not use up the
    // splash.
    hasStarted = true;
    // `setTimeout` hands its third argument to `setPhase`.
    const timers = [setTimeout(setPhase, FADES_AT, "out"), setTimeout(setPhase, GONE_AT, "done")];
    return () => timers.forEach(clearTimeout);
  }, [brand]);
  if (!brand || phase === "done") return null;
  return <Splash brand={brand} isLeaving={phase === "out"} />;
}

function Splash({ brand, isLeaving }: { brand: BrandFamily; isLeaving: boolean }) {
  const isDark = useIsDark();
  const isGold = isGoldBrand(brand);
  // The track appends "26" to this colour as its alpha, about 15%: "#1E4FD8" becomes "#1E4FD826".
  // That needs six-digit hex colours.
  const colour = SPLASH_COLOURS[brand];
  return (
    <div
      aria-hidden="true"
      className={cx(
        "fixed inset-0 z-[2147483000] flex flex-col items-center justify-center gap-7 transition-opacity duration-400",
        isDark ? (isGold ? "bg-black" : "bg-[#0B0E14]") : "bg-white",
        isLeaving && "pointer-events-none opacity-0",
      )}
    >
      <Logo brand={brand} isTile={isGold} />
      {!isGold && <Name brand={brand} className={isDark ? "text-white" : "text-[#0F172A]"} />}
      <span className="h-[3px] w-[120px] overflow-hidden rounded-full" style={{ background: `${colour}26` }}>
        <span className="splash-bar block h-full origin-left rounded-full" style={{ background: colour }} />
      </span>
    </div>
  );
}

/** The gold brands' logos get a dark tile. */
function Logo({ brand, isTile }: { brand: BrandFamily; isTile: boolean }) {
  const picture = `./brands/${brand.toLowerCase()}.svg`;
  // The mask cuts the shine to the shape of the logo. A tile needs none, because its rounded
  // corners already clip the shine.
  const mask = isTile ? undefined : `url(${picture}) center / contain no-repeat`;
  return (
    <span
      className={cx(
        "splash-logo relative block size-[min(46vw,220px)]",
        isTile && "overflow-hidden rounded-[22%] bg-[#14110a] p-[9%]",
      )}
    >
      <img src={picture} alt="" className="size-full" />
      <span className="absolute inset-0 overflow-hidden" style={{ mask }}>
        <span className="splash-shine block size-full" />
      </span>
    </span>
  );
}

function Name({ brand, className }: { brand: BrandFamily; className: string }) {
  // The letters of the first part inherit the text colour and the rest take the brand's. With a
  // first part of three letters, indexes 0 to 2 inherit and index 3 is the first coloured one.
  const { name, parts } = BRAND_NAMES[brand];
  return (
    <span className={cx("flex font-extrabold text-4xl tracking-tight", className)}>
      {[...name].map((letter, index) => (
        <span
          key={index}
          className="splash-letter"
          style={
            {
              "--letter": index,
              color: index < parts[0].length ? undefined : SPLASH_COLOURS[brand],
            } as CSSProperties
          }
        >
          {letter}
        </span>
      ))}
    </span>
  );
}
