/*
 * Shows an account's dollar rate and lets it be replaced in place. A separate request brings the
 * rate and its minimum, which serve both the display and the check of the typed value. A value
 * that passes goes out through `editAccount`, after which this information and the account are
 * read again.
 */
import { Banknote } from "lucide-react";
import { editAccount } from "@/accounts";
import { useEntry } from "@/core/api/entry";
import { repeatable } from "@/core/api/request";
import { useSubmit } from "@/core/api/submit";
import { useFormError } from "@/core/api/useFormError";
import { useLoad } from "@/core/api/useLoad";
import { numberProblem } from "@/core/format/decimal";
import { useSettings } from "./context";
import { checkDollarRate, readRateInfo } from "./dollar-rate";
import { InlineForm } from "./InlineForm";
import { Section } from "./layout";

export function DollarRateSection() {
  const { account, reload } = useSettings();
  // Requests carry `receivedId`, while `account.id` ties the typed entry and the submission to the
  // account.
  const { data: info, reload: reloadInfo } = useLoad(
    "edit_user",
    { user_id: account.receivedId, type: "dollar_rate_info" },
    { read: readRateInfo, success: { strict: true } },
  );
  const entry = useEntry("", account.id);
  const [error, showError] = useFormError();
  const [submit, busy] = useSubmit(`setting:${account.id}:dollar_rate`);
  // Missing information and a minimum of 0 both count as no minimum. With a minimum of 80 the
  // empty field suggests "80", otherwise "Enter value".
  const minimum = info && info.min > 0 ? info : undefined;

  const save = () => {
    // A string is the problem to show, anything else the rate to send. The information may still
    // be undefined at this point.
    const rate = checkDollarRate(entry.value, info);
    if (typeof rate === "string") return void showError(rate);
    showError("");
    const send = () =>
      repeatable(editAccount(account.receivedId, { type: "dollar_rate", dollar_rate: rate }));
    void submit(send, {
      what: `Set the dollar rate of ${account.username} to ${rate}`,
      where: `the settings of ${account.username}`,
      done: "Dollar rate saved",
      refused: "Could not save",
      network: "Could not save. Try again.",
      inlineError: showError,
      entry,
      // Both are needed: the rate on display comes from the loaded information first and from the
      // account only as a fallback, so reloading the account alone would leave the old one
      // standing.
      reload: () => Promise.all([reloadInfo(), reload()]),
    });
  };
  const field = {
    label: "New dollar rate",
    inputMode: "decimal" as const,
    placeholder: minimum ? String(minimum.min) : "Enter value",
    error: numberProblem(entry.value) || error,
    value: entry.value,
    // Typing removes the message of the last attempt. A problem with the number itself is worked
    // out anew on each render and takes precedence.
    onChange(typed: string) {
      entry.set(typed);
      showError("");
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
