import type { AccountTabProps } from "../account";
import { InterestView } from "./InterestView";

export default function InterestPanel({ user_id, username, name }: AccountTabProps) {
  return (
    <div className="flex h-full min-h-0 flex-col overflow-y-auto">
      <InterestView account={{ id: user_id, name: username || name || "User" }} />
    </div>
  );
}
