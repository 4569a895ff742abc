import { ImageUp } from "lucide-react";
import { useRef, useState } from "react";
import { toast } from "../../toast";
import { Spinner } from "../states/Spinner";
import { useObjectUrl } from "../useObjectUrl";
import { Field, type FieldTexts } from "./Field";

export interface PictureRules {
  /** `maxBytes` itself is accepted. */
  size?: { maxBytes: number; message: string };
  /** Without it any image is offered and the type is not checked. */
  type?: { allowed: readonly string[]; message: string };
}

const failWith = (message: string) => () => {
  throw new Error(message);
};

/**
 * Copies the bytes, since a phone can change a chosen file or take it back before it is sent. Rejects what the browser
 * cannot show.
 */
async function copyPicture(file: File): Promise<File> {
  const bytes = await file.arrayBuffer().catch(failWith("This file could not be read"));
  const copy = new File([bytes], file.name, { type: file.type });
  const image = new Image();
  image.src = URL.createObjectURL(copy);
  // `decode()` would need the memory of the whole picture, which a cheap phone may not have.
  await new Promise((onload, onerror) => Object.assign(image, { onload, onerror }))
    .catch(failWith("This file is not an image"))
    .finally(() => URL.revokeObjectURL(image.src));
  return copy;
}

interface PictureInputProps extends PictureRules {
  onPick: (file: File) => void;
  /** A picture from a cloud can take seconds to read. */
  onReading?: (isReading: boolean) => void;
  /** What the file chooser offers, where the type itself is not checked. */
  accept?: string;
  id?: string;
  "aria-label"?: string;
  disabled?: boolean;
}

/** A hidden file input: put it inside a `<label>` that looks like a button. A refused file shows an error toast. */
export function PictureInput({
  size,
  type,
  accept = "image/*",
  onPick,
  onReading,
  ...input
}: PictureInputProps) {
  const latest = useRef<File>(undefined);
  const read = async (file: File) => {
    latest.current = file;
    onReading?.(true);
    const picture = await copyPicture(file).catch((failure: Error) => failure);
    if (latest.current !== file) return;
    onReading?.(false);
    if (picture instanceof File) onPick(picture);
    else toast.error(picture.message, { detail: "Please choose another one, such as a PNG or JPG." });
  };
  const pick = (file: File) => {
    if (type && !type.allowed.includes(file.type.toLowerCase())) toast.error(type.message);
    else if (size && file.size > size.maxBytes) toast.error(size.message);
    else void read(file);
  };
  return (
    <input
      {...input}
      type="file"
      accept={type?.allowed.join(",") ?? accept}
      className="sr-only"
      onChange={({ currentTarget }) => {
        const file = currentTarget.files?.[0];
        // Without the reset, picking the same file again fires no event.
        currentTarget.value = "";
        if (file) pick(file);
      }}
    />
  );
}

interface PictureFieldProps extends FieldTexts, PictureRules {
  value: File | undefined;
  onChange: (file: File) => void;
  onReading?: PictureInputProps["onReading"];
  /** The two lines shown until a picture is chosen. */
  prompt: string;
  promptDetail?: string;
}

/** An upload area that previews the chosen picture. */
export function PictureField({
  value,
  onChange,
  onReading,
  prompt,
  promptDetail,
  size,
  type,
  ...texts
}: PictureFieldProps) {
  const preview = useObjectUrl(value);
  const [isReading, setReading] = useState(false);
  const follow = (isNow: boolean) => {
    setReading(isNow);
    onReading?.(isNow);
  };
  return (
    <Field {...texts}>
      {({ id }) => (
        <label
          htmlFor={id}
          className="relative grid cursor-pointer grid-cols-1 justify-items-center gap-1.5 rounded-xl border border-dashed border-line bg-surface p-4 text-center transition-colors focus-within:border-brand hover:border-brand"
        >
          <PictureInput id={id} size={size} type={type} onPick={onChange} onReading={follow} />
          {isReading && <Spinner className="size-6 text-brand" />}
          {!isReading && preview && (
            <img src={preview} alt="" className="max-h-28 rounded-lg object-contain" />
          )}
          {!isReading && !preview && <ImageUp aria-hidden="true" className="size-6 text-brand" />}
          <span className="max-w-full truncate text-sm font-medium">{value?.name ?? prompt}</span>
          {!value && promptDetail && <span className="text-xs text-muted">{promptDetail}</span>}
        </label>
      )}
    </Field>
  );
}
