import { Inbox } from "lucide-react";
import { useState } from "react";
import type { AccountRef } from "@/core/accounts/chain";
import { AccountDirectoryPane, DirectoryFrame } from "@/core/accounts/DirectoryFrame";
import type { Level } from "@/core/accounts/levels";
import { useSession } from "@/core/session/session";
import { ResponsiveList } from "@/core/table/ResponsiveList";
import { Button } from "@/core/ui/controls/Button";
import { cx } from "@/core/ui/cx";
import { Page } from "@/core/ui/page/Page";
import { SummaryCards } from "@/core/ui/page/SummaryCards";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { masterPl } from "@/core/valuation/tally";
import { idOf, NO_POSITIONS } from "@/portfolio";
import { listStates, Standby } from "../states";
import { LEVEL_SCREENS, type LevelScreen } from "./descriptors";
import { clientFigures, uplineFigures } from "./figures";
import { LevelPositionCard } from "./LevelPositionCard";
import { PositionFilterBar } from "./PositionFilterBar";
import { SquareOffAllButton, squareOffByCriterion } from "./SquareOffAll";
import { type LevelPositions, useLevelPositions } from "./useLevelPositions";

/** The accounts of one level that have open positions below them, and the positions of the chosen one. */
export default function PositionsByLevel({ level }: { level: Level }) {
  // The five routes render this same component: the key keeps one level's account from showing on another's screen.
  return <Screen key={level.key} screen={LEVEL_SCREENS[level.key]} />;
}

/** Unless all eight of a client's figures fit in one row. */
const FOUR_TO_A_ROW = "sm:@max-6xl:*:*:basis-1/5! @max-2xl:*:*:px-3";

/**
 * On phones, an amount stands beside its label: more positions are in sight. A label of two lines is no higher than the
 * amount, so the list below stands still when a live amount grows by a digit.
 */
const LABELS_BESIDE =
  "max-sm:*:*:flex max-sm:*:*:items-center max-sm:*:*:justify-between max-sm:*:*:gap-x-1 max-sm:*:*:py-1 max-sm:[&_dt]:leading-3 max-sm:[&_dd]:text-dense max-sm:[&_dd]:leading-6";

function Screen({ screen }: { screen: LevelScreen }) {
  const state = useLevelPositions(screen);
  const { account, book, load, filter } = state;
  const [isPaneShown, setPaneShown] = useState(true);
  const isClient = screen.lower.length === 0;
  const hasBar = isClient || load.isFirst || filter.rows.length > 0;
  return (
    <Page title={screen.title} backLabel="Go Back">
      <DirectoryFrame
        pane={<Directory screen={screen} state={state} />}
        // Without the bar there would be no button that brings the pane back.
        paneHidden={!isPaneShown && hasBar}
        tab={state.tab}
        onTab={state.setTab}
        directoryLabel={screen.directoryTab}
      >
        {account ? (
          <>
            <div className={cx(FOUR_TO_A_ROW, LABELS_BESIDE)}>
              <SummaryCards
                figures={(isClient ? clientFigures : uplineFigures)(masterPl, book ?? NO_POSITIONS)}
                isKnown={book !== undefined}
              />
            </div>
            {hasBar && (
              <PositionFilterBar
                screen={screen}
                state={state}
                account={account}
                isPaneShown={isPaneShown}
                onTogglePane={() => setPaneShown(!isPaneShown)}
              />
            )}
            <Positions screen={screen} state={state} account={account} />
          </>
        ) : (
          <Standby />
        )}
      </DirectoryFrame>
    </Page>
  );
}

interface PartProps {
  screen: LevelScreen;
  state: LevelPositions;
}

function Directory({ screen: { level, targetWord }, state }: PartProps) {
  const isViewOnly = useSession(({ viewOnly }) => viewOnly);
  return (
    <AccountDirectoryPane
      title={`${level.word} Directory`}
      directory={state.directory}
      chosenId={state.account?.id}
      onChoose={state.open}
      keepCase={level.key === "admin"}
      action={(target) =>
        // Without an id the request would name no account, and the backend might close everything.
        !isViewOnly &&
        target.id !== "" && (
          <SquareOffAllButton
            account={target}
            onClick={() => void squareOffByCriterion(target, targetWord)}
          />
        )
      }
    />
  );
}

function Positions({ screen, state, account }: PartProps & { account: AccountRef }) {
  const hasLevels = screen.lower.length > 0;
  const empty = (
    <EmptyState
      icon={<Inbox />}
      title={
        hasLevels && state.book?.positions.length
          ? "No positions match active filters"
          : "Empty logs register"
      }
      action={
        hasLevels &&
        state.isFiltered && (
          <Button variant="quiet" onClick={state.reset}>
            Reset All Filters
          </Button>
        )
      }
    />
  );
  return (
    <ResponsiveList
      // Another account's list starts at its top.
      key={account.id}
      label="Positions"
      list={state.list}
      rowKey={idOf}
      card={(position) => <LevelPositionCard position={position} screen={screen} />}
      {...listStates(state.load, { refused: screen.loadRefused, onRetry: () => state.open(), empty })}
    />
  );
}
