import { UplineTags } from "@/core/accounts/AccountLink";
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
}

export function LevelPositionCard({ position, screen }: LevelPositionCardProps) {
  const client = position.client.username;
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
