/*
 * Loads the permissions of one staff account, keeps those that suit its type and spreads them over
 * titled cards, each row with its own switch. A switch sends a single change, and the two buttons
 * in the header send a run over all permissions. The two ways lock each other: the buttons are
 * disabled while anything in the account's permission group is being sent, the switches while a
 * run goes on. The changes themselves and the reload after them are left to the hooks from
 * `changes`.
 */
import { Lock } from "lucide-react";
import { levelOf } from "@/core/accounts/levels";
import { PERMISSION_CARDS, PERMISSIONS } from "@/core/accounts/permission-list";
import { explain } from "@/core/api/request";
import { useIsGroupSending } from "@/core/api/submit";
import { useLoad } from "@/core/api/useLoad";
import { toast } from "@/core/toast";
import { Button } from "@/core/ui/controls/Button";
import { Switch } from "@/core/ui/controls/Switch";
import { cx } from "@/core/ui/cx";
import { Card } from "@/core/ui/display/Card";
import { PageBody } from "@/core/ui/page/Page";
import { LoadFailed } from "@/core/ui/states/LoadFailed";
import { Loading } from "@/core/ui/states/Loading";
import { type PermissionHolder, permissionGroup, useSetAllPermissions, useTogglePermission } from "./changes";
import { isListedFor, type PermissionEntry, readEntries } from "./entries";

const NOT_FOR_THIS_ACCOUNT = "Permissions are only for admin, super, master and broker.";

/** What a staff account, and everybody below it, may do. */
export default function PermissionPanel({ user_id, username, type }: PermissionHolder) {
  const holder = { user_id, username, type };
  const load = useLoad("user_permissions_get", { user_id }, { read: readEntries });
  // `isRunning` covers just the run over all permissions. It replaces the count in the heading and
  // disables every switch.
  const [setAll, isRunning] = useSetAllPermissions(holder);
  // Asks for the whole group, under whose name the single switches send too, so that no run starts
  // while one of them is under way.
  const isBusy = useIsGroupSending(permissionGroup(holder));
  if (load.isFirst) return <Loading />;
  // The data is tested before the failure, so a list that is at hand stays on screen even if
  // `load.failure` is set.
  if (!load.data) {
    // `readEntries` gives undefined for a response without a list. When there is no failure to
    // explain, the title below falls back to the same text that a refusal gets.
    const problem = load.failure && explain(load.failure, { refused: NOT_FOR_THIS_ACCOUNT });
    return <LoadFailed title={problem || NOT_FOR_THIS_ACCOUNT} onRetry={load.reload} />;
  }
  // The heading and the cards both work on this filtered list, so "3 of 9 allowed" leaves out
  // permissions that do not apply to the account's type.
  const entries = load.data.filter((entry) => isListedFor(type, entry));
  // The word used in the explanatory text; a type without a known level is simply called
  // "account".
  const role = levelOf(type)?.key ?? "account";
  return (
    <PageBody className="relative max-h-full auto-rows-max overflow-y-auto xl:grid-cols-2">
      <header className="col-span-full flex flex-wrap items-center gap-x-6 gap-y-2">
        <div className="min-w-0 flex-1 basis-80">
          <h2 className="font-semibold text-md">
            Permissions{" "}
            <span className="font-normal text-muted text-xs">
              ·{" "}
              {isRunning
                ? "changing..."
                : `${entries.filter(({ allowed }) => allowed).length} of ${entries.length} allowed`}
            </span>
          </h2>
          <p className="text-muted text-xs">
            What this {role} may change. If off, the button still shows but says "Permission not allowed".
            Accounts under this {role} lose a permission too when it is off here.
          </p>
        </div>
        <div className="flex gap-2">
          <Button disabled={isBusy} onClick={() => setAll(true)}>
            Allow all
          </Button>
          <Button disabled={isBusy} onClick={() => setAll(false)}>
            Not allow all
          </Button>
        </div>
      </header>
      {Object.entries(PERMISSION_CARDS).map(([side, cards]) => (
        <div key={side} className="grid grid-cols-1 content-start gap-3 sm:gap-4">
          {Object.entries(cards).map(([card, title]) => (
            <PermissionCard
              key={card}
              card={card}
              title={title}
              entries={entries}
              holder={holder}
              isRunning={isRunning}
            />
          ))}
        </div>
      ))}
    </PageBody>
  );
}

interface PermissionCardProps {
  card: string;
  title: string;
  entries: readonly PermissionEntry[];
  /**
   * The account whose permissions are changed, not the viewer.
   */
  holder: PermissionHolder;
  /** A run through all permissions goes on. */
  isRunning: boolean;
}

function PermissionCard({ card, title, entries, holder, isRunning }: PermissionCardProps) {
  // Order, card and help text come from `PERMISSIONS`, label and state from the loaded entries,
  // and a row needs both. If a card has three permissions and two of them are listed for the
  // account, it gets two rows; the empty array makes `flatMap` drop the third.
  const rows = Object.entries(PERMISSIONS).flatMap(([key, permission]) => {
    const entry = entries.find((listed) => listed.key === key);
    return entry && permission.card === card ? { entry, help: permission.help } : [];
  });
  // A card left without rows disappears together with its title.
  if (rows.length === 0) return null;
  return (
    <Card flush title={title}>
      <ul className="divide-y divide-line">
        {rows.map(({ entry, help }) => (
          <li
            key={entry.key}
            className={cx("flex items-center gap-3 px-4 py-2", !entry.canChange && "text-muted")}
          >
            <div className="min-w-0 flex-1">
              <p className="flex items-center gap-1.5 font-medium text-sm">
                {entry.label}
                {!entry.canChange && <Lock aria-hidden="true" className="size-3 shrink-0 text-muted" />}
              </p>
              <p className="text-muted text-xs">
                {entry.canChange ? help : "You do not have this permission yourself"}
              </p>
            </div>
            <span className={cx("shrink-0 font-semibold text-xs", entry.allowed ? "text-buy" : "text-sell")}>
              {entry.allowed ? "Allowed" : "Not allowed"}
            </span>
            <PermissionSwitch entry={entry} holder={holder} disabled={isRunning} />
          </li>
        ))}
      </ul>
    </Card>
  );
}

interface PermissionSwitchProps {
  entry: PermissionEntry;
  holder: PermissionHolder;
  /**
   * True during a run over all permissions; the switch adds its own sending state to it.
   */
  disabled: boolean;
}

function PermissionSwitch({ entry, holder, disabled }: PermissionSwitchProps) {
  // The sending state belongs to this one key, so the other switches stay usable while this change
  // is under way.
  const [toggle, isSending] = useTogglePermission(holder, entry);
  // A permission that the viewer lacks leaves the switch clickable, so that a click can give the
  // reason. It sends nothing.
  const refuse = () => toast.error(`You don't have "${entry.label}" yourself, so you cannot give it.`);
  return (
    <Switch
      label={entry.label}
      labelHidden
      className={cx("relative", !entry.canChange && "opacity-60")}
      checked={entry.allowed}
      disabled={disabled || isSending}
      onChange={entry.canChange ? toggle : refuse}
    />
  );
}
