import { useBelow } from "@/core/ui/useWindowSize";

/** The client's own lists go by the window's width alone, in the desktop shell too. */
export const useIsPhone = (): boolean => useBelow(1024);
