/*
 * Renders the username, full name and password inputs of a create form and keeps no state: values
 * come from `value`, and each edit goes back through `onChange`. The form decides the placeholders
 * and whether required fields are marked. `NO_AUTOFILL` is exported for the admin form's other
 * text fields.
 */
import type { RefObject } from "react";
import { PasswordField } from "@/core/ui/fields/PasswordField";
import { TextField } from "@/core/ui/fields/TextField";
import type { Credentials } from "./actions";
import type { CreateForm } from "./forms";

/** These fields describe somebody else: browsers and password managers must neither fill nor store them. */
export const NO_AUTOFILL = {
  autoComplete: "off",
  autoCorrect: "off",
  autoCapitalize: "off",
  spellCheck: false,
  "data-1p-ignore": "true",
  "data-bwignore": "true",
  "data-lpignore": "true",
  "data-form-type": "other",
};

interface CredentialFieldsProps {
  form: CreateForm;
  value: Credentials;
  onChange: (credentials: Credentials) => void;
  first: RefObject<HTMLInputElement | null>;
}

export function CredentialFields({ form, value, onChange, first }: CredentialFieldsProps) {
  // Gives the props that the three inputs share. The password input sets `autoComplete` after this
  // spread, so "one-time-code" replaces "off" there.
  const field = (name: keyof Credentials) => ({
    ...NO_AUTOFILL,
    name,
    required: true,
    unmarked: form.sections !== undefined,
    placeholder: form.placeholders[name],
    value: value[name],
    // Passes on a whole new object, so editing one field keeps the other two.
    onChange: (typed: string) => onChange({ ...value, [name]: typed }),
  });
  return (
    <>
      <TextField ref={first} label="Username" {...field("username")} />
      <TextField label="Full Name" {...field("name")} />
      <PasswordField label="Password" {...field("password")} autoComplete="one-time-code" />
    </>
  );
}
