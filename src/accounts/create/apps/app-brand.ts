import type { AnswerOf } from "@/core/api/contract";
import type { AppBrandFields } from "@/core/api/records";
import { getBrandConfig } from "@/core/brand/brand";
import { records, text } from "@/core/read";

/** An admin's white-label app. */
export interface AppBrand {
  id: string;
  name: string;
  icon: string;
  /** Undefined unless it is a plain hexadecimal colour, since it goes into a style. */
  color: string | undefined;
  domain: string;
  server: string;
  version: string;
  /** Set while a build is waiting or running. */
  build: "queued" | "building" | undefined;
  downloads: { label: string; address: string }[];
  /** The app's entry for the backend's config.php. */
  configEntry: string;
}

const PACKAGES = [
  ["apk", "Android"],
  ["exe", "Windows"],
  ["dmg", "macOS"],
  ["dmg_intel", "macOS (Intel)"],
] as const;

/** A full web address stays as it is. Anything else is a path below the API address and cannot change its host. */
function resolveServerPath(path: string): string {
  if (!path || /^https?:/.test(path)) return path;
  return `${getBrandConfig().API_BASE_URL}/${path.replace(/^\//, "")}`;
}

function readAppBrand(row: AppBrandFields): AppBrand {
  const [name, color] = [text(row.app_name), text(row.theme_color)];
  return {
    id: text(row.id),
    name,
    icon: resolveServerPath(`/public/Logo/${encodeURIComponent(name)}512.png`),
    color: /^#[\da-f]{6}$/i.test(color) ? color : undefined,
    domain: text(row.domain),
    server: text(row.server),
    version: text(row.version),
    build: row.build_status === "queued" || row.build_status === "building" ? row.build_status : undefined,
    downloads: PACKAGES.map(([field, label]) => ({
      label,
      address: resolveServerPath(text(row[field])),
    })).filter(({ address }) => address),
    configEntry: text(row.php),
  };
}

export const readAppBrands = ({ data }: AnswerOf<"app_brand_list">): AppBrand[] =>
  records(data).map(readAppBrand);
