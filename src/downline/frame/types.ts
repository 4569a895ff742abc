import type { ReactNode } from "react";
import type { LevelFilter } from "@/core/accounts/filter/model";
import type { Load } from "@/core/api/useLoad";
import type { List } from "@/core/table/useList";
import type { LevelChoice } from "./useLevelChoice";

/** The texts in which the staff's lists differ on a desk. */
export interface DeskTexts {
  /** `count` is the number of shown rows in brackets, or empty before the first response. */
  title: (count: string) => string;
  /** Precedes the number of shown rows. */
  badge: string;
  /** The table's accessible name. */
  label: string;
  loading: ReactNode;
  failedTitle?: string;
  empty: string;
}

export interface PhoneTexts {
  heading: string;
  filterLabel: string;
  loading: ReactNode;
  empty: string;
}

/** A screen's state, which its desk and its phone view share. */
export interface StaffListProps<Row> {
  load: Load<unknown>;
  list: List<Row>;
  filter: LevelFilter & LevelChoice;
  /** Clears the filters; undefined while there is nothing to clear. */
  onClear: (() => void) | undefined;
  card: (row: Row) => ReactNode;
}
