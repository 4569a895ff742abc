/*
 * Shows the form that creates an account of one level and sends it. The outer component picks the
 * titles and turns view-only sessions away; `Form` joins the chosen parents, the credentials and,
 * for an admin, the fields of an extension. On submit it first looks for a missing parent, then
 * asks the extension for its fields or problem, and only then sends the request. The entry is
 * given up through the submission, which can take it back.
 */
import { UserPlus } from "lucide-react";
import { type ComponentProps, type ReactNode, type SyntheticEvent, useRef } from "react";
import type { Level } from "@/core/accounts/levels";
import { ParentAccountPicker } from "@/core/accounts/ParentAccountPicker";
import { type CascadeStep, STILL_LOADING, useParentCascade } from "@/core/accounts/useParentCascade";
import type { AnswerOf, RequestOf } from "@/core/api/contract";
import { type Entry, type GivenEntry, useEntry } from "@/core/api/entry";
import { useIsGroupSending, useSubmit } from "@/core/api/submit";
import { useSession } from "@/core/session/session";
import { useIsNarrow } from "@/core/ui/breakpoints";
import { Button } from "@/core/ui/controls/Button";
import { cx } from "@/core/ui/cx";
import { Page, PageBody } from "@/core/ui/page/Page";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { type Credentials, createAccount } from "./actions";
import { CredentialFields } from "./CredentialFields";
import { type CreateForm, FORMS, PICKERS } from "./forms";

/** What the form for an admin adds to the shared one. */
interface FormExtension {
  /** Rendered above the credentials. */
  fields: ReactNode;
  /** Rendered as the second column. */
  aside: ReactNode;
  /** Given up together with the credentials. */
  entry: GivenEntry;
  /** The further request fields, or why the form cannot be sent. */
  prepare: () => { fields?: RequestOf<"create_admin">; problem?: string };
  /**
   * Gets `isIdle` as a function, so that it can ask about the entry at the time it needs to know.
   */
  onCreated: (answer: AnswerOf<"create_admin">, isIdle: Entry<unknown>["isIdle"]) => void;
}

interface CreateAccountProps {
  level: Level;
  extension?: FormExtension;
}

const NO_CREDENTIALS: Credentials = { username: "", name: "", password: "" };

export default function CreateAccount(props: CreateAccountProps) {
  const viewOnly = useSession((session) => session.viewOnly);
  const isNarrow = useIsNarrow();
  // A form without a narrow title of its own uses the normal one.
  const { title, narrowTitle = title, subtitle, sections } = FORMS[props.level.key];
  if (viewOnly) {
    return (
      <div className="grid h-full flex-1 place-items-center">
        <EmptyState title="Investor mode is view-only. Account creation is disabled." />
      </div>
    );
  }
  // Narrow screens show every title in capitals; wide ones only that of a form with sections.
  const wideTitle = sections ? title.toUpperCase() : title;
  return (
    <Page
      title={isNarrow ? narrowTitle.toUpperCase() : wideTitle}
      subtitle={!isNarrow && subtitle}
      backLabel="Go Back"
    >
      <PageBody>
        <Form key={props.level.key} {...props} />
      </PageBody>
    </Page>
  );
}

/**
 * Its parent keys it by level, so another level mounts a new form and no credentials or refs carry
 * over.
 */
