/*
 * Renders a whole three-step screen from a skin and a form, for sign-up and for password reset
 * alike. The form owns the step, values and messages; the skin tells which fields, texts and
 * extras each step has, and the appearance gives the look of the page around them. The two effects
 * here only move the focus, after a change of step and after new messages. Input goes back through
 * `setField`, and the main button calls `next`, which decides what the step does.
 */
import { type ReactNode, useLayoutEffect, useRef } from "react";
import { Link } from "react-router";
import { useBrandConfig } from "@/core/brand/brand";
import { getGoldBrand } from "@/core/brand/families";
import { isTouchScreen } from "@/core/device/focus";
import { Button, buttonClass } from "@/core/ui/controls/Button";
import { PrivacyLink, TermsLink } from "../ui/TermsLine";
import { AuthCard, AuthPage } from "./AuthPage";
import { CodeStep } from "./CodeStep";
import { Heading } from "./Heading";
import { consoleLabel, StepFieldView } from "./StepField";
import { APPEARANCES, type Appearance, type SkinName, type StepSkin } from "./skin";
import type { Steps } from "./useSteps";

/**
 * `K` ties the skin to the form: a skin can only name fields whose values and messages the form
 * holds.
 */
interface StepFormProps<K extends string> {
  skinName: SkinName;
  skin: StepSkin<K>;
  form: Omit<Steps<K>, "resendCode"> & {
    /**
     * Needed whatever the screen: the code step shows the phone number, and password managers are
     * given the user name.
     */
    fields: { username: string; phone: string };
    next: () => void;
    resendCode: () => void;
  };
  footer: ReactNode;
}

/** A three-step form, one step of which asks for the one-time code. */
export function StepForm<K extends string>({ skinName, skin, form, footer }: StepFormProps<K>) {
  const appearance = APPEARANCES[skinName];
  const { step, fields, messages, isBusy, isDone } = form;
  // `step` runs from 1 to 3, so the fallback only satisfies the type of a computed index.
  const view = skin.steps[step - 1] ?? skin.steps[0];
  const body = useRef<HTMLDivElement>(null);
  // Starts at the step shown first, so opening the page does not move the focus.
  const shownStep = useRef(step);
  useLayoutEffect(() => {
    // The new step's fields are already in place when a layout effect runs. The hidden user name
    // stands last in the body, so the first input found is a visible field or the first box of the
    // code.
    if (shownStep.current !== step) body.current?.querySelector("input")?.focus();
    shownStep.current = step;
  }, [step]);
  // What was refused is typed again, from its first box on, unless something else is being typed already.
  // biome-ignore lint/correctness/useExhaustiveDependencies: new messages are the trigger
  useLayoutEffect(() => {
    const refused = "input[aria-invalid=true]";
    const typing = document.activeElement?.closest("input");
    // Someone typing in a field that was not refused is left alone. With no input focused, a touch
    // screen is left alone too, since focusing a field there would bring up the keyboard.
    if (typing ? !typing.matches(refused) : isTouchScreen()) return;
    const field = body.current?.querySelector<HTMLInputElement>(refused);
    // When the first refused field already has the focus, the caret stays where it is.
    if (!field || field === typing) return;
    field.focus();
    // Selected text is replaced by the next key, so a refused value need not be deleted first.
    field.select();
  }, [messages]);

  const signIn = appearance.signIn && (
    <Link to="/login" className={buttonClass({ size: "small" })}>
      {appearance.signIn}
    </Link>
  );
  // `key={step}` builds the body anew for each step, so no input carries its state into the next
  // one. The code field appears when a step has no `fields` at all; an empty list would show
  // neither fields nor code. One half-width field in any step makes the card wide for all of them,
  // so its width does not change along the way.
  return (
    <AuthPage
      mark={<Mark appearance={appearance} badge={skin.badge} isGold={skinName === "gold"} />}
      action={signIn}
      aside={skin.aside}
      footer={footer}
      wide={skin.steps.some(({ fields = [] }) => fields.some(({ isHalf }) => isHalf))}
    >
      <AuthCard>
        {appearance.isConsole && <Corners />}
        <form onSubmit={(event) => event.preventDefault()} className="grid grid-cols-1 gap-5">
          <Heading appearance={appearance} skin={skin} step={step} />
          <div ref={body} key={step} className="grid gap-4 lg:grid-cols-2">
            {view.fields?.map((field) => (
              <StepFieldView
                key={field.name}
                field={field}
                value={fields[field.name]}
                onChange={(value) => form.setField(field.name, value)}
                message={messages[field.name]}
                decorate={appearance.isConsole ? consoleLabel(skin.tagsFocus) : undefined}
              />
            )) ?? <CodeStep code={skin.code} form={form} phone={fields.phone} />}
            {view.checklist?.(fields)}
            {/* Tells a password manager which account the password belongs to. */}
            {step > 1 && <input hidden readOnly autoComplete="username" value={fields.username} />}
          </div>
          <div className="flex gap-3">
            {view.back && (
              <Button size="large" onClick={form.back} className="basis-1/3">
                {view.back}
              </Button>
            )}
            <Button
              variant="primary"
              size="large"
              onClick={form.next}
              busy={isBusy}
              disabled={isDone}
              className="min-w-0 flex-1 whitespace-normal! px-2! leading-tight"
            >
              {(isBusy && view.busy) || view.action}
            </Button>
          </div>
          {skin.hasTerms && (
            <p className="text-center text-muted text-xs">
              By signing up, you agree to our <TermsLink>Terms of Service</TermsLink>
              {" & "}
              <PrivacyLink>Privacy Policy</PrivacyLink>
            </p>
          )}
          {skin.signInLine && (
            <p className="text-center text-muted text-sm">
              {skin.signInLine.question}{" "}
              <Link to="/login" className="whitespace-nowrap font-semibold text-brand">
                {skin.signInLine.link}
              </Link>
            </p>
          )}
        </form>
      </AuthCard>
    </AuthPage>
  );
}

