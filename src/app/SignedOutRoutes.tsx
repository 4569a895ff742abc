import { Suspense } from "react";
import { Route, Routes } from "react-router";
import { authRoutes } from "@/auth";
import { lazyView } from "@/core/lazy";
import { Loading } from "@/core/ui/states/Loading";

const routes = authRoutes.map(({ path, load }) => ({ path, View: lazyView(load) }));

export function SignedOutRoutes() {
  return (
    <Suspense fallback={<Loading />}>
      <Routes>
        {routes.map(({ path, View }) => (
          <Route key={path} path={path} element={<View />} />
        ))}
      </Routes>
    </Suspense>
  );
}