function Form({ level, extension }: CreateAccountProps) {
  const form = FORMS[level.key];
  const word = level.word.toLowerCase();
  const { steps, receivedIds, isLoading } = useParentCascade(form.cascade);
  const first = useRef<HTMLInputElement>(null);
  // As JSON, the same ids give an equal text on every render, which a new object would not.
  const entry = useEntry(NO_CREDENTIALS, JSON.stringify(receivedIds), first);
  const credentials = entry.value;
  const group = `create:${level.key}`;
  const isSending = useIsGroupSending(group);
  // This key changes with each typed username, while the group's name stays the same for the
  // level; the button's busy state follows the group.
  const [submit, , refuse] = useSubmit(`${group}:${credentials.username}`);

  const create = async (event: SyntheticEvent<HTMLFormElement>) => {
    event.preventDefault();
    // Until the cascade has loaded, an empty parent may only mean that its list is not there yet,
    // so this comes before the check for missing parents.
    if (isLoading) {
      refuse(STILL_LOADING);
      return;
    }
    // Only pickers with a `missing` message are required; one without it may stay empty.
    const unchosen = steps.find(({ key, value }) => PICKERS[key].missing && !value);
    const extra = extension?.prepare();
    // A missing parent comes before a problem of the extension, and the form's own wording before
    // that of the picker.
    const problem = unchosen ? (form.missingParent ?? PICKERS[unchosen.key].missing) : extra?.problem;
    // The picker's key goes along with the reason; it is undefined when the problem came from the
    // extension.
    if (problem) return refuse(problem, unchosen?.key);
    // The last chosen step is the direct parent: with two chosen in a row, the second is named.
    // This serves the message only, since the request gets `receivedIds`. If the list does not
    // hold the id, the "under" part is left out.
    const parent = steps.findLast(({ value }) => value);
    const parentName = parent?.list.data?.find(({ id }) => id === parent.value)?.username;
    const outcome = await submit(() => createAccount(level, credentials, receivedIds, extra?.fields), {
      what: `Create the ${word} ${credentials.username}${parentName ? ` under ${parentName}` : ""}`,
      where: `the ${word} list`,
      done: form.done,
      refused: "Failed to create account",
      network: "Network error: Connection failed",
      entry: {
        // Gives up both entries at once and returns one function that undoes it.
        giveUp() {
          const takeBack = entry.giveUp();
          const takeRestBack = extension?.entry.giveUp();
          // Nothing of a refused account gets into the next one's entry.
          return () => {
            const isBack = takeBack();
            // The extension's fields return only if the credentials did; otherwise they would join
            // whatever has been typed since.
            if (isBack) takeRestBack?.();
            return isBack;
          };
        },
      },
    });
    if (outcome.status === "done") extension?.onCreated(outcome.answer, entry.isIdle);
  };

  // Without parents to pick, the placement column would be empty, so the form drops its headings
  // and shows the credentials alone.
  const sections = steps.length > 0 ? form.sections : undefined;
  const pickers = steps.map((step) => <Picker key={step.key} step={step} form={form} />);
  // An extension needs the wide layout even without sections, because its aside is the second
  // column.
  const hasColumns = sections !== undefined || extension !== undefined;
  return (
    <form
      onSubmit={create}
      autoComplete="off"
      className={cx(
        "mx-auto w-full rounded-xl border border-line bg-card",
        hasColumns ? "max-w-4xl" : "max-w-md",
      )}
    >
      <div className={cx("grid grid-cols-1 gap-x-8 gap-y-6 p-4 sm:p-6", hasColumns && "md:grid-cols-2")}>
        {sections && (
          <Section heading={sections.placement} data-tour="placement">
            {pickers}
          </Section>
        )}
        <Section heading={sections?.credentials}>
          {!sections && pickers}
          {extension?.fields}
          <CredentialFields form={form} value={credentials} onChange={entry.set} first={first} />
        </Section>
        {extension?.aside}
      </div>
      <div className="flex justify-end border-line border-t px-4 py-3 sm:px-6">
        <Button
          type="submit"
          variant="primary"
          className={hasColumns ? "max-md:w-full md:min-w-48" : "w-full"}
          icon={<UserPlus className="size-4" />}
          busy={isSending}
        >
          {isSending ? form.busyButton : form.button}
        </Button>
      </div>
    </form>
  );
}

/**
 * Other attributes, such as `data-tour`, pass through to the element.
 */
const Section = ({ heading, children, ...rest }: ComponentProps<"section"> & { heading?: string }) => (
  <section {...rest} className="grid grid-cols-1 content-start gap-4">
    {heading && (
      <h2 className="border-line border-b pb-2 font-semibold text-muted text-xs uppercase tracking-wide">
        {heading}
      </h2>
    )}
    {children}
  </section>
);

/**
 * For a blank search the form's `noAccounts` text is shown if it has one; any other search is
 * quoted in the message.
 */
function Picker({ step, form: { noAccounts } }: { step: CascadeStep; form: CreateForm }) {
  const { label, placeholder, clearLabel } = PICKERS[step.key];
  return (
    <ParentAccountPicker
      step={step}
      label={label}
      placeholder={placeholder}
      clearLabel={clearLabel}
      waitingMessage={step.waitsFor && `Select ${step.waitsFor.word} map first`}
      emptyText={(search) => (!search.trim() && noAccounts) || `No accounts found matching "${search}"`}
    />
  );
}
