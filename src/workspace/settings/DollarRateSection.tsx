import { Banknote } from "lucide-react";
import { useState } from "react";
import { editAccount } from "@/accounts";
import { useSubmit } from "@/core/api/submit";
import { useLoad } from "@/core/api/useLoad";
import { numberProblem } from "@/core/format/decimal";
import { num } from "@/core/read";
import { useSettings } from "./context";
import { checkDollarRate, readRateInfo } from "./dollar-rate";
import { InlineForm } from "./InlineForm";
import { Section } from "./layout";

export function DollarRateSection() {
  const { account, apply } = useSettings();
  const {
    data: info,
    patch,
    reload,
  } = useLoad(
    "edit_user",
    { user_id: account.receivedId, type: "dollar_rate_info" },
    { read: readRateInfo, success: { strict: true } },
  );
  const [typed, setTyped] = useState("");
  const [error, setError] = useState("");
  const [submit, busy] = useSubmit(`setting:${account.id}:dollar_rate`);
  const minimum = info && info.min > 0 ? info : undefined;

  const save = async () => {
    const rate = checkDollarRate(typed, info);
    if (typeof rate === "string") return setError(rate);
    const send = () => {
      setError("");
      return editAccount(account.receivedId, { type: "dollar_rate", dollar_rate: rate });
    };
    const outcome = await submit(send, {
      done: "Dollar rate saved",
      refused: "Could not save",
      network: "Could not save. Try again.",
      inlineError: true,
      reload,
    });
    if (outcome.status === "failed") setError(outcome.message);
    if (outcome.status !== "done") return;
    const held = num(outcome.answer.rate, rate);
    setTyped("");
    patch((known) => ({ ...known, rate: held }));
    apply({ dollar_rate: held });
  };
  const field = {
    label: "New dollar rate",
    inputMode: "decimal" as const,
    placeholder: minimum ? String(minimum.min) : "Enter value",
    error: numberProblem(typed) || error,
    value: typed,
    onChange(edit: string) {
      setTyped(edit);
      setError("");
    },
  };
  return (
    <Section title="Dollar Rate" icon={Banknote}>
      <InlineForm field={field} busy={busy} onSubmit={save}>
        Dollar rate: <b>{info?.rate ?? account.dollar_rate ?? "--"}</b>
      </InlineForm>
      <p className="text-muted text-xs">
        {minimum ? `Min ${minimum.min} (${minimum.minFrom})` : "Used for US stocks, COMEX, crypto and forex"}
      </p>
    </Section>
  );
}
