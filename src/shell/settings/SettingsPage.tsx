import type { ReactNode } from "react";
import { BackHeader } from "@/core/ui/page/BackHeader";
import { StyledPage } from "@/core/ui/page/StyledPage";

/** A screen that is opened from the profile: one column, also where there is room for more. */
export function SettingsPage({ title, children }: { title: string; children: ReactNode }) {
  return (
    <StyledPage>
      <div className="mx-auto w-full max-w-xl pb-8">
        <BackHeader title={title} />
        <div className="grid gap-4 px-4 pt-2">{children}</div>
      </div>
    </StyledPage>
  );
}
