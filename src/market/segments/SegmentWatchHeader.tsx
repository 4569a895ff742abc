/*
 * Draws the bar above a segment's quotes: the segment's name, a search box and, depending on the
 * width, a back button or a switch between list and map. It keeps neither the search nor the view
 * itself; both come in as props, and changes go out through the callbacks.
 */
import { ChevronLeft, List, Map as MapIcon } from "lucide-react";
import { useTypedQuery } from "@/core/table/useSearch";
import { useBrandStyle } from "@/core/ui/brand-style";
import { Button } from "@/core/ui/controls/Button";
import { IconButton } from "@/core/ui/controls/IconButton";
import { SearchBox } from "@/core/ui/fields/SearchBox";

interface SegmentWatchHeaderProps {
  segment: string;
  search: string;
  onSearch: (text: string) => void;
  /**
   * Shows the back button and hides the switch between list and map.
   */
  isNarrow: boolean;
  isMap: boolean;
  /**
   * Receives the view to change to, not the current one.
   */
  onMap: (isMap: boolean) => void;
}

export function SegmentWatchHeader({
  segment,
  search,
  onSearch,
  isNarrow,
  isMap,
  onMap,
}: SegmentWatchHeaderProps) {
  const { accent, onAccent } = useBrandStyle();
  // Links the box to the page's search; the result is spread into SearchBox as its props.
  const typed = useTypedQuery(search, onSearch);
  return (
    <header className="flex h-13 shrink-0 items-center gap-2 border-line border-b bg-surface px-3">
      {isNarrow && (
        <IconButton variant="brand" label="Back" onClick={() => window.history.back()}>
          <ChevronLeft />
        </IconButton>
      )}
      <h1
        className="flex h-8 shrink-0 items-center rounded-full px-3.5 font-semibold text-xs"
        style={{ background: accent, color: onAccent }}
      >
        {segment}
      </h1>
      <span className="lg:flex-1" />
      {!isNarrow && (
        <Button
          icon={isMap ? <List className="size-4" /> : <MapIcon className="size-4" />}
          title={isMap ? "Switch to List View" : "Switch to Market Map"}
          className="text-xs! uppercase"
          onClick={() => onMap(!isMap)}
        >
          {isMap ? "List View" : "Map View"}
        </Button>
      )}
      <SearchBox
        {...typed}
        label={`Search ${segment}`}
        placeholder="Search..."
        className="min-w-0 lg:w-60!"
      />
    </header>
  );
}
