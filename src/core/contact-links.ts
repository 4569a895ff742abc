import { type LucideIcon, MessageCircle, Phone, Send } from "lucide-react";
import { services } from "./brand/brands";

export interface Contacts {
  whatsapp: string;
  telegram: string;
  phone: string;
}

export interface ContactLink {
  label: "WhatsApp" | "Telegram" | "Call";
  Icon: LucideIcon;
  href: string;
}

const telegramPath = (contact: string): string =>
  /^\+?\d{8,15}$/.test(contact)
    ? `+${contact.replace("+", "")}`
    : encodeURIComponent(contact.replace(/^@/, ""));

/** A link for each contact that is set. Other accounts type these values, so they cannot change where a link leads. */
export function contactLinks({ whatsapp, telegram, phone }: Contacts): ContactLink[] {
  const link = (label: ContactLink["label"], Icon: LucideIcon, base: string, path: string) =>
    path ? [{ label, Icon, href: base + path }] : [];
  return [
    ...link("WhatsApp", MessageCircle, services.whatsAppChat, whatsapp.replace(/\D/g, "")),
    ...link("Telegram", Send, services.telegramChat, telegramPath(telegram.trim())),
    ...link("Call", Phone, "tel:", phone.replace(/[^\d+*#]/g, "")),
  ];
}
