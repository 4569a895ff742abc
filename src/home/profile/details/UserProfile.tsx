/*
 * Renders the read-only page with the account's identity, server, credit and the terms of each
 * open segment. The stored profile and the freshly loaded one pass through the same reader,
 * `readPersonalDetails`, so the markup works with one shape whichever source is in use. Values
 * reach the small display components as finished strings, and an empty string is the common sign
 * for "nothing to show". Only the credit is held back until the load has delivered it.
 */
import { ChevronRight, ScrollText } from "lucide-react";
import { Link } from "react-router";
import type { AnswerOf } from "@/core/api/contract";
import { useLoad } from "@/core/api/useLoad";
import { formatTime } from "@/core/format/dates";
import { formatTrimmed } from "@/core/format/numbers";
import { isRecord } from "@/core/read";
import { useSession } from "@/core/session/session";
import { CopyButton } from "@/core/ui/controls/CopyButton";
import { Avatar } from "@/core/ui/display/Avatar";
import { Badge } from "@/core/ui/display/Badge";
import { Card } from "@/core/ui/display/Card";
import { BackHeader } from "@/core/ui/page/BackHeader";
import { StyledPage } from "@/core/ui/page/StyledPage";
import { StaleNotice } from "@/core/ui/states/StaleNotice";
import { type BrokerageMarginRow, readPersonalDetails } from "./details";

const TILES = "grid grid-cols-2 gap-4";

/**
 * An answer without a record in `data` gives undefined rather than a set of blank details, so the
 * page goes on showing the stored profile instead of emptying its tiles.
 */
const read = ({ data }: AnswerOf<"profile">) => (isRecord(data) ? readPersonalDetails(data) : undefined);

/** The signed-in account's identity and terms. The stored profile is shown until the fresh one has loaded. */
export default function UserProfile() {
  // The selector returns the whole session because the page needs its profile, username and
  // server. The server tile prefers the session's own value and turns to the profile's only when
  // that is empty.
  const session = useSession((current) => current);
  const load = useLoad("profile", {}, { read });
  // The two sources are swapped as a whole, not merged field by field: once the load has data, a
  // field missing there is blank even if the stored profile had it.
  const details = load.data ?? readPersonalDetails(session.profile);
  // Uses `||` because a missing name is read as an empty text, which `??` would let through. The
  // result also stands in for an empty full name.
  const username = details.username || session.username;
  // Read from the load and not from `details`, which may still hold the stored profile and with it
  // an old balance. Undefined becomes an empty value and so a dash, while a credit of 0 is
  // formatted like other amounts.
  const credit = load.data?.credit;
  return (
    <StyledPage>
      <BackHeader
        border
        title="Profile Info"
        right={<Badge tone={details.isDemo ? "warning" : "buy"}>{details.isDemo ? "DEMO" : "LIVE"}</Badge>}
      />
      <StaleNotice load={load} />
      <div className="mx-auto grid w-full max-w-3xl select-text grid-cols-1 gap-4 p-4 pb-10">
        <Card>
          <div className="flex items-center gap-3">
            <Avatar name={username || "D"} className="size-14! text-xl!" />
            <div className="min-w-0">
              <div className="flex items-center gap-1">
                <h2 className="truncate font-bold text-lg">{username}</h2>
                <CopyButton
                  value={username}
                  label="Copy Username"
                  successText="Copied to clipboard!"
                  checkDuration={2000}
                />
              </div>
              <div className="flex flex-wrap gap-1.5">
                <Badge tone="buy">Active Account</Badge>
                <Badge tone="brand">{details.isClient ? "User Trader" : "Trader Account"}</Badge>
              </div>
            </div>
          </div>
        </Card>
        <Card title="Personal Information">
          <dl className={TILES}>
            <Tile label="Full Name" value={details.name || username} />
            <Tile label="Mobile Number" value={details.mobile} />
            <Tile label="Email Address" value={details.email} />
            <Tile label="City / Location" value={details.city} />
          </dl>
        </Card>
        <Card title="Account Details & Security">
          <dl className={TILES}>
            <Tile label="Server Domain" value={(session.server || details.server).toUpperCase()} />
            <Tile
              label="Credit Balance"
              value={credit === undefined ? "" : formatTrimmed(credit)}
              className="text-buy"
            />
            <Tile label="Group Name" value={details.group || "Default"} />
            <Tile label="Account Created" value={formatTime(details.createdAt, "DD-MMM-YYYY HH:mm")} />
          </dl>
        </Card>
        <Card flush title="Exchange Wise Brokerage & Margin">
          <ul className="divide-y divide-line">
            {details.segments.map((row) => (
              <SegmentLine key={row.key} row={row} />
            ))}
          </ul>
        </Card>
        <Link
          to="/Rules"
          className="flex items-center gap-3 rounded-xl border border-line bg-card p-4 hover:border-brand/60"
        >
          <ScrollText aria-hidden="true" className="size-5 shrink-0 text-brand" />
          <span className="flex-1 font-semibold text-sm">
            Platform Rules & Regulations
            <span className="block font-normal text-muted text-xs">
              View trading directives, margins & risk policies
            </span>
          </span>
          <ChevronRight aria-hidden="true" className="size-4 shrink-0 text-muted" />
        </Link>
      </div>
    </StyledPage>
  );
}

/**
 * Replaces an empty value with a dash so that the grid keeps its shape. The text "0" is not empty
 * and is shown as it is.
 */
const Tile = ({ label, value, className }: { label: string; value: string; className?: string }) => (
  <div className={className}>
    <dt className="text-muted text-xs">{label}</dt>
    <dd className="wrap-anywhere font-semibold text-sm">{value || "—"}</dd>
  </div>
);

/**
 * Reuses `Tile` for both terms. The brokerage tile has a minimum width because its text varies in
 * length, which helps the margins line up from row to row.
 */
const SegmentLine = ({ row: { name, margin, brokerage } }: { row: BrokerageMarginRow }) => (
  <li className="flex items-center gap-2.5 px-4 py-2.5">
    <span className="size-2 shrink-0 rounded-full bg-buy" />
    <p className="flex-1 font-semibold text-sm">
      {name}
      <span className="block font-normal text-muted text-xs">Active Exchange</span>
    </p>
    <dl className="flex shrink-0 gap-2 text-right tabular-nums">
      <Tile label="Margin" value={margin} />
      <Tile label="Brokerage" value={brokerage} className="min-w-20 sm:min-w-28" />
    </dl>
  </li>
);
