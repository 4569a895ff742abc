import { getBrandConfig } from "@/core/brand/brand";
import { DEFAULT_BRAND_CONFIG, services } from "@/core/brand/brands";
import { getPlatform } from "@/core/platform/platform";
import { failureText } from "@/core/read";

export interface Invitation {
  title: string;
  text: string;
  url: string;
}

export function invitation(): Invitation {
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

export function shareLinks({ text, url }: Invitation) {
  const message = encodeURIComponent(text);
  return {
    whatsApp: `${new URL("/send", services.whatsAppShare)}?text=${message}`,
    telegram: `${new URL("/share/url", services.telegramShare)}?url=${encodeURIComponent(url)}&text=${message}`,
    sms: `sms:?body=${message}`,
  };
}

/** Opens the device's share sheet. False when there is none or it failed; closing it is no failure. */
export async function shareInvite(content: Invitation): Promise<boolean> {
  const sheet = getPlatform().share ?? ("share" in navigator ? navigator : undefined);
  if (!sheet) return false;
  try {
    await sheet.share(content);
    return true;
  } catch (failure) {
    if (/cancel|abort/i.test(String(failure))) return true;
    console.warn("The invitation could not be shared:", failureText(failure));
    return false;
  }
}
