import { Circle, CircleCheck } from "lucide-react";

/** Hints for a good password; only the first is asked for. */
const REQUIREMENTS: ReadonlyArray<readonly [label: string, test: RegExp]> = [
  ["At least 6 characters", /.{6}/],
  ["Number or symbol", /[0-9!@#$%^&*(),.?":{}|<>]/],
  ["Uppercase letter", /[A-Z]/],
];

export function PasswordChecklist({ password }: { password: string }) {
  if (!password) return null;
  return (
    <ul className="grid gap-1.5 text-muted text-sm lg:col-span-2">
      {REQUIREMENTS.map(([label, test]) => (
        <li key={label} className="flex items-center gap-2">
          {test.test(password) ? (
            <CircleCheck aria-label="met" className="size-4 text-buy" />
          ) : (
            <Circle aria-label="not met" className="size-4 opacity-40" />
          )}
          {label}
        </li>
      ))}
    </ul>
  );
}
