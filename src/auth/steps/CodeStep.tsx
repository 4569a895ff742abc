/*
 * Shows the one-time code field, its error and the resend control with its countdown. It keeps no
 * state: the code, the messages and the seconds left come from `form`, and typing, going back and
 * resending are handed back to it. The skin's `code` part supplies the texts and decides where the
 * countdown appears.
 */
import { Button } from "@/core/ui/controls/Button";
import { CodeField } from "@/core/ui/fields/CodeField";
import { Message } from "./StepField";
import type { StepSkin } from "./skin";
import type { Steps } from "./useSteps";

interface CodeStepProps {
  code: StepSkin<string>["code"];
  form: Pick<Steps<string>, "otp" | "setOtp" | "messages" | "wait" | "isResending" | "back"> & {
    /**
     * Takes no argument, unlike the one in `Steps`: the screen's hook has already bound the
     * request to it.
     */
    resendCode: () => void;
  };
  phone: string;
}

/** The one-time code field and its resend control. */
export function CodeStep({ code, form, phone }: CodeStepProps) {
  const { label, idPrefix, typing, sentTo, edit, resend } = code;
  const { otp, setOtp, messages, wait, isResending, resendCode, back } = form;
  // False once the wait is over, otherwise a text such as "Resend in 60s". A skin with a question
  // shows it in the question's place and keeps the idle label on the button; without a question
  // the button itself counts down.
  const waiting = wait > 0 && `${resend.wait}${wait}s`;
  return (
    <div className="grid gap-4 lg:col-span-2 [&_fieldset_input]:max-w-none">
      {sentTo && <p className="text-muted text-sm">{sentTo(phone)}</p>}
      <CodeField
        label={
          <>
            {label ?? "Verification code"}
            <span aria-hidden className="text-sell">
              {" *"}
            </span>
          </>
        }
        labelHidden={!label}
        idPrefix={idPrefix}
        typing={typing}
        value={otp}
        onChange={setOtp}
        error={messages.otp && <Message>{messages.otp}</Message>}
      />
      <div className="flex min-h-10 items-center justify-between gap-3 text-muted text-sm">
        {edit && (
          <Button variant="quiet" size="small" onClick={back} className="-ml-3">
            {edit}
          </Button>
        )}
        {resend.question && <span>{waiting || resend.question}</span>}
        <Button
          variant="quiet"
          size="small"
          disabled={wait > 0 || isResending}
          onClick={resendCode}
          className="-mr-3 ml-auto tabular-nums disabled:text-muted"
        >
          {isResending ? resend.busy : (!resend.question && waiting) || resend.idle}
        </Button>
      </div>
    </div>
  );
}
