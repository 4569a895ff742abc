import type { Broker } from "../broker.ts";

export const PNG_PREFIX = "data:image/png;base64,";

/** An admin's white-label app. */
export interface App {
  /** The admin's id. */
  id: number;
  server: string;
  app_name: string;
  domain: string;
  theme_color: string;
  api_url: string;
  socket_url: string;
  /** A PNG data URL. */
  logo512: string;
}

export const apps = (broker: Broker) => broker.table<App>("apps");
