/*
 * Renders the two exchange sections of the settings tab: switches that turn segments on or off,
 * and the terms of the segments that are on. Both lists pass through useAllowed, so a segment the
 * upline lacks appears in neither. The account, the permissions and `openDialog` come from the
 * settings context, so these components need its provider around them. The edit button hands the
 * whole segment to `openDialog`, which leads to the dialog of its terms.
 */
import { Globe, Zap } from "lucide-react";
import { useSubmit } from "@/core/api/submit";
import { text } from "@/core/read";
import { UserRole } from "@/core/roles";
import { type Segment, type SegmentKey, segmentsByKey } from "@/core/segments";
import { useSession } from "@/core/session/session";
import { type AccountDetail, commissionField, type FigureField, isClient } from "../../account/detail";
import { switchLock, termsLock } from "../../account/useSwitch";
import { useSettings } from "../context";
import { EditButton, Section } from "../layout";
import { AccountSwitch, switchGridClass } from "../switches/SwitchButton";
import { carryField } from "./terms";

const OTHERS: SegmentKey[] = ["comex", "sgx", "forex", "crypto", "us_stock", "dgcx", "index", "ncdex"];
/**
 * This list and the next name the same segments and differ only in the place of `nse_cash`: third
 * here, fifth there.
 */
const SWITCH_ORDER = segmentsByKey(["nse", "options", "nse_cash", "mcx", "mcx_options", ...OTHERS]);
const TERMS_ORDER = segmentsByKey(["nse", "options", "mcx", "mcx_options", "nse_cash", ...OTHERS]);

/** The segments that the upline has itself. Without an upline record only the owner sees any. */
function useAllowed(segments: readonly Segment[]): Segment[] {
  const { upline } = useSettings();
  // Read even when there is an upline and the role is not needed, because a hook must run on each
  // render.
  const isOwner = useSession(({ role }) => role === UserRole.owner);
  return segments.filter(({ flag }) => (upline ? upline[flag] : isOwner));
}

export const UserExchanges = () => (
  <Section title="User Exchanges" icon={Globe}>
    <div className={switchGridClass}>
      {useAllowed(SWITCH_ORDER).map(({ flag, name }) => (
        <AccountSwitch key={flag} field={flag} label={name.toUpperCase()} permission="exchange_status" />
      ))}
    </div>
  </Section>
);

export function ExchangeSettings() {
  const { account } = useSettings();
  // A segment needs both the upline's flag and the account's own, so switching it off above
  // removes its row here.
  const segments = useAllowed(TERMS_ORDER).filter(({ flag }) => account[flag]);
  return (
    <Section title="Exchange Settings" icon={Zap}>
      {segments.length === 0 && (
        <p className="py-6 text-center text-muted text-sm">No active exchanges configured</p>
      )}
      <ul className="grid gap-x-8 md:max-lg:grid-cols-2">
        {segments.map((segment) => (
          <SegmentTerms key={segment.flag} segment={segment} />
        ))}
      </ul>
    </Section>
  );
}

/**
 * Collects the figures of one row, leaving out those that do not apply. Margin and commission are
 * always listed, the carry margin only with `intraday_sq` set and the broker's rate only with a
 * broker, so a row has two to four figures.
 */
function figuresOf(account: AccountDetail, { flag: key, commissionUnit }: Segment) {
  // For MCX the unit follows the account's mode: "V" when `lot_volume` is set. In the other cases
  // it is the segment's own unit.
  const unit = key === "mcx" && account.lot_volume ? "V" : commissionUnit;
  // A missing figure is shown as 0.
  const figure = (field: FigureField) => text(account[field] ?? 0);
  return [
    { label: "MARGIN", value: figure(`margin_${key}`), isShown: true },
    { label: "CARRY MARGIN", value: figure(carryField(account, key)), isShown: account.intraday_sq },
    { label: "COMMISSION", value: `${figure(commissionField(account, key))} ${unit}`, isShown: true },
    { label: "BROKER", value: `${figure(`bb_${key}`)} ${unit}`, isShown: account.broker_id !== "" },
  ].filter(({ isShown }) => isShown);
}

function SegmentTerms({ segment }: { segment: Segment }) {
  const { account, permissions, openDialog } = useSettings();
  const { flag: key, name, icon } = segment;
  // Only the busy flag is used here; the saving itself happens in the terms dialog under the same
  // lock.
  const [, isChanging] = useSubmit(termsLock(account.id, key));
  // It decides whether the terms include a carry margin.
  const [, isSwitching] = useSubmit(switchLock(account.id, "intraday_sq"));
  // Both permissions are named because the dialog mixes margin fields and commission fields. Once
  // it is open, it disables each field whose own permission the viewer lacks.
  const edit = () => permissions.guard(["edit_margin", "edit_brokerage"], () => openDialog(segment));
  // The mode switch appears only in the MCX row of a client. Its label names the present mode, not
  // the one a click would lead to.
  return (
    <li aria-label={name} className="grid min-w-0 gap-2 border-line border-t pt-1.5 pb-3">
      <div className="flex items-center justify-between gap-2">
        <h4 className="flex gap-2 font-semibold text-sm">
          <span aria-hidden="true">{icon}</span>
          {name}
        </h4>
        <EditButton subject={name} busy={isChanging || isSwitching} onClick={edit} />
      </div>
      <div className="flex flex-wrap gap-1.5">
        <AccountSwitch field={`${key}_limit`} label="LIMIT" subject={name} permission="edit_limit" />
        {key === "mcx" && isClient(account) && (
          <AccountSwitch
            field="lot_volume"
            label={account.lot_volume ? "VOLUME WISE" : "LOT WISE"}
            subject={name}
            permission="edit_limit"
          />
        )}
        <AccountSwitch
          field={`${key}_mid_limit`}
          label="MID LIMIT"
          subject={name}
          permission="edit_mid_limit"
        />
      </div>
      <dl className="flex flex-wrap justify-between gap-x-2 gap-y-1">
        {figuresOf(account, segment).map(({ label, value }) => (
          <div key={label}>
            <dt className="font-medium text-3xs text-muted">{label}</dt>
            <dd className="font-semibold text-sm tabular-nums">{value}</dd>
          </div>
        ))}
      </dl>
    </li>
  );
}
