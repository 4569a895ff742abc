/*
 * Lets a staff member write an alert and see it as its recipients will. The draft belongs to the
 * caller: the fields show its values and report changes, and the preview draws the same object, so
 * the two agree as long as both get the same draft. The signed-in role decides which audiences are
 * offered, while the severities are the same for everyone. Nothing is sent from here.
 */
import { Check } from "lucide-react";
import type { ReactNode, RefObject } from "react";
import { useSession } from "@/core/session/session";
import { TextAreaField } from "@/core/ui/fields/TextAreaField";
import { TextField } from "@/core/ui/fields/TextField";
import type { AlertDraft } from "./actions";
import { ALERT_SEVERITIES, SEVERITY_KEYS, severityColours } from "./severities";
import { describeTargetRoles, targetsOf } from "./targets";

/**
 * Spaces at either end count towards this limit, because the text is trimmed only when it is sent.
 */
const MAX_TITLE = 120;
/**
 * Serves both as the field's limit and in the counter below it, so the two cannot disagree: 250
 * characters show as "250/1000".
 */
const MAX_MESSAGE = 1000;

const Section = ({ number, title, children }: { number: number; title: string; children: ReactNode }) => (
  <fieldset className="min-w-0">
    <legend className="mb-2 flex items-center gap-2 text-sm font-semibold">
      <span className="grid size-5 place-items-center rounded-full bg-brand/10 text-2xs text-brand">
        {number}
      </span>
      {title}
    </legend>
    {children}
  </fieldset>
);

interface AlertFieldsProps {
  draft: AlertDraft;
  /**
   * Created by the caller and attached to the title input, which gives the caller direct access to
   * that element, for instance to focus it. It is null until the input is mounted.
   */
  titleField: RefObject<HTMLInputElement | null>;
  /**
   * Receives just the field that changed, such as { severity: "info" }. The caller has to merge it
   * into the draft; replacing the draft with it would lose the other fields.
   */
  onChange: (changes: Partial<AlertDraft>) => void;
}

/**
 * A button is pressed when its value equals the draft's, so there is no selection state to keep in
 * step. Audiences are compared as whole strings: "2,3,5" matches that exact entry and not "2". If
 * the draft holds an audience that the role is not offered, no button is pressed.
 */
export function AlertFields({ draft, titleField, onChange }: AlertFieldsProps) {
  // Without a known role targetsOf returns an empty list, and the first section has no buttons.
  const role = useSession((session) => session.role);
  return (
    <>
      <Section number={1} title="Who gets it">
        <div className="flex flex-wrap gap-2">
          {targetsOf(role).map(([targetRoles, label]) => (
            <button
              key={targetRoles}
              type="button"
              aria-pressed={targetRoles === draft.targetRoles}
              onClick={() => onChange({ targetRoles })}
              className="flex h-10 items-center gap-1.5 rounded-full border border-line px-3 text-xs font-semibold aria-pressed:border-brand aria-pressed:bg-brand/10 aria-pressed:text-brand lg:h-8"
            >
              {targetRoles === draft.targetRoles && <Check aria-hidden="true" className="size-3.5" />}
              {label}
            </button>
          ))}
        </div>
      </Section>
      <Section number={2} title="Type">
        <div className="grid grid-cols-2 gap-2">
          {SEVERITY_KEYS.map((severity) => {
            // The capital letter of Icon matters: JSX would treat a lowercase name as an HTML tag.
            const { label, Icon } = ALERT_SEVERITIES[severity];
            return (
              <button
                key={severity}
                type="button"
                aria-pressed={severity === draft.severity}
                style={severityColours(severity)}
                onClick={() => onChange({ severity })}
                className="flex h-10 items-center gap-2 rounded-lg border border-line px-2 text-dense font-medium aria-pressed:border-(--alert) aria-pressed:bg-(--alert)/10 sm:px-3"
              >
                <Icon aria-hidden="true" className="size-4 shrink-0 text-(--alert)" />
                {label}
              </button>
            );
          })}
        </div>
      </Section>
      <Section number={3} title="Message">
        <TextField
          ref={titleField}
          name="title"
          autoComplete="off"
          label="Title"
          labelHidden
          maxLength={MAX_TITLE}
          className="max-[359px]:[&_input]:placeholder:text-sm"
          placeholder="Title, e.g. Market holiday tomorrow"
          value={draft.title}
          onChange={(title) => onChange({ title })}
        />
        <TextAreaField
          name="message"
          label="Message"
          labelHidden
          rows={4}
          maxLength={MAX_MESSAGE}
          placeholder="Write the message your accounts will see…"
          hint={`${draft.message.length}/${MAX_MESSAGE}`}
          className="mt-2 [&>p]:text-right"
          value={draft.message}
          onChange={(message) => onChange({ message })}
        />
      </Section>
    </>
  );
}

/**
 * Trims the texts as sendGlobalAlert does, so it shows what will be stored. A title of three
 * spaces trims to "" and falls back to "Your title".
 */
export function AlertPreview({ draft }: { draft: AlertDraft }) {
  const { Icon } = ALERT_SEVERITIES[draft.severity];
  return (
    <section className="grid grid-cols-1 gap-2">
      <h3 className="text-sm font-semibold">Preview</h3>
      <div
        style={severityColours(draft.severity)}
        className="grid gap-1.5 rounded-xl border border-(--alert) bg-(--alert)/8 p-3 text-sm wrap-anywhere"
      >
        <p className="flex gap-2 font-semibold">
          <Icon aria-hidden="true" className="mt-0.5 size-4 shrink-0 text-(--alert)" />
          {draft.title.trim() || "Your title"}
        </p>
        <p className="whitespace-pre-wrap">{draft.message.trim() || "Your message"}</p>
        <p className="text-xs text-muted">
          To: {describeTargetRoles(draft.targetRoles)} · shows for 24 hours
        </p>
      </div>
      <p className="text-xs text-muted">
        Accounts that open the app within 24 hours see this pop-up and must tap OK. After 24 hours nobody sees
        it.
      </p>
    </section>
  );
}
