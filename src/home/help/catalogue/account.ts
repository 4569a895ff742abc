import { CLIENT, STAFF } from "@/core/roles";
import { marked } from "../targets";
import { type GuideContents, onScreen } from "./steps";

/** The guides to one's own positions, trades, orders and statements. */
export const ACCOUNT = {
  standing: {
    group: "check",
    title: "Standing (open positions)",
    desc: "Live profit and loss, square off",
    steps: [
      {
        title: "Your open positions",
        body: "Each row shows the side, the quantity, your rate and the live rate. Its profit or loss moves with the market.",
      },
      {
        title: "Place a new order",
        body: "Tap the plus to order the symbol of your last chart.",
        ...onScreen('[aria-label="New order"]', "text:New order"),
        only: "mobile",
        noInvestor: true,
      },
      {
        title: "Place a new order",
        body: "Open Watchlist and click a symbol's bid or ask price.",
        target: marked("nav-Watchlist"),
        only: "desktop",
        noInvestor: true,
      },
      {
        title: "Square off",
        body: {
          mobile:
            "Tap here to close all your positions at the market price, or only those in profit or in loss.",
          desktop:
            "SQ OFF opens the order that closes a position. CLOSE WITH PROFIT or CLOSE WITH LOSS there closes all of it; a quantity closes a part.",
        },
        ...onScreen(
          '[title="Square off"]',
          "text:Square off",
          '[data-row-index="0"] td:last-child button',
          "text:SQ OFF",
        ),
        noInvestor: true,
      },
    ],
  },
  history: {
    group: "check",
    title: "History (trades)",
    desc: "Find any executed trade",
    steps: [
      {
        title: "Your executed trades",
        body: "Each row is one trade, with its side, quantity, rate, commission and result.",
      },
      {
        title: "Choose the dates",
        body: {
          mobile: "Switch between Today and This week with one tap.",
          desktop: "Set From and To, then click Fetch Trades.",
        },
        ...onScreen("text:This week", "text:Today", ...marked("period")),
      },
      {
        title: "Any other dates",
        body: "Tap the calendar to see the trades of any other period.",
        ...onScreen('[aria-label="Filter dates"]'),
        only: "mobile",
      },
      {
        title: "Narrow the table",
        body: "Columns hides what you do not need. Click a heading to sort by it.",
        ...onScreen("text^:Columns"),
        only: "desktop",
      },
      {
        title: "Your booked result",
        body: {
          mobile:
            "Booked P&L is the result of what you closed in these dates. The brokerage stands beside it.",
          desktop:
            "Gross P&L is the result of what you closed in these dates, after interest but before commission.",
        },
        ...onScreen("text^:Booked P&L", "text^:Booked", "text^:Gross P&L"),
      },
    ],
  },
  pending: {
    group: "check",
    title: "Pending orders",
    desc: "Modify or cancel waiting orders",
    steps: [
      {
        title: "Waiting orders",
        body: {
          mobile: "Open lists the orders that still wait for their price.",
          desktop:
            "These are your limit and stop loss orders of the chosen dates. Those that still wait show a live price.",
        },
        ...onScreen("text^:Open (", "text^:Total Pending"),
      },
      {
        title: "Executed orders",
        body: "Executed orders have reached their price and become trades.",
        ...onScreen("text^:Executed (", "text^:Executed"),
      },
      {
        title: "Rejected orders",
        body: {
          mobile: "Rejected lists the orders that were cancelled or refused, each with its reason.",
          desktop: "These orders were cancelled or refused. The Trigger column gives the reason.",
        },
        ...onScreen("text^:Rejected (", "text^:Cancelled"),
      },
      {
        title: "Change your mind",
        body: {
          mobile: "While an order waits, Modify changes its price and Cancel withdraws it.",
          desktop: "While an order waits, CANCEL withdraws it. To change it, cancel it and place a new one.",
        },
        ...onScreen(...marked("order-actions"), "text:Cancel"),
        noInvestor: true,
      },
    ],
  },
  profile: {
    group: "check",
    title: "Profile",
    desc: "Your details, exchanges, brokerage and margin",
    steps: [
      {
        title: "Your profile",
        body: "Your user name and balance are at the top. Personal Details has your name and your active exchanges.",
      },
      {
        title: "Your account number",
        body: "This is your account type and number. Press it to copy the number when support asks for it.",
        ...onScreen('[title="Copy account ID"]', "text^:Client ·"),
      },
      {
        title: "Brokerage and margin",
        body: "Personal Details also lists your brokerage and your margin for each exchange.",
      },
      {
        title: "Switch account",
        body: "Change to another account that is saved on this device.",
        ...onScreen('[aria-label="Switch account"]', '[title="Switch Account"]'),
      },
      {
        title: "Sign out",
        body: "This ends your session. Your saved accounts stay on this device.",
        ...onScreen("text:Sign out"),
      },
    ],
  },
  settlement: {
    group: "check",
    title: "Settlement (weekly bill)",
    desc: "Your bill for each week",
    steps: [
      {
        title: "Your weekly bill",
        body: "You see the week's profit or loss, the commission and the net amount to be settled.",
      },
      {
        title: "Choose the week",
        body: "Set the first and the last day, then press Apply.",
        ...onScreen("text:Apply"),
      },
      {
        title: "Save the bill",
        body: "PDF saves the bill, for you to keep or pass on.",
        ...onScreen("text:PDF", '[title="Download Bill as PDF"]', '[title="Download Velmo PDF Report"]'),
      },
    ],
  },
  ledger: {
    group: "check",
    title: "Ledger",
    desc: "Every deposit, withdrawal and bill",
    steps: [
      {
        title: "Money in and out",
        body: "Every deposit, withdrawal and weekly bill is one entry. You see what they add up to at the top.",
      },
      {
        title: "Choose the entries",
        body: "Tap the filter to see the entries of other dates.",
        ...onScreen('[aria-label="Filter"]'),
        only: "mobile",
      },
      {
        title: "All entries",
        body: "Switch All Entry on to see every entry. Switch it off for the main ones only.",
        ...onScreen('[title="Toggle All Entry"]'),
        only: "desktop",
        roles: STAFF,
      },
      {
        title: "Save your entries",
        body: "PDF saves all your entries as a statement, and Excel as a workbook.",
        ...onScreen("text:PDF"),
        only: "desktop",
        roles: CLIENT,
      },
    ],
  },
} satisfies GuideContents;
