import type { ReactNode } from "react";
import { useIsNarrow } from "@/core/ui/breakpoints";
import { BackHeader } from "@/core/ui/page/BackHeader";
import { Page } from "@/core/ui/page/Page";
import { StyledPage } from "@/core/ui/page/StyledPage";

/** A back-office page on a desk, and a page in the brand's style on phones. */
export function BrandedOnPhones({ title, children }: { title: string; children: ReactNode }) {
  const isNarrow = useIsNarrow();
  if (!isNarrow) return <Page title={title}>{children}</Page>;
  return (
    <StyledPage>
      <BackHeader title={title} border />
      {children}
    </StyledPage>
  );
}
