import { lazyView } from "@/core/fetching";

export const EditUserHost = lazyView(() => import("./frame/EditUserHost"));
