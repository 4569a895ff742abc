/*
 * Shows the interest view inside a workspace tab, for the tab's account and without a picker.
 */
import { TabPage } from "../../TabPage";
import type { AccountTabProps } from "../account";
import { InterestView } from "./InterestView";

export default function InterestPanel({ user_id, username, name }: AccountTabProps) {
  return <InterestView Frame={TabPage} account={{ id: user_id, name: username || name || "User" }} />;
}
