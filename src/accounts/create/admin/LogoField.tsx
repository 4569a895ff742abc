/*
 * Lets the user pick a logo file and turns it into a set of icons. A picked file goes through
 * `processBrandLogo`, and the result goes to the parent, which holds the logo. While `logo` is
 * undefined the picker is shown, otherwise the preview with a remove button.
 */
import { ImageUp, Trash2 } from "lucide-react";
import { type ReactNode, useState } from "react";
import { failureText } from "@/core/read";
import { toast } from "@/core/toast";
import { IconButton } from "@/core/ui/controls/IconButton";
import { Field } from "@/core/ui/fields/Field";
import { PictureInput } from "@/core/ui/fields/PictureField";
import { Spinner } from "@/core/ui/states/Spinner";
import { type BrandLogoSet, LOGO_SIZE, processBrandLogo } from "../logo/process-brand-logo";

/**
 * `logo` alone decides between picker and preview. `appName` only appears in the preview's
 * caption.
 */
interface LogoFieldProps {
  label: ReactNode;
  appName: string;
  logo: BrandLogoSet | undefined;
  onChange: (logo: BrandLogoSet | undefined) => void;
}

export function LogoField({ label, appName, logo, onChange }: LogoFieldProps) {
  // Covers two phases, since `PictureInput` sets it through `onReading` and `pick` sets it while
  // the icons are made. It disables the input and shows the spinner.
  const [isProcessing, setProcessing] = useState(false);
  const pick = async (file: File) => {
    setProcessing(true);
    // The failure handler is the second argument of `then`, so it handles a failed conversion but
    // not an error thrown by `onChange`. A failed conversion ends in a toast and leaves the logo
    // unset.
    await processBrandLogo(file).then(onChange, (failure) =>
      toast.error(failureText(failure) || "Could not read this logo"),
    );
    // Reached after a failed conversion too, because the handler above has settled the promise.
    // Without it the input would stay disabled.
    setProcessing(false);
  };
  return (
    <Field label={label}>
      {({ id }) =>
        logo ? (
          <Preview logo={logo} appName={appName}>
            <IconButton label="Remove logo" onClick={() => onChange(undefined)}>
              <Trash2 />
            </IconButton>
          </Preview>
        ) : (
          <label
            htmlFor={id}
            className="relative flex min-h-20 cursor-pointer items-center justify-center gap-2 rounded-xl border border-line border-dashed bg-surface p-3 font-medium text-sm transition-colors focus-within:border-brand hover:border-brand has-disabled:cursor-not-allowed has-disabled:opacity-60"
          >
            <PictureInput
              id={id}
              accept="image/png,image/jpeg,image/webp,image/svg+xml"
              size={LOGO_SIZE}
              disabled={isProcessing}
              onReading={setProcessing}
              onPick={pick}
            />
            {isProcessing ? (
              <Spinner />
            ) : (
              <ImageUp aria-hidden="true" className="size-5 shrink-0 text-brand" />
            )}
            {isProcessing ? "Making icons…" : "Pick logo (PNG, 512 x 512 or bigger)"}
          </label>
        )
      }
    </Field>
  );
}

/**
 * Shows the generated icons at three sizes. The chequered background makes transparent parts of
 * the largest one visible.
 */
const Preview = ({
  logo,
  appName,
  children,
}: {
  logo: BrandLogoSet;
  appName: string;
  children: ReactNode;
}) => (
  <div className="min-w-0 rounded-xl bg-well p-3">
    <div className="flex items-center gap-3">
      <img
        src={logo.logo512}
        alt="512 pixel icon"
        className="size-16 rounded-lg bg-[repeating-conic-gradient(#d4d4d8_0_25%,#fff_0_50%)] bg-size-[12px_12px]"
      />
      <img src={logo.logo192} alt="192 pixel icon" className="size-10" />
      <img src={logo.ico} alt="Icon file" className="mr-auto size-5" />
      {children}
    </div>
    <p className="wrap-anywhere mt-2 font-medium text-xs">{appName}.png · 192 · 512 · .ico</p>
    <p className="text-muted text-xs">
      Made from your logo ({logo.width} x {logo.height})
    </p>
  </div>
);
