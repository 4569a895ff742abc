/*
 * Renders one picture in a full-page dialog for as long as the caller passes a `src`. It can't
 * close itself: clicks and the dialog both report through `onClose`, and the caller then has to
 * clear `src`.
 */
import { useState } from "react";
import { Dialog } from "./Dialog";
import { BAND } from "./layers";
import { CloseButton } from "./OverlayFrame";

interface PictureViewerProps {
  /** The viewer is open while there is one. */
  src: string | undefined;
  alt: string;
  onClose: () => void;
}

/** Shows one picture as large as the window allows. A click anywhere closes it. */
export function PictureViewer({ src, alt, onClose }: PictureViewerProps) {
  // Keeps the address that failed, not a flag: after `a.png` fails, a change to `b.png` is tried
  // at once without a reset. The hook must stay above the early return, as hooks run in the same
  // order on every render.
  const [brokenSrc, setBrokenSrc] = useState<string>();
  if (!src) return null;
  return (
    <Dialog open bare fullPage label={alt} priority={BAND.stacked} onClose={onClose} className="bg-black/90!">
      <div className="relative min-h-0 flex-1 [&_svg]:text-white">
        <button
          type="button"
          tabIndex={-1}
          onClick={onClose}
          className="flex size-full cursor-zoom-out items-center justify-center"
        >
          {src === brokenSrc ? (
            <span className="text-sm text-white">The picture could not be loaded.</span>
          ) : (
            <img
              src={src}
              alt={alt}
              referrerPolicy="no-referrer"
              onError={() => setBrokenSrc(src)}
              className="max-h-[90%] max-w-[90%] rounded-lg object-contain"
            />
          )}
        </button>
        <CloseButton />
      </div>
    </Dialog>
  );
}
