/*
 * Lists a client's risk limits, each as a row with its own field and button. Every row has its own
 * entry and submission, so saving one leaves the others usable. A saved value is first put into
 * the shared account, which changes the displayed figure, and the account is then reloaded.
 */
import { Settings } from "lucide-react";
import { editAccount, fieldEdit, type RiskField } from "@/accounts";
import { useEntry } from "@/core/api/entry";
import { useSubmit } from "@/core/api/submit";
import { NOT_A_NUMBER, textWithFigures } from "@/core/format/decimal";
import { useSettings } from "./context";
import { InlineForm } from "./InlineForm";
import { Section } from "./layout";

/**
 * The field serves as the key of the account's value, of the edit that is sent and of the
 * submission name, so the label can change freely except for a final "%", which `RiskRow` tests.
 */
const RISK_SETTINGS: readonly { label: string; field: RiskField }[] = [
  { label: "SQ-OFF TIME", field: "sq_time" },
  { label: "LIMIT %", field: "limit_p" },
  { label: "PROFIT LIMIT", field: "profit_limit" },
  { label: "LOSS LIMIT", field: "loss_limit" },
  { label: "STANDING LIMIT", field: "standing_limit" },
  { label: "MIN RATE", field: "min_rate" },
  { label: "MAX MCX LOT", field: "max_lot" },
  { label: "HOLD TRADE", field: "hold_trade" },
  { label: "MARGIN ALERT", field: "fatak_alert" },
];

export const RiskSettings = () => (
  <Section title="User Other" icon={Settings}>
    {RISK_SETTINGS.map((setting) => (
      <RiskRow key={setting.field} {...setting} />
    ))}
  </Section>
);

function RiskRow({ label, field }: (typeof RISK_SETTINGS)[number]) {
  const { account, apply, reload } = useSettings();
  const entry = useEntry("", account.id);
  const [submit, busy, refuse] = useSubmit(`setting:${account.id}:${field}`);
  // "LIMIT %" is a plain number: "7%" would switch the limit off.
  const value = textWithFigures(label.endsWith("%") ? entry.value.replace(/%\s*$/, "") : entry.value);
  // Undefined means that the text could not be read as a number. The message appears while typing,
  // before anything is submitted.
  const error = value === undefined && NOT_A_NUMBER;
  const save = () => {
    // Stops two cases with different messages: an unreadable number gives the error from above, an
    // empty field asks for a value and names the setting.
    if (!value) return refuse(error || `Please enter a value for ${label}`, field);
    const send = async () => {
      const answer = await editAccount(account.receivedId, fieldEdit(field, value));
      // Runs only once the edit has resolved. If the request throws, this line is skipped and the
      // old value stays on display.
      apply({ [field]: value });
      return answer;
    };
    void submit(send, {
      what: `Set ${label} of ${account.username} to ${value}`,
      where: `the settings of ${account.username}`,
      done: `${label} updated successfully!`,
      refused: `Failed to update ${label}`,
      network: "Network error while updating settings",
      entry,
      reload,
    });
  };
  return (
    <InlineForm
      field={{ name: field, label: `New ${label}`, value: entry.value, onChange: entry.set, error }}
      busy={busy}
      onSubmit={save}
    >
      {label}: <b>{account[field] || 0}</b>
    </InlineForm>
  );
}
