/*
 * Builds the welcome messages for new accounts and copies them to the clipboard. Staff messages
 * need only a name, a username and the brand, while a client's message also lists balance,
 * exchanges and brokerage from the client's terms. `copyWelcomeMessage` uses the terms of the list
 * row if they suffice and otherwise requests them first. Every copy ends in `copyWelcome`, which
 * reports the result in a toast.
 */
import type { AccountRef } from "@/core/accounts/chain";
import { request, SessionOver } from "@/core/api/request";
import { getBrandConfig } from "@/core/brand/brand";
import { defaultAccountPassword } from "@/core/brand/brands";
import { copyText } from "@/core/device/clipboard";
import { grouped } from "@/core/format/numbers";
import { failureText, num, record } from "@/core/read";
import { SEGMENTS } from "@/core/segments";
import { getSession } from "@/core/session/session";
import { toast } from "@/core/toast";
import type { AccountRow } from "./account-row";
import { type ClientTerms, readClientTerms, TERM_SEGMENTS, type TermSegment } from "./client-terms";

const passwordText = (server?: string) => defaultAccountPassword(server) || "-";

/**
 * The password is looked up without a server, so staff get the general one even when the session
 * names a server. The site's address falls back to the brand's domain.
 */
function staffMessage(name: string, loginLine: string, passwordLabel: string): string {
  const { APP_NAME, WEBSITE_LINK, DOMAIN } = getBrandConfig();
  return [
    "",
    `Welcome To ${APP_NAME}`,
    "",
    `Name : ${name}  `,
    loginLine,
    `${passwordLabel} : ${passwordText()}`,
    "",
    `Platform: ${WEBSITE_LINK || `https://${DOMAIN}`}`,
  ].join("\n");
}

/** What a row of a staff list copies. */
export const shortWelcome = ({ name, username }: AccountRef, roleWord: string): string =>
  staffMessage(name, `${roleWord} User Username : ${username}`, `${roleWord} User Password`);

/** What the card of a super or master copies. */
export const cardWelcome = ({ name, username }: AccountRef, roleWord: string): string =>
  staffMessage(name || username, `${roleWord} Username : ${username}`, "Password");

/**
 * Turns a zero rate into an empty one, so that `||` moves on to the next choice.
 */
const rateOf = (rate: string | undefined) => (rate === "0" ? "" : rate);

function brokerageText(terms: ClientTerms, segment: TermSegment): string {
  if (segment !== "mcx") return terms[`b_${segment}`] || "0";
  const perLot = terms.b_mcx_lot || "0";
  // An empty `lot_volume` counts as lot wise because `Number("")` is 0, but an absent one means
  // volume wise.
  const isLotWise = terms.lot_volume !== undefined && Number(terms.lot_volume) === 0;
  // A volume rate of 0 or none falls back to the lot rate: lot 40 and volume 0 print "40 (Volume
  // wise)".
  return isLotWise ? `${perLot} (Lot wise)` : `${rateOf(terms.b_mcx_volume) || perLot} (Volume wise)`;
}

function segmentLines(terms: ClientTerms): string[] {
  const lines = TERM_SEGMENTS.filter((segment) => num(terms[segment]) === 1).map((segment) => {
    const label = SEGMENTS.find(({ flag }) => flag === segment)?.longLabel;
    return `• ${label} → Brokerage: ${brokerageText(terms, segment)}`;
  });
  return lines.length > 0 ? lines : ["No Exchange Enabled"];
}

const RULE = "━".repeat(22);

/**
 * The terms win over the account for name and username. The password follows the session's server,
 * then the brand's. `parseFloat` reads the leading number, so "99999.5 INR" counts as 99999.5, and
 * text without a number prints as 0.
 */
export function clientWelcome(account: AccountRef, terms: ClientTerms): string {
  const { APP_NAME, SERVER } = getBrandConfig();
  return [
    "",
    RULE,
    `🚀 Welcome To ${APP_NAME}`,
    RULE,
    "",
    `👤 Name : ${terms.name || account.name || "-"}`,
    `🔑 Username : ${terms.username || account.username || "-"}`,
    `🔐 Password : ${passwordText(getSession().server || SERVER)}`,
    "",
    `💰 Balance : ${grouped(Number.parseFloat(terms.deposit_total ?? ""))}`,
    "",
    "📊 Active Exchanges",
    ...segmentLines(terms),
    "",
    `🌐 Auto SQ.OFF : ${num(terms.auto_sq) === 1 ? "✅ Enabled" : "❌ Disabled"} `,
    "",
    "⚠️ Please read the Rules & Regulations carefully before trading.",
    "",
    "If you face any problem, contact the upper line.",
    "",
    "We wish you all the best and happy trading! 📈",
    "",
    RULE,
    "",
  ].join("\n");
}

export async function copyWelcome(
  message: string | Promise<string>,
  copied = "Copied user message",
): Promise<void> {
  // A promise is passed on without waiting for it, so `copyText` is called during the press
  // itself. Browsers can refuse a clipboard write that starts later.
  if (await copyText(message)) toast.success(copied);
  else toast.error("Could not copy. Please try again.");
}

/** The client's terms as the backend has them, or as they are known when it does not answer. */
async function loadTerms(account: AccountRow, known: ClientTerms): Promise<ClientTerms> {
  try {
    const { data } = await request(
      "single_user",
      { user_id: account.receivedId },
      { success: { carries: ["data"] } },
    );
    // The loaded terms are spread last, so they replace the known ones.
    return { ...known, ...readClientTerms(record(data)) };
  } catch (failure) {
    // An ended session must not produce a message from partial terms, so this failure is passed
    // on. Any other failure falls back to what the row knows.
    if (failure instanceof SessionOver) throw failure;
    console.warn("Failed to fetch full user details for copy message:", failureText(failure));
    return known;
  }
}

/** Copies a client's welcome message. If the list row lacks the client's terms, they are loaded first. */
export async function copyWelcomeMessage(account: AccountRow): Promise<void> {
  const known = account.readTerms();
  // These three fields stand for all the terms: if one is undefined, the row is taken to lack
  // them. A value of 0 counts as known. An account without an id is never looked up.
  const isComplete = !account.id || ![known.nse, known.mcx, known.auto_sq].includes(undefined);
  const message = isComplete
    ? clientWelcome(account, known)
    : loadTerms(account, known).then((terms) => clientWelcome(account, terms));
  // Nobody is left to be told when the session has ended.
  await copyWelcome(message).catch(() => undefined);
}
