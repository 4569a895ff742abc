import { type FormEvent, useEffect, useRef, useState } from "react";
import { useAction } from "@/core/api/useAction";
import { getDeviceId } from "@/core/device/device-id";
import { isTouchScreen } from "@/core/device/focus";
import { deviceStore } from "@/core/platform/storage";
import { toast } from "@/core/toast";
import { type OpenedAccount, serverOf } from "../opening/account";
import {
  getSavedAccounts,
  isPasswordRemembered,
  mayRemember,
  rememberedPassword,
} from "../sign-in/saved-accounts";
import { type LoginRequest, performLogin } from "../sign-in/sign-in";
import { deviceWord, type VisitorPlace } from "../sign-in/visitor";
import type { SignInBrand } from "../ui/brand";

const same = (a: string, b: string) => a.trim().toLowerCase() === b.trim().toLowerCase();

/**
 * A password that the visitor need not type. It belongs to one user name and is never put into the field itself. A
 * remembered one is read only when it is used.
 */
type KnownPassword = Pick<OpenedAccount, "username"> & Partial<Pick<OpenedAccount, "password">>;

/** The initial user name: the one typed last, else the first account saved for the shown brand. */
function offeredAccount(server: string) {
  const typedLast = deviceStore.get("savedUsername") ?? "";
  const ofBrand = getSavedAccounts().filter((account) => account.server === server);
  const account = typedLast ? ofBrand.find(({ username }) => same(username, typedLast)) : ofBrand[0];
  return { username: typedLast || (account?.username ?? ""), isSaved: account !== undefined };
}

/** State and actions shared by the desktop and phone login forms. */
export function useLoginForm({ key, record }: SignInBrand, place: () => VisitorPlace) {
  const { SERVER } = record;
  const [offered] = useState(() => offeredAccount(SERVER));
  const [username, setUsername] = useState(offered.username);
  const [known, setKnown] = useState<KnownPassword>();
  /** Undefined until the first key, which replaces a known password. */
  const [typed, setTyped] = useState<string>();
  const [savesPassword, setSavesPassword] = useState(mayRemember);
  const [opened, setOpened] = useState<OpenedAccount>();

  useEffect(() => {
    deviceStore.set("metaSavePw", savesPassword ? "1" : "0");
  }, [savesPassword]);

  useEffect(() => {
    if (!offered.isSaved || !mayRemember()) return;
    const { username } = offered;
    isPasswordRemembered(username).then((isRemembered) => isRemembered && setKnown({ username }));
  }, [offered]);

  const isKnown = typed === undefined && known !== undefined && same(username, known.username);

  const isDemo = opened?.kind === "demo" && same(username, opened.username);

  const field = useRef<HTMLInputElement>(null);
  const [signIn, isLoading] = useAction(async () => {
    const password = isKnown ? (known.password ?? (await rememberedPassword(known.username))) : typed;
    if (!username.trim() || !password) {
      field.current?.focus();
      return toast.error(isKnown ? "Enter your password" : "Credentials required");
    }
    const { ip, ...position } = place();
    const device = deviceWord();
    deviceStore.set("savedUsername", username);
    const login: LoginRequest = {
      server: isDemo ? opened.server || "DEMO" : key,
      username,
      password,
      device,
      devicename: device,
      devicetype: device,
      deviceid: await getDeviceId(),
      deviceip: ip,
      ...position,
    };
    const isSignedIn = await performLogin(login, { savesPassword, brand: key });
    // After a press on the button the password is typed again, unless the user name is being corrected already.
    if (!isSignedIn && !isTouchScreen() && !document.activeElement?.matches("input")) field.current?.focus();
  });

  return {
    username,
    setUsername,
    passwordField: {
      ref: field,
      name: "password",
      value: typed ?? "",
      onChange: setTyped,
      autoComplete: "current-password",
      placeholder: isKnown ? "••••••••" : "enter password",
      "data-filled": isKnown || undefined,
    },
    savesPassword,
    setSavesPassword,
    /** Decides which field gets the focus when the form opens. */
    isNameKnown: offered.username !== "",
    opened,
    /** Fills the form with a new account's credentials. */
    fillIn(account: OpenedAccount) {
      setOpened(account);
      setUsername(account.username);
      setKnown(account);
      setTyped(undefined);
    },
    serverLabel: serverOf(isDemo ? "demo" : "real", SERVER),
    isLoading,
    canSubmit: username.trim() !== "" && (isKnown || Boolean(typed)),
    submit(event: FormEvent) {
      event.preventDefault();
      signIn();
    },
  };
}

export type LoginForm = ReturnType<typeof useLoginForm>;
