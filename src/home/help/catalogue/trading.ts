/*
 * Holds the trading guides as plain data. The keys are guide ids, and the rules under the same ids
 * in `RULES` decide who gets a guide and when. A step's targets are tried from left to right until
 * one has a visible match, and a step without a match gets a centred bubble. Targets from
 * `onScreen` are looked for inside `main`, bare `marked` ones over the whole page. Wording that
 * differs can sit in one step with a body per layout, while steps for a single layout carry
 * `only`. The closing `satisfies` checks the entries against `GuideContents` yet keeps the exact
 * keys in the type.
 */
import { CLIENT, STAFF } from "@/core/roles";
import { marked } from "../targets";
import { type GuideContents, type GuideStep, onScreen } from "./steps";

/**
 * Spread into a step, this sets `target` and `within` together, so a row with the same index
 * outside `main` is not picked. It selects by position: the spotlight falls on whichever symbol
 * has index 0, not on a fixed one. When the list is empty nothing matches and the bubble is
 * centred, so the texts of these steps must also make sense without a spotlight. A row scrolled
 * out above or below the window still counts as visible, and is then scrolled into view.
 */
const FIRST_ROW = onScreen('[data-row-index="0"]');
/**
 * The label is listed in both spellings because an attribute selector compares the value of
 * `aria-label` with its case. The order is a preference: a visible button wins over the field,
 * wherever they stand in the page, which one selector joined by commas could not promise, as it
 * yields matches in document order. Say no button is visible but the field is: the first two
 * targets find nothing and the third takes the field. The desktop step of "add-symbol" has its own
 * list with the fields first, so that an open field gets the spotlight before the button.
 */
const ADD_BUTTON = onScreen(
  '[aria-label="Add symbol"]',
  '[aria-label="Add Symbol"]',
  'input[placeholder^="Type symbol to add"]',
);
/**
 * Used only by steps for the mobile layout; the desktop steps on editing point at a row or its
 * handle instead. In "watchlist" the step also needs `noInvestor`, since view-only logins do get
 * that guide and would otherwise read about a control they cannot use. In "remove-symbol" it goes
 * without, because the rules hide that whole guide from them. Whoever reuses this target in
 * another guide has to check which of the two cases applies.
 */
const EDIT_BUTTON = onScreen('[aria-label="Edit list"]', '[aria-label="Toggle Edit Mode"]');

/**
 * First step of both "buy-sell" and "pending-howto", so a change here shows in both. It needs no
 * `roles` or `noInvestor` of its own: the rules already limit these two guides to clients who may
 * trade, and a guide open to others would have to add them. The target is the same row in either
 * layout, only the wording differs. The guide does not open the order window, so the steps on
 * order type, quantity and side that follow have no target and show centred bubbles.
 */
const OPEN_ORDER_WINDOW: GuideStep = {
  title: "Open the order window",
  body: {
    mobile: "Tap a symbol, then New Order.",
    desktop: "Click a symbol's bid or ask price. Or select its row and press + to buy or - to sell.",
  },
  ...FIRST_ROW,
};

