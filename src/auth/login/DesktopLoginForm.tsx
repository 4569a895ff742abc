/*
 * Draws the wide-screen parts of the sign-in screen: a title bar, a side pane that switches
 * between login and account opening, and the login form itself. None of them keeps state. The side
 * pane reports a click through its callback, the Login screen stores the chosen view, and the new
 * value comes back as a prop that marks the entry and decides which form is mounted. What is typed
 * lives in the form object of useLoginForm, which the login form reads and updates field by field
 * until its submit handler takes over.
 */
import { ChevronDown, GraduationCap, Link2, type LucideIcon, WalletCards } from "lucide-react";
import { isDesktopShell } from "@/core/platform/platform";
import { Button } from "@/core/ui/controls/Button";
import { Switch } from "@/core/ui/controls/Switch";
import { cx } from "@/core/ui/cx";
import { PasswordField } from "@/core/ui/fields/PasswordField";
import { TextField } from "@/core/ui/fields/TextField";
import type { AccountKind } from "../opening/account";
import { BrandLogoBadge } from "../ui/BrandLogoBadge";
import type { BrandRecord } from "../ui/brand";
import { TermsLine } from "../ui/TermsLine";
import { ReadOnlyField, WindowBody, WindowFooter, WindowHeading } from "../ui/window";
import { type LoginFormProps, SignInButton } from "./PhoneLoginForm";

/**
 * The bar takes the server name as a plain string instead of the whole form object, so it depends
 * on nothing else that the form holds.
 */
interface LoginTitleBarProps {
  brand: BrandRecord;
  serverLabel: string;
  /**
   * Undefined when the broker can't be changed. The key itself is required, so a caller has to
   * decide and can't forget it by accident.
   */
  onChangeServer: (() => void) | undefined;
}

/**
 * With a callback the server name becomes a button that starts the broker search; without one the
 * same text stands there and can't be pressed.
 */
export function LoginTitleBar({ brand, serverLabel, onChangeServer }: LoginTitleBarProps) {
  // Built once and used in both branches below, so that the name looks the same and is cut off the
  // same way whether or not it can be pressed.
  const server = (
    <span className="truncate">
      Server: <b>{serverLabel}</b>
    </span>
  );
  return (
    <header className="flex h-[52px] shrink-0 items-center gap-3 bg-brand px-4 text-on-brand text-sm">
      <BrandLogoBadge brand={brand} size={32} />
      <span className="min-w-0 flex-1 truncate font-semibold">Trading accounts: {brand.APP_NAME}</span>
      {onChangeServer ? (
        <button
          type="button"
          title="Find a Broker"
          onClick={onChangeServer}
          className="flex min-w-0 items-center gap-1 rounded-md px-2 py-1.5 hover:bg-black/10 focus-visible:outline-on-brand"
        >
          {server}
          <ChevronDown className="size-4 shrink-0" />
        </button>
      ) : (
        server
      )}
    </header>
  );
}

/**
 * Joins the login view with the kinds of account that can be opened. Once "login" is ruled out,
 * what remains is an AccountKind, which is how the Login screen can hand the view straight to the
 * opening form as its kind.
 */
export type LoginView = "login" | AccountKind;

/**
 * The order here is the order on screen. The first element of each entry is both the value
 * reported on a click and the React key, so it must be unique. The labels inside the tuple type
 * are only names for the reader; the position decides.
 */
const SIDE_ITEMS: [view: LoginView, label: string, icon: LucideIcon][] = [
  ["login", "Connect to account", Link2],
  ["demo", "Open Demo account", GraduationCap],
  ["real", "Open Real account", WalletCards],
];

interface LoginSidePaneProps {
  brand: BrandRecord;
  /**
   * Chosen by the parent. A click changes nothing here until the parent passes the new view back.
   */
  view: LoginView;
  onView: (view: LoginView) => void;
}

/**
 * Marks the entry whose name equals the current view and reports clicks on any entry, including
 * the one already marked.
 */
export function LoginSidePane({ brand, view, onView }: LoginSidePaneProps) {
  // The logo block appears only in the desktop shell and carries the window-handle class there. In
  // the buttons, "|| undefined" matters because React would write a false aria-current as the text
  // "false"; undefined leaves the attribute out. The icon is unpacked under a capitalised name
  // since JSX takes lower-case tags for HTML elements.
  return (
    <nav className="flex w-[250px] shrink-0 flex-col border-(--form-line) border-r bg-(--form-soft) py-4">
      {isDesktopShell() && (
        <div className="window-handle mb-4 flex items-center gap-3 px-4">
          <BrandLogoBadge brand={brand} size={32} />
          <span className="min-w-0 text-(--form-sub) text-xs">
            <b className="block truncate text-(--form-text) text-sm">{brand.APP_NAME}</b>
            Trading accounts
          </span>
        </div>
      )}
      {SIDE_ITEMS.map(([item, label, Icon]) => (
        <button
          key={item}
          type="button"
          aria-current={item === view || undefined}
          onClick={() => onView(item)}
          className={cx(
            "flex h-11 items-center gap-3 px-4 text-left text-sm -outline-offset-2",
            item === view
              ? "bg-(--form-selected) font-semibold text-brand shadow-[inset_3px_0_0_var(--primary)]"
              : "hover:bg-(--form-selected)/50",
          )}
        >
          <Icon className="size-4 shrink-0" />
          {label}
        </button>
      ))}
      <p className="mt-auto px-4 text-(--form-sub) text-xs leading-relaxed">
        Demo: practise with virtual money.
        <br />
        Real: verify your mobile with an OTP.
      </p>
    </nav>
  );
}

/**
 * Shares its props and its form object with the phone layout, so both send the same data through
 * the same submit handler. The brand in those props isn't used here, as the title bar and the side
 * pane show it.
 */
export function DesktopLoginForm({ form, onChangeServer }: LoginFormProps) {
  // Exactly one field asks for the focus: the password when the login name is already known,
  // otherwise the login name. In the password field the label and the focus come after the spread,
  // so they win over properties of the same name in passwordField. The sign-in button has to stay
  // inside the form element, because it works by submitting it.
  return (
    <form onSubmit={form.submit} className="flex min-h-0 flex-1 flex-col">
      <WindowBody>
        <WindowHeading title="Connect to account">
          Log in with the login and password from your broker.
        </WindowHeading>
        <div className="grid max-w-md gap-5">
          <div className="flex items-end gap-2">
            <ReadOnlyField label="Server" value={form.serverLabel} />
            {onChangeServer && (
              <Button variant="quiet" onClick={onChangeServer} className="h-[38px]! bg-brand/14">
                Change
              </Button>
            )}
          </div>
          <TextField
            label="Login"
            name="username"
            value={form.username}
            onChange={form.setUsername}
            placeholder="enter login"
            autoComplete="username"
            spellCheck={false}
            autoFocus={!form.isNameKnown}
          />
          <PasswordField {...form.passwordField} label="Password" autoFocus={form.isNameKnown} />
          <Switch label="Save password" checked={form.savesPassword} onChange={form.setSavesPassword} />
        </div>
      </WindowBody>
      <WindowFooter>
        <TermsLine />
        <SignInButton form={form} />
      </WindowFooter>
    </form>
  );
}
