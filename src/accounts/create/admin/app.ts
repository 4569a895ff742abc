import type { RequestOf } from "@/core/api/contract";
import type { NewAppFields } from "@/core/api/records";
import { capitalise } from "@/core/format/text";
import type { BrandLogoSet } from "../logo/process-brand-logo";

export const SAMPLE_DOMAIN = "example.com";
const DEFAULT_COLOUR = "#435abd";

/** The white-label app as it stands in the form. */
export interface AppBlockState {
  enabled: boolean;
  appName: string;
  domain: string;
  /** Picked by hand; wins over the logo's colour. */
  color: string;
  apiUrl: string;
  socketUrl: string;
  logo: BrandLogoSet | undefined;
}

export const EMPTY_APP: AppBlockState = {
  enabled: true,
  appName: "",
  domain: "",
  color: "",
  apiUrl: "",
  socketUrl: "",
  logo: undefined,
};

/** "my-server 2" gives "MyServer2". */
export const appNameFromServer = (server: string): string =>
  server
    .toLowerCase()
    .split(/[^a-z\d]+/)
    .map(capitalise)
    .join("");

export const normaliseDomain = (typed: string): string =>
  typed
    .trim()
    .toLowerCase()
    .replace(/^https?:\/\//, "")
    .replace(/^www\./, "")
    .replace(/[/?#:].*/, "");

export const appNameOf = ({ appName }: AppBlockState, server: string) => appName || appNameFromServer(server);

export const colourOf = ({ color, logo }: AppBlockState) => color || logo?.color || DEFAULT_COLOUR;

/** What `create_admin` carries besides the login, or why it cannot be sent. */
export function adminFields(
  server: string,
  app: AppBlockState,
): { fields?: RequestOf<"create_admin">; problem?: string } {
  if (!app.enabled) return { fields: { admin_server: server } };
  if (!app.logo) return { problem: 'Pick the app logo (or turn off "Make app")' };
  const domain = normaliseDomain(app.domain);
  if (!domain.includes(".")) return { problem: `Enter the domain, for example ${SAMPLE_DOMAIN}` };
  // The name is also that of the icon's file on the server.
  const app_name = appNameOf(app, server);
  if (!app_name) return { problem: "Enter the app name, for example Dunmark" };
  const { logo, logo192, logo512, ico } = app.logo;
  const brand: NewAppFields = {
    app_name,
    domain,
    theme_color: colourOf(app),
    api_url: app.apiUrl.trim(),
    socket_url: app.socketUrl.trim(),
    build: false,
    logo,
    logo192,
    logo512,
    ico,
  };
  return { fields: { admin_server: server, brand } };
}
