import { Lock } from "lucide-react";
import { levelOf } from "@/core/accounts/levels";
import { Button } from "@/core/ui/controls/Button";
import { Switch } from "@/core/ui/controls/Switch";
import { cx } from "@/core/ui/cx";
import { Card } from "@/core/ui/display/Card";
import { PageBody } from "@/core/ui/page/Page";
import { LoadFailed } from "@/core/ui/states/LoadFailed";
import { Loading } from "@/core/ui/states/Loading";
import { PERMISSION_GROUPS, type PermissionGroup } from "./entries";
import { type PermissionList, usePermissionList } from "./usePermissionList";

/** What a staff account, and everybody below it, may do. */
export default function PermissionPanel({ user_id, type }: { user_id: string; type: number }) {
  const list = usePermissionList(user_id, type);
  const { entries, problem, reload, busyKeys, setAll } = list;
  if (problem) return <LoadFailed title={problem} onRetry={reload} />;
  if (!entries) return <Loading />;
  const role = levelOf(type)?.key ?? "account";
  const isBusy = busyKeys.length > 0;
  return (
    <PageBody className="relative max-h-full auto-rows-max overflow-y-auto xl:grid-cols-2">
      <header className="col-span-full flex flex-wrap items-center gap-x-6 gap-y-2">
        <div className="min-w-0 flex-1 basis-80">
          <h2 className="font-semibold text-md">
            Permissions{" "}
            <span className="font-normal text-muted text-xs">
              · {entries.filter(({ allowed }) => allowed).length} of {entries.length} allowed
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
      {Object.entries(PERMISSION_GROUPS).map(([side, groups]) => (
        <div key={side} className="grid grid-cols-1 content-start gap-3 sm:gap-4">
          {groups.map((group) => (
            <Group key={group.title} group={group} list={list} />
          ))}
        </div>
      ))}
    </PageBody>
  );
}

function Group({
  group,
  list: { entries = [], busyKeys, toggle },
}: {
  group: PermissionGroup;
  list: PermissionList;
}) {
  const rows = Object.entries(group.help).flatMap(([key, help]) => {
    const entry = entries.find((listed) => listed.key === key);
    return entry ? { entry, help } : [];
  });
  if (rows.length === 0) return null;
  return (
    <Card flush title={group.title}>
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
            <Switch
              label={entry.label}
              labelHidden
              className={cx("relative", !entry.canChange && "opacity-60")}
              checked={entry.allowed}
              disabled={busyKeys.includes(entry.key)}
              onChange={() => toggle(entry)}
            />
          </li>
        ))}
      </ul>
    </Card>
  );
}
