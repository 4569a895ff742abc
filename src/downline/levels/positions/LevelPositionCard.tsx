import { UplineTags } from "@/core/accounts/AccountLink";
import type { AccountRef } from "@/core/accounts/chain";
import { dateText } from "@/core/format/periods";
import { masterPl } from "@/core/valuation/tally";
import type { Position } from "@/portfolio";
import { ClientName } from "../../frame/cards";
import { PositionLines } from "../../positions/cards";
import { ExitRate, squareOffAction } from "./columns";
import type { LevelScreen } from "./descriptors";

interface LevelPositionCardProps {
  position: Position;
  screen: LevelScreen;
  account: AccountRef;
}

export function LevelPositionCard({ position, screen, account }: LevelPositionCardProps) {
  // Only on the client screen is the chosen account the position's owner.
  const client = position.client.username || (screen.lower.length === 0 ? account.username : "");
  return (
    <PositionLines
      position={position}
      tally={masterPl}
      term={dateText(position.expiry, "DD-MMM").toUpperCase()}
      exitRate={<ExitRate position={position} />}
      action={squareOffAction(screen)}
    >
      {client && <ClientName>{client}</ClientName>}
      <UplineTags plain row={position} levels={screen.cardTags} />
    </PositionLines>
  );
}
