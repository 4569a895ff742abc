/*
 * Reads the support contacts from the backend's answer and saves changes to the account's own. The
 * answer holds two sets, the contacts that are shown and the account's own, and the same reader
 * handles both.
 */
import type { AnswerOf } from "@/core/api/contract";
import { withOwnChanges } from "@/core/api/own-changes";
import type { ContactFields } from "@/core/api/records";
import { request, requireRole } from "@/core/api/request";
import { type Contacts, contactLinks } from "@/core/contact-links";
import { flag, record, text } from "@/core/read";
import { STAFF } from "@/core/roles";

export interface OwnContacts extends Contacts {
  allow_below: boolean;
}

const readContacts = ({ whatsapp, telegram, phone }: ContactFields): Contacts => ({
  whatsapp: text(whatsapp),
  telegram: text(telegram),
  phone: text(phone),
});

export function readSupportContacts(answer: AnswerOf<"support_channel_get">) {
  const [shown, own] = [record(answer.contacts), record(answer.my)];
  return {
    links: contactLinks(readContacts(shown)),
    areOwn: flag(shown.from_self),
    canEdit: flag(answer.can_edit),
    own: { ...readContacts(own), allow_below: flag(own.allow_below) },
    belowLabel: text(answer.below_label),
  };
}

/** Saves what was changed since `opened`, over the contacts as they are now. */
export async function saveContacts(opened: OwnContacts, entered: OwnContacts) {
  // Checked first, so without the role neither the read nor the write is sent.
  requireRole(STAFF);
  // Reads the contacts again just before writing. If the phone number was changed on another
  // device while only Telegram was edited here, the new number survives the save.
  const { own } = readSupportContacts(await request("support_channel_get"));
  return request("support_channel_set", withOwnChanges(own, opened, entered));
}
