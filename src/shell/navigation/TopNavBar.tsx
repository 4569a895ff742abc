import { useNavigate } from "react-router";
import { useBrandConfig } from "@/core/brand/brand";
import { BRAND_NAMES, type BrandFamily } from "@/core/brand/families";
import { TopNavAccountArea } from "./TopNavAccountArea";
import { TopNavMenu } from "./TopNavMenu";

/** The header of wide windows: the brand, the menus and the account. */
export function TopNavBar() {
  const navigate = useNavigate();
  return (
    <header
      data-nav-lock="true"
      className="nav-fixed-size relative flex h-[42px] shrink-0 items-center gap-3 border-line border-b bg-surface px-3"
    >
      <button type="button" title="Home" onClick={() => navigate("/")} className="shrink-0">
        <WordMark />
      </button>
      <TopNavMenu />
      <TopNavAccountArea />
    </header>
  );
}

function WordMark() {
  const { SERVER } = useBrandConfig();
  const { parts } = BRAND_NAMES[SERVER as BrandFamily] ?? BRAND_NAMES.VELMORA;
  return (
    <span className="font-extrabold text-[0.9375rem] text-ink tracking-tight">
      {parts[0]}
      <span className="text-brand">{parts[1]}</span>
    </span>
  );
}
