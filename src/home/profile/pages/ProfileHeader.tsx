import { useState } from "react";
import { useBrandConfig } from "@/core/brand/brand";
import { BRAND_NAMES, type BrandFamily } from "@/core/brand/families";
import { Badge } from "@/core/ui/display/Badge";
import { MenuButton } from "../../MenuButton";
import { profileRoleLabel } from "../account";

export function ProfileHeader({ brand, role }: { brand: BrandFamily; role: number }) {
  const { LOGO } = useBrandConfig();
  const logo = brand === "ZENTARO" ? LOGO : `./brands/${brand.toLowerCase()}.svg`;
  const [brokenLogo, setBrokenLogo] = useState("");
  const { name, parts } = BRAND_NAMES[brand];
  return (
    <header className="flex h-14 shrink-0 items-center gap-2.5 border-line border-b px-4 lg:h-12 lg:px-6">
      <MenuButton label="Toggle Menu" />
      {logo !== brokenLogo && (
        <img
          src={logo}
          alt={name}
          onError={() => setBrokenLogo(logo)}
          className="size-7 rounded-md object-contain"
        />
      )}
      <h1 className="flex-1 font-extrabold text-lg tracking-tight">
        {parts[0]}
        <span className="text-brand">{parts[1]}</span>
      </h1>
      <span className="flex rounded bg-card">
        <Badge tone="brand">{profileRoleLabel(role).toUpperCase()}</Badge>
      </span>
    </header>
  );
}
