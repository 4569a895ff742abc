import { Eye, EyeOff } from "lucide-react";
import { useState } from "react";
import { IconButton } from "../controls/IconButton";
import { TextField, type TextFieldProps } from "./TextField";

interface PasswordFieldProps extends Omit<TextFieldProps, "type" | "suffix"> {
  /** A custom accessible name for the show/hide button. */
  eyeLabel?: string;
  /** -1 makes the tab key skip that button. */
  eyeTabIndex?: number;
}

/** A password input with a show/hide button. */
export function PasswordField({ eyeLabel, eyeTabIndex, ...props }: PasswordFieldProps) {
  const [isShown, setShown] = useState(false);
  return (
    <TextField
      autoComplete="current-password"
      autoCapitalize="off"
      autoCorrect="off"
      spellCheck={false}
      {...props}
      type={isShown ? "text" : "password"}
      suffix={
        <IconButton
          label={eyeLabel ?? (isShown ? "Hide password" : "Show password")}
          tabIndex={eyeTabIndex}
          className="-mr-2.5"
          disabled={props.disabled}
          onClick={() => setShown(!isShown)}
        >
          {isShown ? <EyeOff /> : <Eye />}
        </IconButton>
      }
    />
  );
}
