import { apps, PNG_PREFIX } from "../accounts/apps.ts";
import type { Broker } from "../broker.ts";

/** The icon that was sent with an admin's app. */
export function uploadedLogo(broker: Broker, file: string): Buffer | undefined {
  const app = [...apps(broker).values()].find(({ app_name }) => file === `${app_name}512.png`);
  return app && Buffer.from(app.logo512.slice(PNG_PREFIX.length), "base64");
}

const colours = ["#2563EB", "#435ABD", "#0F766E", "#B45309", "#7C3AED", "#111827"];

const colourOf = (name: string) =>
  colours[[...name.toUpperCase()].reduce((sum, letter) => sum + letter.charCodeAt(0), 0) % colours.length];

/**
 * A brand's logo: its first letters on a coloured tile. The name comes from the URL, so it is reduced to letters
 * and digits.
 */
export function logoPicture(file: string): string {
  const name = file.replace(/(192|512)?\.\w+$/, "").replace(/[^A-Za-z0-9]/g, "");
  return `<svg xmlns="http://www.w3.org/2000/svg" width="512" height="512" viewBox="0 0 512 512">
<rect width="512" height="512" rx="112" fill="${colourOf(name)}"/>
<text x="256" y="338" font-family="Arial, sans-serif" font-size="240" font-weight="700" text-anchor="middle" fill="#fff">${name.slice(0, 2)}</text>
</svg>`;
}
