/*
 * Maps `/SignUp` to its screen, imported only when `load` is called.
 */
import type { AppRoute } from "@/core/routes";

export const signupRoutes: AppRoute[] = [{ path: "/SignUp", load: () => import("./SignUp") }];
