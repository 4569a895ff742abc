import { Suspense } from "react";
import { Route, Routes } from "react-router";
import { authRoutes } from "@/auth";
import { lazyView } from "@/core/lazy";
import { Loader } from "@/core/ui/states/Loader";

const routes = authRoutes.map(({ path, load }) => ({ path, View: lazyView(load) }));

export function SignedOutRoutes() {
  return (
    <Suspense fallback={<Loader />}>
      <Routes>
        {routes.map(({ path, View }) => (
          <Route key={path} path={path} element={<View />} />
        ))}
      </Routes>
    </Suspense>
  );
}
