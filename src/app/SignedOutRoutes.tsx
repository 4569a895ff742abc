import { Suspense, useEffect } from "react";
import { Route, Routes } from "react-router";
import { authRoutes, Login } from "@/auth";
import { lazyView } from "@/core/lazy";
import { Loading } from "@/core/ui/states/Loading";
import { preloadWhenIdle } from "./preload";

const routes = authRoutes.map(({ path, load }) => ({ path, View: lazyView(load) }));

/** What follows the login loads while the visitor types. */
function SignIn() {
  useEffect(preloadWhenIdle, []);
  return <Login />;
}

export function SignedOutRoutes() {
  return (
    <Suspense fallback={<Loading />}>
      <Routes>
        {routes.map(({ path, View }) => (
          <Route key={path} path={path} element={<View />} />
        ))}
        <Route path="*" element={<SignIn />} />
      </Routes>
    </Suspense>
  );
}
