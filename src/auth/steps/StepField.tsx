/*
 * Turns a skin's description of a field into a labelled input with icon, autofill hints and error
 * message. The field's name selects both the hints and the kind of control, so the names used by
 * the forms matter here. Typed text is filtered before it reaches `onChange`, which means the
 * form's state never holds what the field does not accept.
 */
import { AtSign, CircleAlert, KeyRound, type LucideIcon, Mail, Phone, UserRound } from "lucide-react";
import type { ReactNode } from "react";
import { cx } from "@/core/ui/cx";
import { PasswordField } from "@/core/ui/fields/PasswordField";
import { TextField, type TextFieldProps } from "@/core/ui/fields/TextField";
import type { StepField } from "./skin";

/**
 * Any property of a text field can be preset here; the icon is taken out before the rest is spread
 * on the control.
 */
type FieldKind = Partial<TextFieldProps> & { icon: LucideIcon; eyeLabels?: readonly [string, string] };

const PASSWORD: FieldKind = {
  icon: KeyRound,
  autoComplete: "new-password",
  eyeLabels: ["Toggle password", "Toggle password"],
};

/** What password managers and phone keyboards need to know of a field. */
const KINDS: Record<string, FieldKind> = {
  fullName: { icon: UserRound, autoComplete: "name", autoCapitalize: "words" },
  username: {
    icon: AtSign,
    autoComplete: "username",
    autoCapitalize: "off",
    autoCorrect: "off",
    spellCheck: false,
  },
  email: { icon: Mail, type: "email", autoComplete: "email" },
  phone: { icon: Phone, type: "tel", autoComplete: "tel-national" },
  password: PASSWORD,
  newPassword: PASSWORD,
  confirmPassword: PASSWORD,
};

interface StepFieldProps<K extends string> {
  field: StepField<K>;
  value: string;
  onChange: (value: string) => void;
  message: string | undefined;
  /** Decorates the label's text. */
  decorate?: (label: string, isWrong: boolean) => ReactNode;
}

export function StepFieldView<K extends string>(props: StepFieldProps<K>) {
  const { field, value, onChange, message, decorate } = props;
  // With `digitsOnly` and a `maxLength` of 10, a pasted "+91 98765 43210" first loses "+91" and
  // then its blanks, giving "9876543210". Without a `maxLength` the slice keeps the whole text.
  const { name, label, placeholder, digitsOnly, maxLength, isOptional, isHalf } = field;
  // A name that is not listed gets the password's icon and hints.
  const { icon: Icon, ...kind } = KINDS[name] ?? PASSWORD;
  // Matches in any case, so `newPassword` and `confirmPassword` get the password control too.
  const Control = /password/i.test(name) ? PasswordField : TextField;
  // The checks give an empty string for a field that is right, so it counts the same as no
  // message.
  const isWrong = Boolean(message);
  return (
    <Control
      {...kind}
      name={name}
      label={decorate?.(label, isWrong) ?? label}
      required={!isOptional}
      placeholder={placeholder}
      prefix={<Icon aria-hidden className="size-4" />}
      error={message && <Message>{message}</Message>}
      value={value}
      // Truncate after filtering the digits, so that a pasted number may contain blanks and India's prefix.
      onChange={(typed) =>
        onChange((digitsOnly ? typed.replace(/^\D*\+91|\D/g, "") : typed).slice(0, maxLength))
      }
      className={cx(
        "group [&_input]:text-ellipsis [&_input]:placeholder:text-sm [&_label]:uppercase",
        isWrong ? "[&_label]:text-sell" : "focus-within:[&_label]:text-brand focus-within:[&_svg]:text-brand",
        !isHalf && "lg:col-span-2",
      )}
    />
  );
}

export function Message({ children }: { children: string }) {
  return (
    <span className="flex items-center gap-1.5">
      <CircleAlert aria-hidden className="size-3.5 shrink-0" />
      {children}
    </span>
  );
}

/** A console-style label; `tagged` adds a focus marker at its end. */
export const consoleLabel = (tagged: boolean | undefined) => (label: string, isWrong: boolean) => (
  <>
    <span aria-hidden>❯ </span>
    {label}
    {tagged && (
      <span aria-hidden className="float-right hidden font-mono min-[375px]:group-focus-within:inline">
        {isWrong ? "[ERROR_INVALID]" : "[INPUT_ACTIVE]"}
      </span>
    )}
  </>
);
