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

/** The routes of the signed-in account. Its profile gates are read once, when the frame mounts. */
export function ScreenRoutes() {
  const [screens] = useState(() => {
    const { role, profile, viewOnly } = getSession();
    return screensOf(role, profile, viewOnly);
  });
  const { pathname } = useLocation();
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
