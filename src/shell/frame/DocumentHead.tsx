import { useLayoutEffect } from "react";
import { roleLabel } from "@/core/accounts/levels";
import { useBrandConfig } from "@/core/brand/brand";
import { useSession } from "@/core/session/session";

/** The title names the logged-in account. */
export function usePageTitle(): string {
  const { APP_NAME } = useBrandConfig();
  const label = useSession(({ role }) => roleLabel(role));
  return `${label ? `${label} ` : ""}${APP_NAME} – Trading Platform`;
}

/** The one writer of the page's title, description and icons. */
export function DocumentHead() {
  const { APP_NAME, ICO, LOGO192, LOGO512 } = useBrandConfig();
  const title = usePageTitle();
  // index.html has a title of its own, which a second element would not replace.
  useLayoutEffect(() => {
    document.title = title;
  }, [title]);
  return (
    <>
      <meta name="description" content={`${APP_NAME} || Paper Trading App`} />
      <meta name="application-name" content={APP_NAME} />
      <meta name="apple-mobile-web-app-title" content={APP_NAME} />
      <meta property="og:title" content={title} />
      <meta property="og:description" content={`${APP_NAME} || Paper Trading App`} />
      <meta property="og:site_name" content={APP_NAME} />
      <link rel="icon" href={ICO} />
      <link rel="apple-touch-icon" sizes="192x192" href={LOGO192} />
      <link rel="apple-touch-icon" sizes="512x512" href={LOGO512} />
    </>
  );
}
