import { Eye, EyeOff } from "lucide-react";
import { useState } from "react";
import { IconButton } from "../controls/IconButton";
import { TextField, type TextFieldProps } from "./TextField";

interface PasswordFieldProps extends Omit<TextFieldProps, "type" | "suffix"> {
  /** The eye's accessible name, where it has one of its own. */
  eyeLabel?: string;
}

/** Hidden as typed; the eye shows it. */
export function PasswordField({ eyeLabel, ...props }: PasswordFieldProps) {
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
