/*
 * Renders forms that ask for a password and compares the `autocomplete` attributes of their
 * password inputs with a fixed list. Password managers go by this attribute when they fill in or
 * save a login. A row of the table names the view, the attributes in document order and, where
 * needed, a button that reveals the field. The helpers above the table supply the props and state
 * that some views need.
 */
import { cleanup, fireEvent, render, screen, waitFor } from "@testing-library/react";
import { type ReactNode, Suspense, useEffect } from "react";
import { MemoryRouter } from "react-router";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import CreateAccount from "@/accounts/create/CreateAccount";
import { ClientToolDialog } from "@/accounts/dialogs/tools/ClientToolDialog";
import { JobDialog } from "@/admin/symbols/jobs/JobDialog";
import { type AdminJob, jobsOn } from "@/admin/symbols/jobs/jobs";
import { DesktopLoginForm } from "@/auth/login/DesktopLoginForm";
import { PhoneLoginForm } from "@/auth/login/PhoneLoginForm";
import { useLoginForm } from "@/auth/login/useLoginForm";
import { unknownPlace } from "@/auth/sign-in/visitor";
import { StepFieldView } from "@/auth/steps/StepField";
import { LEVEL } from "@/core/accounts/levels";
import { stubBackend } from "@/core/api/testing";
import { DEFAULT_BRAND_CONFIG } from "@/core/brand/brands";
import { OverlayHost } from "@/core/overlay/OverlayHost";
import { TransactionPasswordPrompt } from "@/core/overlay/TransactionPasswordPrompt";
import { emptyDevice, storeSession } from "@/core/session/testing";
import { readDivision } from "@/finance/sharing/panel/division";
import { SharingBrokerForm } from "@/finance/sharing/panel/SharingBrokerForm";
import AddBankAccount from "@/funds/banks/AddBankAccount";
import { askAccountPassword } from "@/home/profile/switcher/ask-account-password";
import { BiometricLockView } from "@/shell/device/BiometricLockView";
import { AuthTransactionPasswordDialog } from "@/shell/gates/AuthTransactionPasswordDialog";
import { TransactionPasswordGate } from "@/shell/gates/TransactionPasswordGate";
import ChangePassword from "@/shell/settings/ChangePassword";
import { PasswordForm } from "@/terminal/phone/settings/PasswordForm";
import { TerminalContext } from "@/terminal/state/terminal";
import MTrade from "@/trading/manual/MTrade";
import { readAccountDetail } from "@/workspace/account/detail";
import { EditPasswordsDialog } from "@/workspace/settings/dialogs/EditPasswordsDialog";

beforeEach(() => storeSession({ userType: "0" }));
afterEach(() => {
  cleanup();
  emptyDevice();
  vi.unstubAllGlobals();
});

const none = () => {};
const frame = { onClose: none };
const client = readAccountDetail({ id: 7, username: "asha", type: 4 });
const row = { ...client, name: "", sharing: 1, brokerSharing: 1, balance: 900, netProfitLoss: 0 };
/**
 * The cast promises that there is a first job. With an empty list `job` would be undefined,
 * without a type error.
 */
const [job] = jobsOn("") as [AdminJob];

/**
 * A hook needs a component to run in. Both login forms are rendered from the one form state, which
 * is why their row expects two attributes.
 */
function Logins() {
  const brand = { key: "VELMORA", record: DEFAULT_BRAND_CONFIG };
  const login = {
    form: useLoginForm(brand, () => unknownPlace),
    brand: brand.record,
    onChangeServer: undefined,
  };
  return (
    <>
      <DesktopLoginForm {...login} />
      <PhoneLoginForm {...login} onOpen={none} />
    </>
  );
}

function AccountSwitch() {
  // This prompt is opened by a call, not rendered as an element. Effects of children run before
  // those of their parent, so the overlay host is mounted by then. `void` drops the result, which
  // React would otherwise take for a cleanup function.
  useEffect(() => void askAccountPassword("asha"), []);
  return <OverlayHost />;
}

/**
 * The two uses differ only in the field's name, and both must come out as a new password.
 */
const ownField = (name: "password" | "newPassword") => (
  <StepFieldView field={{ name, label: "", placeholder: "" }} value="" onChange={none} message={undefined} />
);

/**
 * Tokens of the HTML standard: the first invites a password manager to fill in a stored password,
 * the second marks one that is being chosen and should not be filled with the old one.
 */
const CURRENT = "current-password";
const NEW = "new-password";
/** Tells password managers that the field holds no login. */
const NO_LOGIN = "one-time-code";

// Number and order count as well as the values: a form that expects `[CURRENT, NEW, NEW]` fails if
// one of its three fields is missing or if a new password comes first.
test.each<[string, ReactNode, attributes: string[], press?: string]>([
  ["the login", <Logins />, [CURRENT, CURRENT]],
  ["the phone's lock", <BiometricLockView onUnlock={none} />, [CURRENT], "Use account password"],
  ["a new login", ownField("password"), [NEW]],
  ["a forgotten password", ownField("newPassword"), [NEW]],
  ["a change of the own password", <ChangePassword />, [CURRENT, NEW, NEW]],
  [
    "the same in the full-screen layout",
    <TerminalContext value={{} as never}>
      <PasswordForm onClose={none} />
    </TerminalContext>,
    [CURRENT, NEW, NEW],
  ],
  ["a switch to another account", <AccountSwitch />, [NO_LOGIN]],
  ["a new account", <CreateAccount level={LEVEL.user} />, [NO_LOGIN]],
  [
    "a new sharing broker",
    <SharingBrokerForm ownerId="7" division={readDivision({ can_edit: true })} {...frame} />,
    [NO_LOGIN],
  ],
  [
    "an account's passwords",
    <EditPasswordsDialog account={client} reload={none} {...frame} />,
    [NO_LOGIN, NO_LOGIN, NO_LOGIN],
  ],
  ["the gate after a login", <AuthTransactionPasswordDialog onPassed={none} />, [NO_LOGIN]],
  ["the owner's gate", <TransactionPasswordGate>{null}</TransactionPasswordGate>, [NO_LOGIN]],
  [
    "a guarded change",
    <TransactionPasswordPrompt isOpen title="" details="" onConfirm={none} {...frame} />,
    [NO_LOGIN],
  ],
  [
    "a client tool",
    <ClientToolDialog
      kind="clear"
      client={row}
      candidates={[]}
      drafts={new Map()}
      reload={none}
      {...frame}
    />,
    [NO_LOGIN],
  ],
  ["an admin's job", <JobDialog job={job} segment={undefined} onDone={none} {...frame} />, [NO_LOGIN]],
  ["a new bank account", <AddBankAccount />, [NO_LOGIN]],
  ["a manual trade", <MTrade />, [NO_LOGIN]],
])("the password fields of %s", async (_, view, attributes, press) => {
  // One answer serves each operation, so a view may load what it needs without a stub of its own.
  stubBackend(() => ({ error: "False", required: "1" }));
  // A view that suspends renders nothing at first, one reason why the fields are awaited below.
  render(
    <MemoryRouter>
      <Suspense>{view}</Suspense>
    </MemoryRouter>,
  );
  // `getByRole` does not wait, so this button has to be there right after the first render.
  if (press) fireEvent.click(screen.getByRole("button", { name: press }));
  await waitFor(() => {
    // The whole document is searched, so a dialog that is rendered outside the test's container is
    // found too.
    const fields = [...document.querySelectorAll("input[type=password]")];
    expect(fields.map((field) => field.getAttribute("autocomplete"))).toEqual(attributes);
  });
});
