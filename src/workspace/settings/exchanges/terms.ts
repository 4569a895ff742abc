/*
 * Decides which margin and rate fields a segment of an account has and which bounds the upline
 * sets, and turns the typed texts into a request or a refusal. storedTerms gives the texts to
 * start from, termFields picks the fields with their bounds, and checkTerms walks that same list,
 * so the form and the check cannot disagree about what is shown. After a save, savedFields maps
 * the request back to account fields. Nothing is kept between calls: a newer account or upline in
 * the subject gives new bounds.
 */
import type { Permission } from "@/core/accounts/permissions";
import type { Problem } from "@/core/api/submit";
import { readDecimal } from "@/core/format/decimal";
import { fixed } from "@/core/format/numbers";
import { text } from "@/core/read";
import type { SegmentKey } from "@/core/segments";
import type { ExchangeTerms } from "../../account/actions";
import { type AccountDetail, commissionField, type FigureField, isClient } from "../../account/detail";

export interface TermsSubject {
  key: SegmentKey;
  account: AccountDetail;
  /** Without one there are no caps and no floors. */
  upline: AccountDetail | undefined;
}

/** The texts of the dialog's fields. */
export type TypedTerms = Record<"margin" | "carry" | "commission" | "lot" | "volume" | "broker", string>;

/**
 * Without a `bound` any readable number from 0 up is accepted. `head` and `placeholder` are for
 * the form, `refusal` is the message when the value breaks the bound.
 */
export interface TermField {
  name: keyof TypedTerms;
  label: string;
  permission: Permission;
  bound?: { kind: "cap" | "floor"; value: number; head: string; placeholder: string; refusal: string };
}

/** A record without a carry margin for MCX options uses that of MCX futures. */
export const carryField = (account: AccountDetail, key: SegmentKey): FigureField =>
  key === "mcx_options" && account.margin_mcx_options_carry === undefined
    ? "margin_mcx_carry"
    : `margin_${key}_carry`;

/** Staff hold both MCX rates, since their clients can be in either mode. */
const hasTwoRates = ({ key, account }: TermsSubject): boolean => key === "mcx" && !isClient(account);

/**
 * Fills all six texts, even for fields that termFields leaves out. For MCX, `commission` repeats
 * the rate that commissionField picks for the account, next to `lot` and `volume`.
 */
export const storedTerms = ({ key, account }: TermsSubject): TypedTerms => ({
  margin: text(account[`margin_${key}`]),
  carry: text(account[carryField(account, key)]),
  commission: text(account[commissionField(account, key)]),
  lot: text(account.b_mcx_lot),
  volume: text(account.b_mcx_volume),
  broker: text(account[`bb_${key}`]),
});

/**
 * The default applies when the upline exists but has no such margin: the cap is then 0 and
 * anything above it is refused. Having no upline is different, since the callers then set no bound
 * at all.
 */
const marginCap = (head: string, value = 0): TermField["bound"] => ({
  kind: "cap",
  value,
  head: `${head}: ${text(value)}`,
  placeholder: `Max allowed: ${text(value)}`,
  refusal: `Margin cannot be higher than Master Margin limit of ${text(value)}`,
});

/**
 * A rate missing at the upline becomes a floor of 0, which refuses nothing, because checkTerms
 * turns negative numbers away before it looks at the bounds.
 */
const rateFloor = (refusal: string, value = 0): TermField["bound"] => ({
  kind: "floor",
  value,
  head: `Min Floor: ${text(value)}`,
  placeholder: `Min required: ${text(value)}`,
  refusal,
});

/**
 * The carry cap is looked up with carryField on the upline's record, not on the account's, because
 * each of the two may or may not have its own carry margin for MCX options.
 */
function marginFields({ key, account, upline }: TermsSubject): TermField[] {
  const permission = "edit_margin";
  const fields: TermField[] = [
    {
      name: "margin",
      label: "Margin / Leverage",
      permission,
      bound: upline && marginCap("Max", upline[`margin_${key}`]),
    },
    {
      name: "carry",
      label: "Carry Margin / Carry Leverage",
      permission,
      bound: upline && marginCap("Max Carry", upline[carryField(upline, key)]),
    },
  ];
  // Dropping the field here also takes it out of the check, so a carry margin above the cap cannot
  // block an account without `intraday_sq`.
  return fields.filter(({ name }) => name !== "carry" || account.intraday_sq);
}

/** The upline's rate that the account's may not be below. An upline may have one MCX rate for both modes. */
const floorOf = ({ key, account, upline }: TermsSubject): number =>
  upline?.[commissionField(account, key)] ?? upline?.[`b_${key}`] ?? 0;

