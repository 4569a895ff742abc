import type { AppRoute } from "@/core/routes";

export const legalRoutes: AppRoute[] = [
  { path: "/Privacy", load: () => import("./Privacy") },
  { path: "/Terms", load: () => import("./Terms") },
];
