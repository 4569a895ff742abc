/*
 * Shows a notification by the means the platform offers: the phone's plugin, the desktop shell, or
 * the browser's Notification API with the service worker as a fallback. `showNotification` fills
 * in the default texts, drops an image address that is not HTTPS and hands the result to one of
 * these branches. They run inside `attempt`, so a failure is logged and callers need not catch it.
 */
import { getBrandConfig } from "../brand/brand";
import type { NotificationFields } from "../platform/bridge";
import { getPlatform } from "../platform/platform";
import { text } from "../read";
import { attempt } from "./attempt";
import { CHANNEL, createNotificationChannel } from "./permission";
import { cachedPicture, secureAddress } from "./picture";

interface NotificationRequest {
  title?: string;
  body?: string;
  /** Passed on to the platform; its `image` is shown. */
  data?: NotificationFields;
}

/** Shows a system notification; without permission it does nothing. */
export async function showNotification({ title, body, data }: NotificationRequest): Promise<void> {
  const shown = {
    title: title || "Trading Alert",
    body: body || "",
    image: secureAddress(text(data?.image)),
    data,
  };
  const { kind, shell } = getPlatform();
  await attempt("Display notification error:", async () => {
    // The shell receives only the title and body; image and data are left out on that path.
    if (kind === "phone") await showOnPhone(shown);
    else if (shell?.showNotification) shell.showNotification(shown.title, shown.body);
    else await showInBrowser(shown);
  });
}

interface Shown {
  title: string;
  body: string;
  image: string | undefined;
  data: NotificationFields | undefined;
}

async function showOnPhone({ title, body, image, data }: Shown): Promise<void> {
  // Comes before scheduling because Android does not show a notification whose channel does not
  // exist.
  await createNotificationChannel();
  const { system, notifications } = getPlatform();
  // Only iOS gets the picture as an attachment, from a local file. If the download fails, the
  // notification goes out without it.
  const picture = system === "ios" && image ? await cachedPicture(image) : undefined;
  await notifications?.schedule({
    notifications: [
      {
        id: Math.floor(Math.random() * 1_000_000),
        title,
        body,
        schedule: { at: new Date(Date.now() + 50) },
        sound: "default",
        channelId: CHANNEL.id,
        smallIcon: "ic_stat_notification",
        largeIcon: "ic_launcher",
        iconColor: getBrandConfig().THEME_COLOR,
        extra: data,
        attachments: picture ? [{ id: "symbol", url: picture }] : undefined,
      },
    ],
  });
}

async function showInBrowser({ title, body, image, data }: Shown): Promise<void> {
  if (!("Notification" in window) || Notification.permission !== "granted") return;
  const { LOGO: logo } = getBrandConfig();
  try {
    // The tag contains the current millisecond, because a notification with the same tag would
    // replace the earlier one.
    new Notification(title, {
      body,
      icon: image ?? logo,
      badge: logo,
      data,
      tag: `trading-alert-${Date.now()}`,
    });
  } catch {
    // Some phone browsers leave notifications to the page's service worker.
    const worker = await navigator.serviceWorker?.getRegistration();
    // Without a registered worker nothing is shown and no error is raised.
    await worker?.showNotification(title, { body, icon: logo, data });
  }
}
