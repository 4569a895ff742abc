/*
 * Lists the admins' apps as cards and loads the list again while builds are under way. `useLoad`
 * fetches the answer, `readAppBrands` turns it into `AppBrand` objects, and the page picks what to
 * show from the load's state.
 */
import { ChevronLeft, Plus, Smartphone } from "lucide-react";
import { Link } from "react-router";
import { useLoad } from "@/core/api/useLoad";
import { buttonClass } from "@/core/ui/controls/Button";
import { IconButton } from "@/core/ui/controls/IconButton";
import { Page, PageBody } from "@/core/ui/page/Page";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { LoadFailed } from "@/core/ui/states/LoadFailed";
import { Loading } from "@/core/ui/states/Loading";
import { StaleNotice } from "@/core/ui/states/StaleNotice";
import { AppCard } from "./AppCard";
import { type AppBrand, readAppBrands } from "./app-brand";

/**
 * Gives 8000 as soon as one app is queued or building, and false when none is, which includes an
 * empty list.
 */
const whileBuilding = (apps: AppBrand[]) => apps.some(({ build }) => build) && 8000;

export default function AppBrands() {
  const load = useLoad(
    "app_brand_list",
    {},
    {
      read: readAppBrands,
      texts: { refused: "Could not load" },
      every: whileBuilding,
    },
  );
  // Undefined means no list has been read, while an empty array is a real answer. The first leads
  // to the loading or failure state, the second to the empty state.
  const apps = load.data;
  // The failure screen needs both a finished first load and no data. Once there are apps they stay
  // on screen, and `StaleNotice` gets the load to report on.
  return (
    <Page
      title="Admin Apps"
      // Narrow windows have the phone header's own.
      icon={
        <IconButton label="Back" className="-my-2 -ml-2 align-middle" onClick={() => window.history.back()}>
          <ChevronLeft />
        </IconButton>
      }
      subtitle="Logo, domain entry and app downloads for each admin"
      actions={
        <Link to="/CreateAdmin" className={buttonClass({ variant: "primary", size: "small" })}>
          <Plus aria-hidden="true" className="size-4 max-[359px]:hidden" />
          New admin
        </Link>
      }
    >
      {load.isFirst && <Loading />}
      {!load.isFirst && !apps && (
        <LoadFailed title="Could not load" message={load.problem} onRetry={load.reload} />
      )}
      {apps && <StaleNotice load={load} />}
      {apps?.length === 0 && (
        <EmptyState
          icon={<Smartphone />}
          title='No admin apps yet. Create an admin with "Make app for this admin" turned on.'
        />
      )}
      <PageBody className="mx-auto w-full max-w-4xl">
        {apps?.map((app) => (
          <AppCard key={app.id} app={app} />
        ))}
      </PageBody>
    </Page>
  );
}
