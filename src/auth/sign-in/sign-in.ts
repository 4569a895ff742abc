import type { AnswerOf, RequestOf } from "@/core/api/contract";
import { explain, Refusal, request } from "@/core/api/request";
import { ensurePushToken } from "@/core/notifications/push";
import { showNotification } from "@/core/notifications/show";
import { isPhoneApp } from "@/core/platform/platform";
import { record, text } from "@/core/read";
import { startSession } from "@/core/session/session";
import { playSound } from "@/core/sound/sound";
import { toast } from "@/core/toast";
import { rememberAccount } from "./saved-accounts";

/** Timeout of sign-in requests. */
export const SIGN_IN_LIMIT = 25_000;

const NOT_STORED =
  "This device cannot keep your login. Let this page store data, or free some space, and try again.";

export type LoginRequest = RequestOf<"login"> & Record<"server" | "username" | "password", string>;

interface LoginOptions {
  savesPassword?: boolean;
  /** The brand whose backend gets the login; by default the one that `server` names. */
  brand?: string;
}

/**
 * Posts a login, then starts the session and adds the account to the saved ones. On any failure it rejects and changes
 * nothing.
 */
export async function logIn(
  login: LoginRequest,
  { savesPassword = true, brand = login.server }: LoginOptions = {},
): Promise<AnswerOf<"login">> {
  const answer = await request("login", login, { signal: AbortSignal.timeout(SIGN_IN_LIMIT), brand });
  const isComplete = [answer.id, answer.token, answer.type].every(
    (value) => typeof value !== "boolean" && text(value) !== "",
  );
  if (!isComplete) throw new Error("The login answer opens no session");
  // Without one in the request, such as at an account switch, the answer's may be another device's.
  const pushTokens = login.fcm_token ? [answer.fcm_token, answer.fcm, record(answer.userdata).fcm_token] : [];
  const pushToken = pushTokens.map(text).find(Boolean);
  if (!startSession(answer, { brand, pushToken })) throw new Refusal({ message: NOT_STORED });
  // A failure to save the account must not fail the login.
  await rememberAccount(answer, savesPassword ? login.password : "").catch(() => undefined);
  return answer;
}

/** A phone without push messages shows a local welcome notification. */
function welcome(answer: AnswerOf<"login">, server: string, pushToken: string): void {
  if (!isPhoneApp() || (pushToken && !pushToken.startsWith("fcm_"))) return;
  const brand = (text(answer.server) || server).toUpperCase() || "Trading";
  const body = `Welcome to ${brand}, ${text(answer.username)}! Login successful.`;
  showNotification({ title: `Welcome to ${brand}`, body });
}

/** A refusal must not stand over the first page, nor over the next refusal. */
const SUBJECTS = ["login"];

/** The whole login of the sign-in screens, from the request to the first page. True on success. */
export async function performLogin(login: LoginRequest, options: LoginOptions): Promise<boolean> {
  const { server } = login;
  try {
    const fcm = await ensurePushToken();
    const answer = await logIn({ ...login, fcm, fcm_token: fcm }, options);
    toast.dismissErrors(SUBJECTS);
    toast.success(text(answer.message) || "Successfully Logged In");
    welcome(answer, server, fcm);
    playSound("login", { server });
    return true;
  } catch (failure) {
    const texts = { refused: "Invalid Credentials", network: "Gateway Timeout. Please try again." };
    const message = explain(failure, texts);
    if (!message) return false;
    toast.dismissErrors(SUBJECTS);
    toast.error(message, { subjects: SUBJECTS });
    playSound("error", { server });
    return false;
  }
}
