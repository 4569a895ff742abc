import { Refusal, requestWithPassword, SessionOver } from "@/core/api/request";
import { deviceStore } from "@/core/platform/storage";
import { failureText } from "@/core/read";
import { toast } from "@/core/toast";
import { Button } from "@/core/ui/controls/Button";
import { cx } from "@/core/ui/cx";
import { PasswordField } from "@/core/ui/fields/PasswordField";
import { GateCard } from "./GateCard";
import { usePasswordCheck } from "./usePasswordCheck";

const SUBJECTS = ["transaction-password"];

/** Asks for the transaction password after a login that requires it, and blocks until it is right. */
export function AuthTransactionPasswordDialog({ onPassed }: { onPassed: () => void }) {
  const { run, isBusy, field } = usePasswordCheck(
    async (password) => {
      const problem =
        (!password.trim() && "Please enter your password") ||
        (password.length < 6 && "Password must be at least 6 characters");
      // Not a `Refusal`: only a password that the backend has refused is taken from the field.
      if (problem) throw new Error(problem);
      const { tpassword = null } = await requestWithPassword("check_tpassword", { password });
      deviceStore.set("tpassword", JSON.stringify(tpassword));
      toast.dismissErrors(SUBJECTS);
      onPassed();
    },
    (failure) => {
      if (failure instanceof SessionOver) return;
      const fallback = failure instanceof Refusal ? "Invalid Password!" : "Failed to save password";
      toast.dismissErrors(SUBJECTS);
      toast.error(failureText(failure) || fallback, { subjects: SUBJECTS });
    },
  );
  return (
    <GateCard title="🔐 Enter Auth Transaction Password" text="🔐 Secure your account" onSubmit={run}>
      {/* No maximum length: the owner's transaction password has eight characters or more. */}
      <PasswordField label="Transaction Password" placeholder="Enter your password" {...field} />
      {field.value && <Strength length={field.value.length} />}
      <Button type="submit" variant="primary" size="large" busy={isBusy}>
        {isBusy ? "Saving..." : "Set Password"}
      </Button>
    </GateCard>
  );
}

const STRENGTHS = [
  { below: 4, word: "Weak", bar: "bg-sell", text: "text-sell" },
  { below: 6, word: "Medium", bar: "bg-amber-500", text: "text-warning" },
  { below: Number.POSITIVE_INFINITY, word: "Strong", bar: "bg-buy", text: "text-buy" },
];

function Strength({ length }: { length: number }) {
  const strength = STRENGTHS.find(({ below }) => length < below);
  return (
    <div className="flex items-center gap-3">
      <span className="h-1.5 flex-1 overflow-hidden rounded-full bg-well">
        <span
          className={cx("block h-full rounded-full transition-all", strength?.bar)}
          style={{ width: `${Math.min(length / 8, 1) * 100}%` }}
        />
      </span>
      <span className={cx("w-14 text-right font-medium text-xs", strength?.text)}>{strength?.word}</span>
    </div>
  );
}