function commissionFields(subject: TermsSubject): TermField[] {
  const { upline } = subject;
  const permission = "edit_brokerage";
  if (!hasTwoRates(subject)) {
    // For a client in lot mode, an upline with a `b_mcx_lot` of 10 gives a floor of 10; one that
    // has only a `b_mcx` of 8 gives 8.
    const floor = floorOf(subject);
    const refusal = `Commission cannot be lower than Master Commission rate of ${text(floor)}`;
    return [
      {
        name: "commission",
        label: "Commission Rate",
        permission,
        bound: upline && rateFloor(refusal, floor),
      },
    ];
  }
  // Staff get a floor for each rate and no plain commission field. Both fields share one refusal
  // that names both floors, so a lot rate of 9 under floors of 10 and 0.5 is answered with "10 Or
  // 0.5".
  const [lot, volume] = [upline?.b_mcx_lot ?? 0, upline?.b_mcx_volume ?? 0];
  const refusal = `MCX Commission rates cannot be lower than Master Rate of ${text(lot)} Or ${text(volume)}`;
  return [
    {
      name: "lot",
      label: "Mcx Lot Wise Commission Rate",
      permission,
      bound: upline && rateFloor(refusal, lot),
    },
    {
      name: "volume",
      label: "Mcx Volume Wise Commission Rate",
      permission,
      bound: upline && rateFloor(refusal, volume),
    },
  ];
}

/** The broker is paid out of what the account pays above the upline's rate. */
function brokerField(subject: TermsSubject, typed: TypedTerms): TermField {
  // An empty commission counts as 0 for the ceiling. An unreadable one leaves the broker's rate
  // without a bound; where the commission field is shown, it comes earlier in the list and is
  // refused first.
  const commission = readDecimal(typed.commission || "0");
  // Rounding to three decimals keeps binary fractions from spoiling the comparison. A commission
  // of 0.05 over a floor of 0.02 gives "0.030", which becomes the number 0.03, so a broker rate of
  // exactly 0.03 passes.
  const ceiling = fixed((commission ?? 0) - floorOf(subject), 3);
  return {
    name: "broker",
    label: "Broker Commission Rate",
    permission: "edit_brokerage",
    bound:
      commission === undefined
        ? undefined
        : {
            kind: "cap",
            value: Number(ceiling),
            head: `Max: ${ceiling}`,
            placeholder: `Broker sharing: ${ceiling}`,
            refusal: `Broker sharing cannot be greater than ${ceiling}`,
          },
  };
}

/** The fields that the dialog shows. Only these are checked and sent. */
export const termFields = (subject: TermsSubject, typed: TypedTerms): TermField[] => [
  ...marginFields(subject),
  ...commissionFields(subject),
  ...(subject.account.broker_id ? [brokerField(subject, typed)] : []),
];

/** The request for the typed terms, or why they cannot be saved. A field that the viewer cannot edit may be empty. */
export function checkTerms(
  subject: TermsSubject,
  typed: TypedTerms,
  can: (permission: Permission) => boolean,
): ExchangeTerms | Problem<keyof TypedTerms> {
  // A field that termFields leaves out keeps its 0 and is sent as such, whatever the account has
  // stored for it.
  const values = { margin: 0, carry: 0, commission: 0, lot: 0, volume: 0, broker: 0 };
  for (const { name, label, permission, bound } of termFields(subject, typed)) {
    // A viewer without the permission has the field disabled and could not fill it in, so its
    // empty text counts as 0. For anybody else an empty text is refused as an invalid number.
    const value = typed[name] === "" && !can(permission) ? 0 : readDecimal(typed[name]);
    // The first field that fails ends the check, so one problem is reported at a time, in the
    // order of the form.
    if (value === undefined || value < 0) return [`Please enter a valid number for ${label}.`, name];
    // A value equal to its bound passes, for caps and floors alike.
    if (bound && (bound.kind === "cap" ? value > bound.value : value < bound.value))
      return [bound.refusal, name];
    values[name] = value;
  }
  // With two rates, `commission` repeats the lot rate: staff with 12 and 0.8 send 12, 12 and 0.8.
  // A client with a rate of 12 sends 12, 0 and 0, since the other two fields were not shown.
  return {
    type: subject.key,
    margin: values.margin,
    marginCarry: values.carry,
    commission: hasTwoRates(subject) ? values.lot : values.commission,
    lot_commission: values.lot,
    volume_commission: values.volume,
    broker_sharing: values.broker,
  };
}

/**
 * Accepted terms are an object and a problem is a pair of message and field name, so testing for
 * an array tells them apart.
 */
export const isProblem = (terms: ExchangeTerms | Problem): terms is Problem => Array.isArray(terms);

/** The account's fields after these terms were saved. */
export function savedFields(subject: TermsSubject, terms: ExchangeTerms): Partial<AccountDetail> {
  const { key, account } = subject;
  // Staff have both MCX rates updated. Any other account has only the one its mode uses, so the
  // rate of the other mode stays as it was.
  const rates: Partial<AccountDetail> = hasTwoRates(subject)
    ? { b_mcx_lot: terms.lot_commission, b_mcx_volume: terms.volume_commission }
    : { [commissionField(account, key)]: terms.commission };
  // The carry margin is included only with `intraday_sq` set; otherwise the 0 sent for the hidden
  // field would replace the figure in the open account. For MCX options it goes to that segment's
  // own field, after which carryField no longer falls back to MCX futures.
  return {
    [`margin_${key}`]: terms.margin,
    ...(account.intraday_sq && { [`margin_${key}_carry`]: terms.marginCarry }),
    [`b_${key}`]: terms.commission,
    [`bb_${key}`]: terms.broker_sharing,
    ...rates,
  };
}
