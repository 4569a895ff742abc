/*
 * Lets the user find one option contract and set its margin per lot. The sheet holds the
 * underlying, the query, the pick and the typed margin; the search part displays the matches and
 * reports clicks and typing back. Matches are fetched after a pause in typing, and a search that
 * has been overtaken is aborted. Changing the underlying or the query drops the pick, so the user
 * has to choose again from the new matches.
 */
import { useEffect, useState } from "react";
import type { RequestOf } from "@/core/api/contract";
import { Refusal, request, toastFailure } from "@/core/api/request";
import { formatTime } from "@/core/format/dates";
import { numberText } from "@/core/format/decimal";
import { BottomSheet } from "@/core/overlay/BottomSheet";
import { useCloseWhenSent } from "@/core/overlay/useCloseWhenSent";
import { ChipTabs } from "@/core/ui/controls/ChipTabs";
import { StyledButton } from "@/core/ui/controls/StyledButton";
import { cx } from "@/core/ui/cx";
import { DecimalField } from "@/core/ui/fields/DecimalField";
import { SearchBox } from "@/core/ui/fields/SearchBox";
import { marginText, type OptionStrike, type OptionType, readStrikes } from "./margins";
import { useSaveMargin } from "./useSaveMargin";

interface StrikeMarginSheetProps {
  type: OptionType;
  underlyings: readonly string[];
  onClose: () => void;
}

/** Sets the margin of one contract. It is open while mounted. */
export function StrikeMarginSheet({ type, underlyings, onClose }: StrikeMarginSheetProps) {
  // Taken from the list at mounting only; a later change of `underlyings` does not move the
  // choice.
  const [underlying, setUnderlying] = useState(underlyings[0] ?? "");
  const [picked, setPicked] = useState<OptionStrike>();
  const [query, setQuery] = useState("");
  const [typed, setTyped] = useState("");
  // The owner follows the pick. Before there is one, `saveStrike` returns without calling `save`.
  const [save, isSaving] = useSaveMargin({ type, underlying, symbolId: picked?.symbolId ?? "" });
  const closeWhenSent = useCloseWhenSent(onClose, [picked, typed]);
  const margin = numberText(typed);
  // A text that is no number gives `undefined`, then NaN, and NaN > 0 is false. So it blocks
  // saving just as 0 does.
  const canSave = picked !== undefined && Number(margin) > 0;

  const saveStrike = async () => {
    // Narrows both values for the calls below. The text "0" is not empty and would pass here;
    // `canSave` holds it back at the button.
    if (!picked || !margin) return;
    // Taken before the wait, so that it belongs to the pick and margin being sent.
    const close = closeWhenSent();
    const { status } = await save({
      what: `Set the sell margin per lot of ${picked.symbol} to ${marginText(Number(margin))}`,
      margin,
    });
    // With any other status the sheet stays open and keeps the entries for another try.
    if (status === "done" || status === "unknown") close();
  };
  const chips = underlyings.map((name) => ({
    label: name,
    active: name === underlying,
    // The pick has to go with its underlying, or its `symbolId` would be saved under the new name.
    // The typed margin is kept.
    onClick: () => {
      setUnderlying(name);
      setPicked(undefined);
      setQuery("");
    },
  }));

  return (
    <BottomSheet
      open
      onClose={onClose}
      title="Add strike margin"
      subtitle="Margin per 1 lot for one contract"
      footer={
        <StyledButton busy={isSaving} disabled={!canSave} onClick={saveStrike}>
          {isSaving ? "Saving…" : "Save strike margin"}
        </StyledButton>
      }
    >
      <div className="grid grid-cols-1 gap-3">
        <div className="-mx-4 lg:max-h-34 lg:overflow-y-auto lg:*:flex-wrap">
          <ChipTabs items={chips} />
        </div>
        {/* The key drops the strikes of the previous underlying at once, so none of them can be picked. */}
        <StrikeSearch
          key={underlying}
          type={type}
          underlying={underlying}
          query={query}
          picked={picked}
          onQuery={(typed) => {
            setQuery(typed);
            // The new search may hide it.
            setPicked(undefined);
          }}
          onPick={setPicked}
        />
        <DecimalField label="Margin per lot" placeholder="30000" value={typed} onChange={setTyped} />
      </div>
    </BottomSheet>
  );
}

