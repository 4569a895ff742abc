/*
 * Keeps a table with one application per brand, filled from the brand settings at start, and lists
 * the entries of the caller's own brand to a caller of type 0.
 */
import { Refused, success } from "../answers.ts";
import { colourOf } from "../pictures.ts";
import { titled } from "../seeds.ts";
import type { Feature, Fields } from "../types.ts";

/** The white-label application of an admin. */
interface BrandApp extends Fields {
  id: number;
  /** The brand whose top owner sees it. */
  brand: string;
  app_name: string;
}

export default {
  start(broker) {
    const apps = broker.table<BrandApp>("brand_apps");
    // Existing rows are left alone, so another start does not overwrite them.
    if (apps.size > 0) return;
    broker.settings.brands.forEach(({ server, domain }, index) => {
      const app_name = titled(server);
      // The key and the id inside the row must stay equal; both count from 1 in the order of the
      // settings.
      apps.set(index + 1, {
        ...{ id: index + 1, brand: server, server, app_name, domain, theme_color: colourOf(app_name) },
        ...{ version: "1.0.0", build_status: "done", apk: "", exe: "", dmg: "", dmg_intel: "" },
        php: `'${domain}' => ['app' => '${app_name}', 'server' => '${server}'],`,
      });
    });
  },

  operations: {
    app_brand_list({ caller }, broker) {
      if (caller.type !== 0) throw new Refused("Only the top owner sees the applications.");
      const apps = [...broker.table<BrandApp>("brand_apps").values()];
      // Matches on brand but strips it from the result, where server remains.
      return success("", {
        data: apps.filter((app) => app.brand === caller.server).map(({ brand, ...shown }) => shown),
      });
    },
  },
} satisfies Feature;
