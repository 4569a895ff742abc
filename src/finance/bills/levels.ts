import { LEVEL, type Level, type LevelKey, type UplineKey } from "@/core/accounts/levels";
import type { BillCountName, BillListName } from "@/core/api/records";

export interface RunningDocuments {
  /** The upline named on each page. */
  parent: UplineKey;
  /** The file names, without the date. */
  invoicesFile: string;
  overviewFile: string;
  /** The heading of the overview's account column. */
  overviewTitle: string;
}

/** What differs between the five bill screens. Their texts follow `word` and `key`. */
export interface BillLevel extends Level {
  /** The members of the response's `data`. */
  listField: BillListName;
  countField: BillCountName;
  /** Named above an account in the list, to the viewers above them. */
  uplines: readonly UplineKey[];
  searchedUplines: readonly UplineKey[];
  /** Which name comes first in the desktop list. */
  listedBy: "name" | "username";
  /** The heading of the table's account column. */
  accountTitle: string;
  /** The level in the middle of a sentence: after "Select", and after "This". */
  anAccount: string;
  thisAccount: string;
  showsPercent: boolean;
  /** Only levels that issue running bills and an overview have this. */
  running?: RunningDocuments;
}

export const BILL_LEVEL: Readonly<Record<LevelKey, BillLevel>> = {
  admin: {
    ...LEVEL.admin,
    listField: "admin_bills",
    countField: "total_admins",
    uplines: [],
    searchedUplines: [],
    listedBy: "username",
    accountTitle: "Admin",
    anAccount: "an admin",
    thisAccount: "admin",
    showsPercent: true,
  },
  super: {
    ...LEVEL.super,
    listField: "super_bills",
    countField: "total_supers",
    uplines: ["admin"],
    searchedUplines: ["admin"],
    listedBy: "username",
    accountTitle: "SUPER",
    anAccount: "an super",
    thisAccount: "Super",
    showsPercent: true,
    running: {
      parent: "admin",
      invoicesFile: "All_Supers_Running_Invoices",
      overviewFile: "SuperUser_Bills_Summary_Week",
      overviewTitle: "Super User",
    },
  },
  master: {
    ...LEVEL.master,
    listField: "master_bills",
    countField: "total_master",
    uplines: ["admin", "super"],
    searchedUplines: ["admin"],
    listedBy: "name",
    accountTitle: "MASTER",
    anAccount: "a master",
    thisAccount: "Master",
    showsPercent: true,
    running: {
      parent: "super",
      invoicesFile: "All_Master_Running_Invoices",
      overviewFile: "MasterUser_Bills_Summary_Week",
      overviewTitle: "Master User",
    },
  },
  broker: {
    ...LEVEL.broker,
    listField: "broker_bills",
    countField: "total_broker",
    uplines: ["admin", "super"],
    searchedUplines: ["admin", "super"],
    listedBy: "name",
    accountTitle: "BROKER",
    anAccount: "a broker",
    thisAccount: "Broker",
    showsPercent: false,
    running: {
      parent: "super",
      invoicesFile: "All_Broker_Running_Invoices",
      overviewFile: "Broker_Bills_Summary_Week",
      overviewTitle: "Broker",
    },
  },
  user: {
    ...LEVEL.user,
    listField: "users_bills",
    countField: "total_user",
    uplines: ["admin", "super", "master"],
    searchedUplines: [],
    listedBy: "username",
    accountTitle: "User",
    anAccount: "a user",
    thisAccount: "user",
    showsPercent: false,
  },
};

export const loadTexts = ({ key }: BillLevel) => ({
  refused: `Failed to load ${key} bills`,
  network: `Network error: Could not fetch ${key} bills`,
});
