import { type ComponentType, Suspense, useState } from "react";
import { Route, Routes, useLocation } from "react-router";
import { lazyView } from "@/core/fetching";
import { getSession } from "@/core/session/session";
import { Loader } from "@/core/ui/states/Loader";
import { NotFound } from "@/shell";
import { ComingScreen } from "./ComingScreen";
import { CrashBoundary } from "./CrashBoundary";
import { SCREENS, type Screen, screensOf } from "./screens";

const views = new Map<Screen, ComponentType<object>>(
  SCREENS.map((screen) => [
    screen,
    screen.load ? lazyView(screen.load as () => Promise<{ default: ComponentType<object> }>) : ComingScreen,
  ]),
);

/** The screens of the account's role; what its profile allows is read once, when the frame is drawn. */
export default function ScreenRoutes() {
  const [screens] = useState(() => {
    const { role, profile } = getSession();
    return screensOf(role, profile);
  });
  const { pathname } = useLocation();
  return (
    <CrashBoundary key={pathname}>
      <Suspense fallback={<Loader />}>
        <Routes>
          {screens.flatMap((screen) => {
            const View = views.get(screen) ?? ComingScreen;
            return screen.paths.map((path) => (
              <Route key={path} path={path} element={<View {...screen.props} />} />
            ));
          })}
          <Route path="*" element={<NotFound />} />
        </Routes>
      </Suspense>
    </CrashBoundary>
  );
}
