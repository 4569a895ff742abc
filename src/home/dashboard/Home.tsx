import { useIsPhoneLayout } from "@/core/ui/breakpoints";
import { HomeDesk } from "./desk/HomeDesk";
import { HomeMobile } from "./phone/HomeMobile";
import { useDashboard } from "./useDashboard";

/** The staff's landing screen: what is happening in the accounts below the viewer. */
export default function Home() {
  const dashboard = useDashboard();
  return useIsPhoneLayout() ? <HomeMobile dashboard={dashboard} /> : <HomeDesk dashboard={dashboard} />;
}
