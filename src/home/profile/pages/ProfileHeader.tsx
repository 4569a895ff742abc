/*
 * Draws the bar across the top of the profile page, with menu button, broker logo, word mark and
 * the role as a badge. The logo is dropped once its image fails to load.
 */
import { useState } from "react";
import { useBrandConfig } from "@/core/brand/brand";
import { BRAND_NAMES, logoOf, styledFamily } from "@/core/brand/families";
import { Badge } from "@/core/ui/display/Badge";
import { WordMark } from "@/core/ui/page/WordMark";
import { MenuButton } from "../../MenuButton";
import { profileRoleLabel } from "../account";

/** Whatever colours the URL chooses, name and logo are the account's own broker's. */
export function ProfileHeader({ role }: { role: number }) {
  const brand = styledFamily(useBrandConfig().SERVER);
  const logo = logoOf(brand);
  // Holds the address that failed instead of a plain flag. If the brand changes, the new logo
  // differs from it and gets its own attempt.
  const [brokenLogo, setBrokenLogo] = useState("");
  return (
    <header className="flex h-14 shrink-0 items-center gap-2.5 border-line border-b px-4 lg:h-12 lg:px-6">
      <MenuButton label="Toggle Menu" />
      {logo !== brokenLogo && (
        <img
          src={logo}
          alt={BRAND_NAMES[brand].name}
          onError={() => setBrokenLogo(logo)}
          className="size-7 rounded-md object-contain"
        />
      )}
      <h1 className="flex-1 text-lg">
        <WordMark />
      </h1>
      <span className="flex rounded bg-card">
        <Badge tone="brand">{profileRoleLabel(role).toUpperCase()}</Badge>
      </span>
    </header>
  );
}
