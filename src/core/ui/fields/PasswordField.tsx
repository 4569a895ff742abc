import { Eye, EyeOff } from "lucide-react";
import { useState } from "react";
import { IconButton } from "../controls/IconButton";
import { TextField, type TextFieldProps } from "./TextField";

interface PasswordFieldProps extends Omit<TextFieldProps, "type" | "suffix"> {
  /** The accessible names of the show/hide button. */
  eyeLabels?: readonly [show: string, hide: string];
}

/**
 * A password input with a show/hide button. Password managers leave it alone, or they would save any password as that of
 * the login. Only the login's own fields say `current-password` or `new-password`.
 */
export function PasswordField({
  eyeLabels = ["Show password", "Hide password"],
  ...props
}: PasswordFieldProps) {
  const [isShown, setShown] = useState(false);
  return (
    <TextField
      autoComplete="one-time-code"
      autoCapitalize="off"
      autoCorrect="off"
      spellCheck={false}
      {...props}
      data-password
      type={isShown ? "text" : "password"}
      suffix={
        <IconButton
          label={eyeLabels[isShown ? 1 : 0]}
          // Tab leads to the next field.
          tabIndex={-1}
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
