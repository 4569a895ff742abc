import { useRef, useState } from "react";
import { Refusal } from "@/core/api/request";
import { useAction } from "@/core/api/useAction";

/**
 * A field for a password that the backend checks. After a failure it has the focus again, and a refused password gives way
 * to the next, of which a part may be typed already.
 */
export function usePasswordCheck(
  check: (password: string) => Promise<void>,
  onFailure: (failure: unknown) => void,
) {
  const field = useRef<HTMLInputElement>(null);
  const [password, setPassword] = useState("");
  const [run, isBusy] = useAction(async () => {
    try {
      await check(password);
    } catch (failure) {
      if (failure instanceof Refusal) setPassword((now) => (now === password ? "" : now));
      field.current?.focus();
      onFailure(failure);
    }
  });
  return { run, isBusy, field: { ref: field, autoFocus: true, value: password, onChange: setPassword } };
}
