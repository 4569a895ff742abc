/*
 * Offers symbols for the typed text and passes the chosen one to `onPick`. A click takes the
 * symbol of its row from the live results, while Enter awaits a lookup of its own and so does not
 * depend on what is listed. The text itself belongs to the parent, which passes `query` in with
 * the other field props.
 */
import { Autocomplete } from "@base-ui/react/autocomplete";
import type { ReactNode } from "react";
import { toastFailure } from "../api/request";
import { isTextField, selectText } from "../device/text-selection";
import { SuggestionField, type SuggestionFieldProps } from "../overlay/SuggestionField";
import { toast } from "../toast";
import type { Instrument } from "./instruments";
import { SHORTEST, searchSymbol, useSymbolSearch } from "./useSymbolSearch";

const nameOf = ({ name }: Instrument): string => name;

interface SymbolFinderProps
  extends Omit<SuggestionFieldProps<Instrument>, "items" | "itemText" | "title" | "onEnter" | "children"> {
  /** The heading above the results. */
  title: (count: number) => ReactNode;
  /** Below a result's name. */
  sub: (symbol: Instrument) => ReactNode;
  /** At the end of its row. */
  mark: (symbol: Instrument) => ReactNode;
  onPick: (symbol: Instrument) => void;
}

/**
 * A symbol search field, in which the next name replaces the last. Enter picks the first result, also when it is pressed
 * before the results are there.
 */
export function SymbolFinder({ title, busy, sub, mark, onPick, ...field }: SymbolFinderProps) {
  // Read here but left in `field`, since the suggestion field needs it too.
  const { query } = field;
  const { found, isSearching } = useSymbolSearch(query);
  const pick = (symbol: Instrument) => {
    // Selecting the text lets the next typed name overwrite it. This comes before `onPick`, whose
    // handler may move the focus, and is skipped when the focus is not in a text field.
    if (isTextField(document.activeElement)) selectText(document.activeElement);
    onPick(symbol);
  };
  const pickFirst = async () => {
    // Text that is too short without its outer spaces is ignored silently, with no message.
    if (query.trim().length < SHORTEST) return;
    try {
      // This is the text at the moment of the key press: typing on during the wait changes neither
      // the lookup nor the name in the message.
      const symbol = await searchSymbol(query);
      if (symbol) onPick(symbol);
      else toast.error(`No symbol matches "${query}"`);
    } catch (failure) {
      // Also reached when `onPick` itself throws, as it is called inside the `try`.
      toastFailure(failure);
    }
  };
  return (
    <SuggestionField
      {...field}
      items={found}
      itemText={nameOf}
      busy={isSearching || busy}
      title={title(found.length)}
      onEnter={pickFirst}
    >
      {(symbol) => (
        <Autocomplete.Item
          key={symbol.symbolId}
          value={symbol}
          onClick={() => pick(symbol)}
          className="group flex min-h-11 cursor-pointer items-center gap-3 px-3 outline-none select-none data-highlighted:bg-hover"
        >
          <span className="min-w-0 flex-1">
            <span className="block truncate font-semibold text-ink text-xs uppercase group-data-highlighted:text-brand">
              {symbol.name}
            </span>
            <span className="block text-2xs text-muted">{sub(symbol)}</span>
          </span>
          {mark(symbol)}
        </Autocomplete.Item>
      )}
    </SuggestionField>
  );
}
