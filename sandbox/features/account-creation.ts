/*
 * Adds accounts to the tree and stores the apps that can come with new admins. A creation finds
 * the parent, checks the limits above it and passes the inherited terms and the typed fields to
 * `broker.openAccount`, which checks the login name and emits the event. An app is stored under
 * its admin's id, so access to the app is decided by access to that account. The creating
 * operations are `changes`, so they are saved without a call to `save()`.
 */
import type { AppBrandFields, NewAccount, NewAppFields } from "../../src/core/api/records.ts";
import { type Fields, isRecord, num, text } from "../../src/core/read.ts";
import { UserRole } from "../../src/core/roles.ts";
import type { Account } from "../accounts/account.ts";
import { type App, apps, PNG_PREFIX } from "../accounts/apps.ts";
import { type Level, levels } from "../accounts/levels.ts";
import { requirePermission } from "../accounts/permissions.ts";
import { termsOf } from "../accounts/profile.ts";
import type { Broker } from "../broker.ts";
import type { Feature, Operation } from "../feature.ts";
import { segments } from "../market/segments.ts";
import { hashPassword } from "../security/passwords.ts";
import { TRANSACTION_PASSWORD } from "../seeds/accounts.ts";
import { Refused, success } from "../server/answers.ts";
import { newPassword, requiredText } from "../server/validation.ts";

type LevelBelowAdmin = Exclude<Level, "admin">;

/**
 * The roles that may be the direct parent of each level. A user can do without a broker, so it
 * fits under a master as well.
 */
const parentRoles: Record<Level, UserRole[]> = {
  admin: [UserRole.owner],
  super: [UserRole.admin],
  master: [UserRole.super],
  broker: [UserRole.master],
  user: [UserRole.master, UserRole.broker],
};

function parentFor(
  level: Level,
  caller: Account,
  record: Fields<"user_id" | "broker_id">,
  broker: Broker,
): Account {
  // Without a `user_id` the parent is the caller itself.
  const named = broker.target(caller, record.user_id);
  // The broker is looked up from the named account, not from the caller, so it must be that
  // account or lie below it. For levels other than `user` a `broker_id` is ignored.
  const parent = level === "user" && record.broker_id ? broker.target(named, record.broker_id) : named;
  if (!parentRoles[level].includes(parent.type))
    throw new Refused(`This account cannot be placed under ${parent.username}.`);
  return parent;
}

/**
 * A new account counts towards the limits of its parent and of the uplines above that, so one full
 * upline is enough to refuse it.
 */
function requireRoom(broker: Broker, level: LevelBelowAdmin, parent: Account): void {
  for (const upline of [parent, ...broker.uplinesOf(parent)]) {
    // A limit of 0 means no limit. The count takes in accounts of this level at any depth: with a
    // limit of 10, the tenth is accepted (9 >= 10 is false) and the eleventh is refused.
    const limit = num(upline[`${level}_limit`]);
    if (limit > 0 && broker.below(upline).filter(({ type }) => type === levels[level]).length >= limit)
      throw new Refused(`The ${level} limit of ${upline.username} (${limit}) has been reached.`);
  }
}

/**
 * The underscore matters: `b_` names match, while `broker_limit` does not and so is not copied
 * from the parent.
 */
const isInherited = (name: string) => /^(margin|b)_/.test(name) || segments.some(({ flag }) => flag === name);

function create(broker: Broker, level: Level, caller: Account, record: NewAccount<Level>): Account {
  const parent = parentFor(level, caller, record, broker);
  if (level !== "admin") requireRoom(broker, level, parent);
  // The inherited terms are spread first, so the fields below win over them. A missing name or
  // password throws while this object is built, before anything is stored.
  return broker.openAccount(parent, {
    ...Object.fromEntries(Object.entries(termsOf(parent)).filter(([name]) => isInherited(name))),
    server: caller.server,
    type: levels[level],
    username: requiredText(record, `${level}_username`, "Please enter a username."),
    name: requiredText(record, `${level}_name`, "Please enter a name."),
    password: hashPassword(newPassword({ password: record[`${level}_password`] })),
    transactionPassword: level === "user" ? "" : hashPassword(TRANSACTION_PASSWORD),
  });
}

