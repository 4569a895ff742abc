import { AtSign, CircleAlert, KeyRound, type LucideIcon, Mail, Phone, UserRound } from "lucide-react";
import type { ReactNode } from "react";
import { cx } from "@/core/ui/cx";
import { PasswordField } from "@/core/ui/PasswordField";
import { TextField, type TextFieldProps } from "@/core/ui/TextField";
import type { StepField } from "./skin";

type FieldKind = Partial<TextFieldProps> & { icon: LucideIcon };

const PASSWORD: FieldKind = { icon: KeyRound, autoComplete: "new-password" };

/** What password managers and phone keyboards need to know of a field. */
const KINDS: Record<string, FieldKind> = {
  fullName: { icon: UserRound, autoComplete: "name", autoCapitalize: "words" },
  username: { icon: AtSign, autoComplete: "username", autoCapitalize: "off", spellCheck: false },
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
  isConsole: boolean | undefined;
}

export function StepFieldView<K extends string>(props: StepFieldProps<K>) {
  const { field, value, onChange, message, isConsole } = props;
  const { name, label, placeholder, digitsOnly, maxLength, isOptional, isHalf } = field;
  const { icon: Icon, ...kind } = KINDS[name] ?? { icon: UserRound };
  const Control = kind === PASSWORD || name.endsWith("assword") ? PasswordField : TextField;
  return (
    <Control
      {...kind}
      name={name}
      label={isConsole ? <ConsoleLabel isWrong={Boolean(message)}>{label}</ConsoleLabel> : label}
      required={!isOptional}
      placeholder={placeholder}
      maxLength={maxLength}
      prefix={<Icon aria-hidden className="size-4" />}
      error={message && <Message>{message}</Message>}
      value={value}
      onChange={(typed) => onChange(digitsOnly ? typed.replace(/\D/g, "") : typed)}
      className={cx(
        "group [&_label]:uppercase focus-within:[&_label]:text-brand focus-within:[&_svg]:text-brand",
        !isHalf && "sm:col-span-2",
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

function ConsoleLabel({ isWrong, children }: { isWrong: boolean; children: ReactNode }) {
  return (
    <>
      <span aria-hidden className="mr-1 text-brand">
        ❯
      </span>
      {children}
      <span
        aria-hidden
        className={cx("float-right hidden font-mono group-focus-within:inline", isWrong && "text-sell")}
      >
        {isWrong ? "[ERROR_INVALID]" : "[INPUT_ACTIVE]"}
      </span>
    </>
  );
}
