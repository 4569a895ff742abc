import { useRef, useState } from "react";
import { Refusal, request, SessionOver } from "@/core/api/request";
import { useAction } from "@/core/api/useAction";
import { deviceStore } from "@/core/platform/storage";
import { failureText } from "@/core/read";
import { toast } from "@/core/toast";
import { Button } from "@/core/ui/controls/Button";
import { cx } from "@/core/ui/cx";
import { PasswordField } from "@/core/ui/fields/PasswordField";
import { GateCard } from "./GateCard";

/** Asks for the transaction password after a login that requires it, and blocks until it is right. */
export function AuthTransactionPasswordDialog({ onPassed }: { onPassed: () => void }) {
  const [password, setPassword] = useState("");
  const shownError = useRef(0);
  const showError = (message: string) => {
    toast.dismiss(shownError.current);
    shownError.current = toast.error(message);
  };
  const [check, isBusy] = useAction(async () => {
    const problem =
      (!password.trim() && "Please enter your password") ||
      (password.length < 6 && "Password must be at least 6 characters");
    if (problem) return showError(problem);
    try {
      const { tpassword = null } = await request("check_tpassword", { password }, { keepSession: true });
      deviceStore.set("tpassword", JSON.stringify(tpassword));
      toast.dismiss(shownError.current);
      onPassed();
    } catch (failure) {
      if (failure instanceof SessionOver) return;
      const isWrong = failure instanceof Refusal;
      const fallback = isWrong ? "Invalid Password!" : "Failed to save password";
      showError(failureText(failure) || fallback);
      if (isWrong) setPassword("");
    }
  });
  return (
    <GateCard title="🔐 Enter Auth Transaction Password" text="🔐 Secure your account" onSubmit={check}>
      {/* No maximum length: the owner's transaction password has eight characters or more. */}
      <PasswordField
        autoFocus
        label="Transaction Password"
        placeholder="Enter your password"
        autoComplete="off"
        value={password}
        onChange={setPassword}
      />
      {password && <Strength length={password.length} />}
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
