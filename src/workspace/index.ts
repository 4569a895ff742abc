/*
 * Offers the workspace host as a lazy view, whose code is loaded through a dynamic import.
 */
import { lazyView } from "@/core/lazy";

export const EditUserHost = lazyView(() => import("./frame/EditUserHost"));
