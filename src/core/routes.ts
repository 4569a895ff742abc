import type { ComponentType } from "react";

/** A path of the address's fragment and its screen, the default export of a module loaded at the first visit. */
export interface AppRoute {
  path: string;
  load: () => Promise<{ default: ComponentType }>;
}