/**
 * Milliseconds of rest before a search is sent: "55" followed within that time by "550" makes one
 * request, for "550".
 */
const SEARCH_DELAY = 300;
const SEARCH_FAILED = "Could not load strikes";

function useStrikes(type: OptionType, underlying: string, q: string) {
  const [strikes, setStrikes] = useState<OptionStrike[]>();
  /** The last finished search. Until that is the present one, no strike can be picked that it would hide. */
  const [searched, setSearched] = useState<string>();
  useEffect(() => {
    // Each search has its own controller, so the cleanup can end exactly this one.
    const search = new AbortController();
    const { signal } = search;
    const timer = setTimeout(async () => {
      const fields: RequestOf<"option_sell_strikes"> = { type, underlying, q };
      const answer = await request("option_sell_strikes", fields, { signal }).catch((failure: unknown) => {
        // A refusal carries no strikes.
        if (failure instanceof Refusal) return {};
        toastFailure(failure, { network: SEARCH_FAILED });
        return undefined;
      });
      // A newer search has taken over, or the list is gone. Going on would put old strikes under
      // the new query.
      if (signal.aborted) return;
      if (answer) setStrikes(readStrikes(answer));
      // Set after a failure as well; otherwise the list would say "Loading…" until the query
      // changed.
      setSearched(q);
    }, SEARCH_DELAY);
    // Stops the timer if the search is still waiting, and aborts the request if it is already
    // under way.
    return () => {
      clearTimeout(timer);
      search.abort();
    };
  }, [type, underlying, q]);
  // Derived by comparison, so it turns true in the same render in which `q` changes, before the
  // delay has even begun. At first `searched` is `undefined`, which differs from any query.
  return { strikes, isLoading: searched !== q };
}

interface StrikeSearchProps {
  type: OptionType;
  underlying: string;
  query: string;
  onQuery: (query: string) => void;
  picked: OptionStrike | undefined;
  onPick: (strike: OptionStrike) => void;
}

function StrikeSearch({ type, underlying, query, onQuery, picked, onPick }: StrikeSearchProps) {
  // Trimmed, so a space typed at the end starts no new search.
  const { strikes, isLoading } = useStrikes(type, underlying, query.trim());
  // `strikes` is still `undefined` if no search has brought an answer, which tells a failure from
  // an empty result.
  const noneText = strikes ? "No strikes found" : SEARCH_FAILED;
  return (
    <>
      <SearchBox label="Search strike" placeholder="55000CE" value={query} onChange={onQuery} />
      <div className="h-52 divide-y divide-line overflow-y-auto rounded-xl border border-line">
        {isLoading || !strikes?.length ? (
          <p className="grid h-full place-items-center text-muted text-sm">
            {isLoading ? "Loading…" : noneText}
          </p>
        ) : (
          strikes.map((strike) => {
            const isPicked = strike.symbolId === picked?.symbolId;
            return (
              <button
                key={strike.symbolId}
                type="button"
                aria-pressed={isPicked}
                onClick={() => onPick(strike)}
                className={cx(
                  "flex min-h-10 w-full items-center justify-between gap-3 px-3 text-left text-sm -outline-offset-2",
                  isPicked ? "bg-brand/10 text-brand" : "hover:bg-hover",
                )}
              >
                <span className="wrap-anywhere font-medium">{strike.symbol}</span>
                <span className="shrink-0 text-muted text-xs">
                  {formatTime(strike.expiry, "DD MMM")} · lot {strike.lotSize}
                </span>
              </button>
            );
          })
        )}
      </div>
    </>
  );
}
