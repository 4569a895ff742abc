import type { AnswerOf } from "@/core/api/contract";
import { clamp, roundTo } from "@/core/format/numbers";
import { capitalise } from "@/core/format/text";
import { flag, num, record, text } from "@/core/read";
import { readSharingBrokers, type SharingBroker, shortName } from "../sharing-broker";

/** How an account's sharing percentage is divided among its sharing brokers. */
export interface Division {
  owner: { username: string; role: string; sharing: number };
  brokers: readonly SharingBroker[];
  /** The most sharing brokers that the owner may have. */
  max: number;
  total: number;
  /** The highest percentage given to an account below the owner. */
  givenBelow: number;
  free: number;
  canEdit: boolean;
}

export function readDivision(answer: AnswerOf<"sharing_broker_list">): Division {
  const owner = record(answer.owner);
  return {
    owner: { username: text(owner.username), role: text(owner.role), sharing: num(owner.sharing) },
    brokers: readSharingBrokers(answer.brokers),
    max: num(answer.max),
    total: num(answer.total),
    givenBelow: num(answer.downline_max),
    free: num(answer.free),
    canEdit: flag(answer.can_edit),
  };
}

const PALETTE = ["#7F77DD", "#1D9E75", "#D85A30", "#378ADD", "#D4537E"];
export const brokerColor = (index: number) => PALETTE[index % PALETTE.length];

export interface Segment {
  key: number | "left";
  /** In percent of the bar. */
  width: number;
  label: string;
  title?: string;
  /** What is left over has no fill. */
  color?: string;
}

/** A narrower segment has no room for a name. */
const NAMED_ABOVE = 12;

export function barSegments({ owner: { sharing }, brokers, total }: Division): Segment[] {
  const widthOf = (percent: number) =>
    sharing > 0 ? clamp(roundTo((percent / sharing) * 100, 4), 0, 100) : 0;
  const segments = brokers.map((broker, index): Segment => {
    const { id, name, percent } = broker;
    const width = widthOf(percent);
    const label = width > NAMED_ABOVE ? `${shortName(broker)} ${percent}%` : `${percent}%`;
    return { key: id, width, label, title: `${name} ${percent}%`, color: brokerColor(index) };
  });
  const left = roundTo(sharing - total);
  return left > 0 ? [...segments, { key: "left", width: widthOf(left), label: `Left ${left}%` }] : segments;
}

/** An edited broker's own percentage is free to give again. */
export const mostToGive = ({ free }: Division, edited?: SharingBroker): number =>
  Math.max(0, roundTo(free + (edited?.percent ?? 0)));

export const sharingCaption = (role: string): string =>
  role === "broker" ? "Broker share (smallest on its users)" : `${capitalise(role)} sharing`;
