import type { ComponentType } from "react";
import type { UserRole } from "@/core/roles";
import type { StoredProfile } from "@/core/session/session";

type Load<Props> = () => Promise<{ default: ComponentType<Props> }>;

/** Required if the component has required props, and not allowed if it has none at all. */
type PropsArgument<Props> = [keyof Props] extends [never]
  ? []
  : Partial<Props> extends Props
    ? [props?: Props]
    : [props: Props];

/** A route of the signed-in application. */
export interface Screen {
  path: string;
  roles: readonly UserRole[];
  /** Imports the screen at the first visit. */
  load: Load<object>;
  props?: object;
  /** What the account's profile must allow. */
  when?: (profile: StoredProfile, viewOnly: boolean) => boolean;
}

/** A route to a module's default export. The props are checked against the component's own. */
export function screen<Props extends object>(
  path: string,
  roles: readonly UserRole[],
  load: Load<Props>,
  ...[props]: NoInfer<PropsArgument<Props>>
): Screen {
  return { path, roles, load: load as Load<object>, props };
}

/** Routes that exist only for accounts whose profile allows them. */
export const gated = (
  when: (profile: StoredProfile, viewOnly: boolean) => boolean,
  ...screens: Screen[]
): Screen[] => screens.map((one) => ({ ...one, when }));