/**
 * The gold skin takes logo and names from its own brand record, because its entry in `APPEARANCES`
 * leaves them empty. Other skins use the brand's configuration, and `appearance.name` where that
 * has no application name.
 */
function Mark({
  appearance,
  badge,
  isGold,
}: {
  appearance: Appearance;
  badge: StepSkin<string>["badge"];
  isGold: boolean;
}) {
  const { LOGO, APP_NAME } = useBrandConfig();
  const gold = getGoldBrand();
  return (
    <>
      <img
        src={isGold ? gold.logo : LOGO}
        alt={isGold ? `${gold.name} logo` : appearance.logo}
        className="size-9 shrink-0 object-contain"
      />
      <span className="min-w-0">
        <span className="flex items-center gap-2">
          <span className="truncate font-bold text-brand text-lg leading-tight">
            {isGold ? gold.short : APP_NAME || appearance.name}
          </span>
          {badge && (
            <span className="inline-flex items-center gap-1 whitespace-nowrap rounded bg-brand/10 px-1.5 py-0.5 font-semibold text-3xs text-brand">
              <badge.icon aria-hidden className="size-3" />
              {badge.text}
            </span>
          )}
        </span>
        {badge && <span className="hidden text-muted text-xs sm:block">{badge.note}</span>}
      </span>
    </>
  );
}

/**
 * The corners are placed against the card, which is the nearest positioned element around them, so
 * this must stay directly inside `AuthCard`.
 */
function Corners() {
  const corner = "absolute select-none text-brand text-xl leading-none";
  return (
    <div aria-hidden>
      <span className={`${corner} top-1 left-1`}>⌜</span>
      <span className={`${corner} top-1 right-1`}>⌝</span>
      <span className={`${corner} bottom-1 left-1`}>⌞</span>
      <span className={`${corner} right-1 bottom-1`}>⌟</span>
    </div>
  );
}
