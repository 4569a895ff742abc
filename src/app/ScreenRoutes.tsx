/*
 * Turns the screen table into lazily loaded routes. One view is made per screen when the module
 * loads, and both the preload and the routes take it from the same map, so a screen fetched ahead
 * is the one that gets rendered. The crash boundary is keyed by path, so going to another path
 * clears a failure.
 */
import { useState } from "react";
import { Route, Routes, useLocation } from "react-router";
import { LazyBoundary, lazyView } from "@/core/lazy";
import type { UserRole } from "@/core/roles";
import { getSession } from "@/core/session/session";
import { Loading } from "@/core/ui/states/Loading";
import { NotFound } from "@/shell";
import { CrashBoundary } from "./CrashBoundary";
import { SCREENS, screensOf } from "./screens";

const views = new Map(SCREENS.map((screen) => [screen, lazyView(screen.load, { isScreen: true })]));

/** Loads the screen that a role sees after its login. */
export async function preloadStart(role: UserRole): Promise<void> {
  const start = SCREENS.find(({ path, roles }) => path === "/" && roles.includes(role));
  if (start) await views.get(start)?.preload();
}

function currentScreens() {
  const { role, profile, viewOnly } = getSession();
  return screensOf(role, profile, viewOnly);
}

/** The routes of the signed-in account: those that its profile allowed when the frame mounted, and allows by now. */
export function ScreenRoutes() {
  const [first] = useState(currentScreens);
  const { pathname } = useLocation();
  // The first list keeps a screen routed after the profile stops allowing it, so it does not
  // vanish under the user. The set removes duplicates by object identity.
  const screens = [...new Set([...first, ...currentScreens()])];
  return (
    <CrashBoundary key={pathname}>
      <LazyBoundary fallback={<Loading label="Loading page" />}>
        <Routes>
          {screens.map((screen) => {
            const View = views.get(screen);
            return (
              View && <Route key={screen.path} path={screen.path} element={<View {...screen.props} />} />
            );
          })}
          <Route path="*" element={<NotFound />} />
        </Routes>
      </LazyBoundary>
    </CrashBoundary>
  );
}
