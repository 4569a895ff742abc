/*
 * Writes the invitation text for the current brand and wraps it in links for the messaging
 * channels.
 */
import { getBrandConfig } from "@/core/brand/brand";
import { DEFAULT_BRAND_CONFIG, services } from "@/core/brand/brands";
import type { SharedLink } from "@/core/device/share";

export function invitation(): SharedLink {
  const { APP_NAME, DOMAIN } = getBrandConfig();
  const domain = DOMAIN || DEFAULT_BRAND_CONFIG.DOMAIN;
  const url = /^https?:\/\//.test(domain) ? domain : `https://${domain}`;
  const paragraphs = [
    `📈 Join me on ${APP_NAME} - The Ultimate Multi-Asset Trading Platform! 🚀`,
    "Trade Stocks, Futures, Options, Forex & Commodities in real-time paper trade with ultra-fast execution and advanced charts! ⚡",
    `🌐 Web Portal: ${url}`,
    "Start your paper trading journey today! 🎉",
  ];
  return { title: `Invite Friends to ${APP_NAME}`, text: paragraphs.join("\n\n"), url };
}

/**
 * The text is encoded because its line breaks, spaces and "&" would otherwise break or cut short
 * the query.
 */
export function shareLinks({ text, url }: SharedLink) {
  const message = encodeURIComponent(text);
  return {
    whatsApp: `${new URL("/send", services.whatsAppShare)}?text=${message}`,
    telegram: `${new URL("/share/url", services.telegramShare)}?url=${encodeURIComponent(url)}&text=${message}`,
    sms: `sms:?body=${message}`,
  };
}