/** The guides to the watchlist, orders and the chart. */
export const TRADING = {
  watchlist: {
    group: "trade",
    title: "Watchlist",
    desc: "Live prices, search, add and remove",
    steps: [
      {
        title: "Search your list",
        body: "Type part of a name to find a symbol in your own list.",
        ...onScreen(
          'input[placeholder="Search symbol"]',
          'input[placeholder^="Search & add"]',
          'input[placeholder="Search symbol..."]',
        ),
      },
      {
        title: "Add a symbol",
        body: {
          mobile: "Tap the plus to find a symbol of any of your exchanges and add it.",
          desktop: "Click Add Symbol to find a symbol of any of your exchanges and add it.",
        },
        ...ADD_BUTTON,
        noInvestor: true,
      },
      {
        title: "Edit the list",
        body: "Tap here to delete symbols or drag them into another order.",
        ...EDIT_BUTTON,
        only: "mobile",
        noInvestor: true,
      },
      {
        title: "Edit the list",
        body: "Drag this handle to move a row. To delete a row, point at it and click the bin at its end.",
        ...onScreen('[data-row-index="0"] [aria-label^="Move"]'),
        only: "desktop",
        noInvestor: true,
      },
      {
        title: "One symbol, live",
        body: "Each row shows the live bid and ask.",
        action: "Tap it for New Order, Chart, MarketDepth, Details and Remove From Watchlist.",
        ...FIRST_ROW,
        only: "mobile",
      },
      {
        title: "One symbol, live",
        body: "Each row shows the live bid and ask and the day's range.",
        action: "Click a price to open the order window, or the chart if your login does not trade.",
        ...FIRST_ROW,
        only: "desktop",
      },
    ],
  },
  "add-symbol": {
    group: "trade",
    title: "Add a symbol to the watchlist",
    desc: "Find a symbol and add it to your list",
    steps: [
      {
        title: "Tap the plus",
        body: "It opens the search over all your exchanges.",
        ...ADD_BUTTON,
        only: "mobile",
      },
      {
        title: "Open the add field",
        body: "Click Add Symbol, or press Shift + A.",
        ...onScreen(
          'input[placeholder^="Type symbol to add"]',
          'input[placeholder^="Search & add"]',
          '[aria-label="Add Symbol"]',
        ),
        only: "desktop",
      },
      {
        title: "Type part of the name",
        body: "A few letters are enough. Check the exchange and the expiry of each result, since one name can have several contracts.",
      },
      {
        title: "Add it",
        body: "Press Add on the one you want. It joins your list and its live price starts at once.",
      },
    ],
  },
  "remove-symbol": {
    group: "trade",
    title: "Remove a symbol",
    desc: "Delete symbols or change their order",
    steps: [
      {
        title: "Remove one symbol",
        body: "Tap its row, then Remove From Watchlist.",
        ...FIRST_ROW,
        only: "mobile",
      },
      {
        title: "Tidy the whole list",
        body: "Tap here to give every row a delete button and a drag handle. Tap again when you are done.",
        ...EDIT_BUTTON,
        only: "mobile",
      },
      {
        title: "Remove or move a symbol",
        body: "Point at a row and click the bin at its end. Drag the handle at its start to change the order.",
        ...FIRST_ROW,
        only: "desktop",
      },
    ],
  },
  "buy-sell": {
    group: "trade",
    title: "How to buy and sell",
    desc: "Place a market order step by step",
    steps: [
      OPEN_ORDER_WINDOW,
      {
        title: "Choose a market order",
        body: {
          mobile:
            "Leave Order Type on Market Execution. Your order is then filled at once, at the current price.",
          desktop: "Leave Select Type on Market. Your order is then filled at once, at the current price.",
        },
      },
      {
        title: "Enter the quantity",
        body: "Enter a quantity, or switch to Lot and enter lots. The window shows the least and the most you can order. The position takes part of your free margin.",
      },
      {
        title: "Buy or sell",
        body: {
          mobile:
            "Tap the blue button to buy or the red one to sell. A message confirms the trade, and the position shows under Standing.",
          desktop:
            "Check that the coloured strip says BUY or SELL as you intend, then click Submit Order. A message confirms the trade, and it shows under Position.",
        },
      },
      {
        title: "Try it now",
        body: "Open a symbol's order window. The first time, it explains each of its parts.",
      },
    ],
  },
  "pending-howto": {
    group: "trade",
    title: "How to set a pending order",
    desc: "Limit and stop loss orders",
    steps: [
      OPEN_ORDER_WINDOW,
      {
        title: "Limit or stop loss",
        body: {
          mobile:
            "Set Order Type to Limit to buy below the market or sell above it. Set it to Stop Loss to buy above the market or sell below it.",
          desktop:
            "Set Select Type to Order for a limit order, which buys below the market or sells above it. Stop Loss buys above the market or sells below it.",
        },
      },
      {
        title: "Price, quantity and side",
        body: "Enter your price and the quantity, then send the order as a buy or a sell.",
      },
      {
        title: "It waits under Pending",
        body: "Your order stays here until the market reaches its price. You can cancel it until then.",
        target: marked("tab-Pending", "nav-Pending"),
      },
    ],
  },
  "order-window": {
    group: "trade",
    title: "Order window",
    desc: "Every part of the buy / sell window",
    steps: [
      {
        title: "See the chart",
        body: "Tap here to look at this symbol's chart before you trade.",
        target: marked("order-chart"),
        only: "mobile",
      },
      {
        title: "Order type",
        body: {
          mobile: "Market Execution trades at once. Limit and Stop Loss wait for the price you set.",
          desktop: "Market trades at once. Order (a limit order) and Stop Loss wait for the price you set.",
        },
        target: marked("order-type"),
      },
      {
        title: "Quantity",
        body: "Enter how much you want to trade. Qty and Lot switch between units and lots.",
        target: marked("order-qty"),
      },
      {
        title: "Price",
        body: "Enter the price at which a limit or stop loss order should trade. A market order needs none.",
        target: marked("order-limit", "order-price"),
      },
      {
        title: "Buy",
        body: "This button sends your order as a buy.",
        target: marked("order-buy", "order-side"),
        only: "mobile",
      },
      {
        title: "Sell",
        body: "This button sends it as a sell. A market order then shows under Standing, a limit or stop loss order under Pending.",
        target: marked("order-sell"),
        only: "mobile",
      },
      {
        title: "Buy or sell",
        body: "This strip shows the side of your order. Press + for buy and - for sell.",
        target: marked("order-side"),
        only: "desktop",
      },
      {
        title: "Send the order",
        body: "Click Submit Order to send it, or leave the field with Tab and press Enter. Esc closes the window without sending.",
        target: marked("order-submit"),
        only: "desktop",
      },
    ],
  },
  chart: {
    group: "trade",
    title: "Chart",
    desc: "Candles, time frames and trading from the chart",
    steps: [
      {
        title: "Choose a symbol",
        body: "Search here for the symbol you want to see.",
        ...onScreen(...marked("chart-symbol"), 'input[placeholder*="earch"]'),
      },
      {
        title: "Time frames",
        body: "Choose how much time one candle covers: 5m is five minutes, 1D a whole day.",
        ...onScreen("text:5m", "text:1m", "text:15m"),
      },
      {
        title: "Trade from the chart",
        body: "Once you have chosen a symbol, SELL and BUY below the chart open its order window.",
        ...onScreen(...marked("chart-orders"), "text^:SELL", "text^:BUY"),
        roles: CLIENT,
        noInvestor: true,
      },
      {
        title: "Trading from the chart",
        body: "Your clients have SELL and BUY buttons below their chart. Yours is for viewing only.",
        roles: STAFF,
      },
    ],
  },
} satisfies GuideContents;