const creation =
  (level: LevelBelowAdmin): Operation<`create_${LevelBelowAdmin}`> =>
  ({ caller, record }, broker) => {
    // Comes before the parent lookup, so a caller without the permission learns nothing about
    // other accounts.
    requirePermission(broker, caller, `create_${level}`);
    create(broker, level, caller, record);
    return success();
  };

function readApp(broker: Broker, brand: NewAppFields): Omit<App, "id" | "server"> {
  const [app_name, domain, logo512] = [text(brand.app_name), text(brand.domain), text(brand.logo512)];
  if (!/^[a-z\d]+$/i.test(app_name)) throw new Refused("An app name consists of letters and digits.");
  // Needs at least one dot and lower case: `shop.example` passes, `localhost` and `Shop.example`
  // do not.
  if (!/^[a-z\d-]+(\.[a-z\d-]+)+$/.test(domain)) throw new Refused("This is not a valid domain.");
  if (!logo512.startsWith(PNG_PREFIX)) throw new Refused("The logo must be a PNG picture.");
  // Compares with the apps of all servers. Domains need no case folding, because the pattern above
  // admits lower case only.
  for (const other of apps(broker).values()) {
    if (other.app_name.toLowerCase() === app_name.toLowerCase() || other.domain === domain)
      throw new Refused("An app with this name or domain exists already.");
  }
  return {
    app_name,
    domain,
    logo512,
    theme_color: text(brand.theme_color),
    api_url: text(brand.api_url) || `https://new.${domain}:20049`,
    socket_url: text(brand.socket_url) || `https://new.${domain}:20200`,
  };
}

/**
 * Escapes quotes and backslashes for a single-quoted PHP string, so `it's` becomes `'it\'s'` and a
 * typed value cannot end the string early.
 */
const quoted = (value: string) => `'${value.replace(/['\\]/g, "\\$&")}'`;

function configEntry(app: App): string {
  const names = ["server", "app_name", "theme_color", "api_url", "socket_url"] as const;
  const lines = names.map((name) => `    ${quoted(name)} => ${quoted(app[name])},`);
  return [`${quoted(app.domain)} => [`, ...lines, "],"].join("\n");
}

function requireOwner({ type }: Account): void {
  if (type !== UserRole.owner) throw new Refused("Only the owner manages admins and their apps.");
}

export default {
  operations: {
    app_brand_list({ caller }, broker) {
      requireOwner(caller);
      // An app whose admin account no longer exists drops out too, since `mayActOn` is false for
      // an unknown id.
      const own = [...apps(broker).values()].filter(({ id }) => broker.mayActOn(caller, id));
      return success("", {
        data: own.toReversed().map((app): AppBrandFields => {
          // The logo is left out of the rows, and the two addresses appear only inside the `php`
          // text.
          const { id, app_name, theme_color, domain, server } = app;
          return { id, app_name, theme_color, domain, server, version: "1.0.0", php: configEntry(app) };
        }),
      });
    },
  },

  changes: {
    create_admin({ caller, record }, broker) {
      requireOwner(caller);
      const server = requiredText(record, "admin_server", "Please enter a server.");
      // Read first, so that a refused app leaves no admin behind.
      const app = isRecord(record.brand) && readApp(broker, record.brand);
      // Can still refuse, for example for a taken username. The app is stored only afterwards, so
      // no app is left without its admin.
      const { id } = create(broker, "admin", caller, record);
      if (!app) return success();
      apps(broker).set(id, { ...app, id, server });
      return success("Admin and app created successfully!", { brand: app.app_name });
    },
    create_super: creation("super"),
    create_master: creation("master"),
    create_broker: creation("broker"),
    create_user: creation("user"),
  },
} satisfies Feature;
