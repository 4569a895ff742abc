/*
 * Draws a row of stops, one button for each entry of FONT_SIZES, above a sample line of text. The
 * index of the current size decides which stop is enlarged, which ones before it are filled and
 * how far Track is coloured. A click only calls the provider's setFontSize; no size is kept here,
 * so the row moves when the provider's value does.
 */
import { FONT_SIZES } from "@/core/theme/document";
import { useTheme } from "@/core/theme/ThemeProvider";
import { cx } from "@/core/ui/cx";

export function TextSizes() {
  const theme = useTheme();
  // "normal" stands in while there is no theme or size. The value has to occur in FONT_SIZES, as
  // findIndex gives -1 otherwise. With four sizes, the second has index 1 and fills 1/3 of the
  // track.
  const current = FONT_SIZES.findIndex(({ value }) => value === (theme?.fontSize ?? "normal"));
  return (
    <>
      <div className="flex items-start gap-3">
        <span aria-hidden="true" className="mt-2.5 text-dense leading-none">
          A
        </span>
        <div className="relative flex flex-1 justify-between">
          <Track filled={current / (FONT_SIZES.length - 1)} />
          {FONT_SIZES.map(({ value, label }, index) => (
            <button
              key={value}
              type="button"
              aria-pressed={index === current}
              onClick={() => theme?.setFontSize(value)}
              className={cx(
                "relative grid w-14 justify-items-center gap-1 pb-1 text-xs",
                index === current ? "font-semibold" : "text-muted",
              )}
            >
              <span className="grid h-8 place-items-center">
                <span
                  className={cx(
                    "rounded-full border-2",
                    index === current ? "size-5 border-brand bg-brand shadow" : "size-3",
                    index < current ? "border-brand bg-brand" : index > current && "border-off bg-card",
                  )}
                />
              </span>
              {label}
            </button>
          ))}
        </div>
        <span aria-hidden="true" className="mt-1 text-2xl leading-none">
          A
        </span>
      </div>
      <p className="mt-4 flex items-center justify-between rounded-lg bg-well px-3 py-2.5 text-base">
        <span className="font-semibold">GOLD 05-DEC</span>
        <span className="font-semibold text-buy tabular-nums">76,885.00</span>
      </p>
    </>
  );
}

/** From the middle of the first stop to the middle of the last. */
function Track({ filled }: { filled: number }) {
  // The inset of 7 is half the w-14 of a stop, which puts both ends at the stops' centres; change
  // the two together. Scaling from the left lets the fill animate as a transform.
  return (
    <span aria-hidden="true" className="absolute inset-x-7 top-[15px] h-0.5 bg-off">
      <span
        className="block h-full origin-left bg-brand transition-transform"
        style={{ transform: `scaleX(${filled})` }}
      />
    </span>
  );
}
