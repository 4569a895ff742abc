/*
 * Checks that a press is ignored on an item that has just moved or appeared among others, and
 * accepted again later. The same scenario runs over plain elements that use `useOwnPlace` and over
 * the rows of a `VirtualList`. Time comes from a mocked clock that the test advances itself.
 */
import { act, cleanup, render, screen } from "@testing-library/react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { clickAt } from "../api/testing";
import { useOwnPlace } from "./useOwnPlace";
import { VirtualList } from "./VirtualList";

let now = 0;
beforeEach(() => {
  // Long after the presses of the last test.
  now += 10_000;
  vi.spyOn(performance, "now").mockImplementation(() => now);
});
afterEach(() => {
  cleanup();
  vi.restoreAllMocks();
});

interface ListProps {
  names: string;
  onPress: (name: string) => void;
}

const Item = ({ name, place, onPress }: { name: string; place: number; onPress: ListProps["onPress"] }) => (
  <li ref={useOwnPlace<HTMLLIElement>(place)}>
    <button type="button" onClick={() => onPress(name)}>
      {name}
    </button>
  </li>
);
const Items = ({ names, onPress }: ListProps) => (
  <ul>
    {[...names].map((name, place) => (
      <Item key={name} name={name} place={place} onPress={onPress} />
    ))}
  </ul>
);

const nameOf = (name: string) => name;
/**
 * `receivedAt` takes the length of the list, so it differs at each step: 0, 3, then 5.
 */
const Rows = ({ names, onPress }: ListProps) => (
  <VirtualList items={[...names]} itemKey={nameOf} height={20} load={{ receivedAt: names.length }}>
    {(name) => (
      <button type="button" onClick={() => onPress(name)}>
        {name}
      </button>
    )}
  </VirtualList>
);

test.each([
  ["elements", Items],
  ["rows", Rows],
])(
  "%s take presses as soon as they are first shown, and none where others have just pushed them",
  async (_, List) => {
    const press = vi.fn();
    // Clicks every name in turn and returns, as one string, those whose press got through.
    const pressed = (names: string) => {
      press.mockClear();
      for (const [index, name] of [...names].entries()) clickAt(screen.getByText(name), index * 100);
      return press.mock.calls.join("");
    };
    // Starting empty puts the container on the page before it has any items, so "abc" counts as a
    // first showing.
    const { rerender } = render(<List names="" onPress={press} />);
    await act(async () => rerender(<List names="abc" onPress={press} />));
    expect(pressed("abc")).toBe("abc");
    now += 2000;
    // Only "a" keeps its place: x and y are new, b goes from 1 to 2 and c from 2 to 3.
    await act(async () => rerender(<List names="axbcy" onPress={press} />));
    expect(pressed("axbcy")).toBe("a");
    now += 2000;
    expect(pressed("axbcy")).toBe("axbcy");
  },
);
