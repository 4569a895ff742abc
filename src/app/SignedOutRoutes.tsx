/*
 * Shows the visitor's screens and keeps the last one mounted while a page marked as aside is read.
 * That screen is rendered from its remembered location inside an `Activity`, which hides it and
 * keeps its state, while the aside page gets routes of its own. Paths without a route lead to the
 * sign-in page.
 */
import { Activity, useEffect, useState } from "react";
import { type Location, matchPath, Route, Routes, useLocation } from "react-router";
import { authRoutes, Login } from "@/auth";
import { LazyBoundary, lazyView } from "@/core/lazy";
import { Loading } from "@/core/ui/states/Loading";
import { preloadWhenIdle } from "./preload";

const routes = authRoutes.map(({ load, ...route }) => ({
  ...route,
  View: lazyView(load, { isScreen: !route.isAside }),
}));

const isAside = (pathname: string) =>
  routes.some((route) => route.isAside && matchPath(route.path, pathname));

/** What follows the login loads while the visitor types. */
function SignIn() {
  useEffect(preloadWhenIdle, []);
  return <Login />;
}

export function SignedOutRoutes() {
  const location = useLocation();
  // A visitor who starts on an aside page has no screen behind it until he leaves that page.
  const isReading = isAside(location.pathname);
  /** The screen behind the page that is read, where the visitor comes back to what he typed. */
  const [screen, setScreen] = useState(isReading ? undefined : location);
  // Setting state while rendering makes React render again at once with the new location. The
  // comparison keeps this from repeating endlessly.
  if (!isReading && screen !== location) setScreen(location);
  return (
    <>
      {screen && (
        <Activity mode={isReading ? "hidden" : "visible"}>
          <VisitorRoutes location={screen} />
        </Activity>
      )}
      {isReading && <VisitorRoutes location={location} />}
    </>
  );
}

function VisitorRoutes({ location }: { location: Location }) {
  return (
    <LazyBoundary fallback={<Loading />}>
      <Routes location={location}>
        {routes.map(({ path, View }) => (
          <Route key={path} path={path} element={<View />} />
        ))}
        <Route path="*" element={<SignIn />} />
      </Routes>
    </LazyBoundary>
  );
}
