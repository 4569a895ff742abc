/*
 * Gives the cards editor a page of its own, with a back header and a limited width for wide
 * screens.
 */
import { BackHeader } from "@/core/ui/page/BackHeader";
import { StyledPage } from "@/core/ui/page/StyledPage";
import WatchlistCardsEditor from "./WatchlistCardsEditor";

export default function TopCards() {
  return (
    <StyledPage>
      <BackHeader title="Watchlist cards" />
      <div className="w-full max-w-2xl px-4 pb-6">
        <WatchlistCardsEditor />
      </div>
    </StyledPage>
  );
}
