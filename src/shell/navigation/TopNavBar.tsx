import { Link } from "react-router";
import { WordMark } from "@/core/ui/page/WordMark";
import { TopNavAccountArea } from "./TopNavAccountArea";
import { TopNavMenu } from "./TopNavMenu";

/** The header of wide windows: the brand, the menus and the account. */
export function TopNavBar() {
  return (
    <header
      data-nav-lock="true"
      className="nav-fixed-size relative flex h-[42px] shrink-0 items-center gap-3 border-line border-b bg-surface px-3 standstill:pt-2"
    >
      <Link to="/" title="Home" className="shrink-0">
        <WordMark className="text-md" />
      </Link>
      <TopNavMenu />
      <TopNavAccountArea />
    </header>
  );
}
