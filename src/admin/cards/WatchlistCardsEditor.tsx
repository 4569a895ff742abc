import { useState } from "react";
import { useAccounts } from "@/core/accounts/directory";
import { UserRole } from "@/core/roles";
import { useSession } from "@/core/session/session";
import { Select } from "@/core/ui/fields/Select";
import { SlotsEditor } from "./SlotsEditor";

/** Chooses the cards above the watchlists of the accounts below. The top owner does so for one Admin at a time. */
export default function WatchlistCardsEditor({ onSaved }: { onSaved?: () => void }) {
  const isOwner = useSession(({ role }) => role === UserRole.owner);
  const { data: admins = [] } = useAccounts({ level: "admin", when: isOwner });
  const [adminId, setAdminId] = useState("");
  const admin = admins.find(({ id }) => id === adminId);
  return (
    <div className="grid grid-cols-1 gap-4">
      <p className="text-muted text-sm">
        Choose up to 4 symbols. They show as cards on top of the watchlist for every account under
        {isOwner ? " the selected admin" : " you"}, unless an account below sets its own. Removing a symbol
        removes its card for them too. When a contract expires, the card moves to the next live contract with
        the same name.
      </p>
      {isOwner && (
        <Select
          label="Admin"
          value={adminId}
          onChange={setAdminId}
          options={[
            { value: "", label: "Select an admin…" },
            ...admins.map(({ id, username, name }) => ({
              value: id,
              label: name ? `${username} · ${name}` : username,
            })),
          ]}
        />
      )}
      {/* The key drops one Admin's slots before another's load, so they cannot be saved under the wrong one. */}
      {(!isOwner || admin) && <SlotsEditor key={adminId} owner={admin} onSaved={onSaved} />}
    </div>
  );
}
