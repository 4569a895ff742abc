/*
 * Checks how priceParts splits a price for display and how a SwipeRow tells taps, short swipes and
 * long swipes apart.
 */
import { cleanup, fireEvent, render, screen } from "@testing-library/react";
import { X } from "lucide-react";
import { afterEach, expect, test } from "vitest";
import { priceParts } from "./BigPrice";
import { SwipeRow } from "./SwipeRow";

afterEach(cleanup);

// The middle part is the two characters before the last decimal, and the point counts as one:
// 215.5 with 2 decimals is 215.50, split into 215, .5 and 0. Without decimals the last part is
// empty.
test.each([
  [9.876, 3, ["9.", "87", "6"]],
  [215.5, 2, ["215", ".5", "0"]],
  [123.4, 1, ["12", "3.", "4"]],
  [451, 0, ["4", "51", ""]],
])("%d with %d decimals has its pips large", (price, digits, parts) =>
  expect(priceParts(price, digits)).toEqual(parts),
);

function swipeRow() {
  const ran: string[] = [];
  const actions = ["Trade", "Chart"].map((label) => ({
    label,
    icon: X,
    className: "",
    run: () => ran.push(label),
  }));
  render(
    <SwipeRow actions={actions} onTap={() => ran.push("tap")}>
      GOLD
    </SwipeRow>,
  );
  const front = screen.getByText("GOLD");
  // A whole gesture to the left, with the click that a browser sends after the release; a real
  // swipe must not count it as a tap.
  const swipe = (distance: number) => {
    fireEvent.pointerDown(front, { clientX: 300 });
    fireEvent.pointerMove(front, { clientX: 300 - distance, buttons: 1 });
    fireEvent.pointerUp(front);
    fireEvent.click(front);
  };
  return { ran, front, swipe };
}

// 4 pixels still count as a tap, 60 spring back, 70 leave the actions open and 190 run the last
// one. With the row open, a plain tap only closes it.
test.each([
  [[4], "", ["tap"]],
  [[60], "", []],
  [[70], "translateX(-128px)", []],
  [[190], "", ["Chart"]],
  [[70, 0], "", []],
])("a row swiped by %j", (distances, transform, actions) => {
  const { ran, front, swipe } = swipeRow();
  distances.forEach(swipe);
  expect([front.style.transform, ran]).toEqual([transform, actions]);
});
