/*
 * Small pieces from which the skins put together their footers and side panels. They keep no state
 * and take their words from the caller, except for the gold brand's name and logo, which are read
 * from its record at each render.
 */
import type { LucideIcon } from "lucide-react";
import type { ReactNode } from "react";
import { getGoldBrand } from "@/core/brand/families";

/** Footer text; the part after the mark is shown only where there is room. */
export function FooterWords({ children, mark = "•", rest }: FooterWordsProps) {
  // The blank before the mark belongs to the hidden part, so narrow windows show no trailing
  // space.
  return (
    <span>
      {children}
      <span className="hidden sm:inline">
        {" "}
        {mark} {rest}
      </span>
    </span>
  );
}

interface FooterWordsProps {
  children: ReactNode;
  mark?: string;
  rest: string;
}

export const Accent = ({ children }: { children: ReactNode }) => (
  <span className="text-brand">{children}</span>
);

export const GoldName = () => <Accent>{getGoldBrand().short}</Accent>;

/** The gold brand's logo, falling back to the application's when it fails to load. */
export function GoldPicture({ alt }: { alt: string }) {
  const useOwn = ({ currentTarget }: { currentTarget: HTMLImageElement }) => {
    // `src` reads back as a full address, so the relative path set here ends in "/logo.png"
    // afterwards. If that picture fails as well, the test stops the handler from setting it again
    // and causing errors without end.
    if (!currentTarget.src.endsWith("/logo.png")) currentTarget.src = "./logo.png";
  };
  return <img src={getGoldBrand().logo} alt={alt} onError={useOwn} className="size-5 object-contain" />;
}

/**
 * `heading` may contain marked-up words, such as an `Accent`; `badge` and `text` are plain.
 * `children` go below the text, for example `Tiles` or a few `Feature` lines.
 */
interface SidePanelProps {
  icon: LucideIcon;
  badge: string;
  heading: ReactNode;
  text: string;
  children: ReactNode;
}

/** What a wide window shows beside the card. */
export function SidePanel({ icon: Icon, badge, heading, text, children }: SidePanelProps) {
  return (
    <div className="grid gap-5">
      <p className="inline-flex items-center gap-2 justify-self-start rounded-full bg-brand/8 px-3 py-1.5 font-semibold text-brand text-xs">
        <Icon aria-hidden className="size-4" />
        {badge}
      </p>
      <h2 className="text-balance font-bold text-4xl leading-tight tracking-tight">{heading}</h2>
      <p className="text-muted leading-relaxed">{text}</p>
      {children}
    </div>
  );
}

/**
 * The title serves as the key, so titles must differ within one set.
 */
export function Tiles({ tiles }: { tiles: ReadonlyArray<readonly [title: string, note: string]> }) {
  return (
    <div className="grid grid-cols-2 gap-4">
      {tiles.map(([title, note]) => (
        <p key={title} className="rounded-xl border border-line bg-surface p-4">
          <strong className="block font-semibold">{title}</strong>
          <span className="text-muted text-sm">{note}</span>
        </p>
      ))}
    </div>
  );
}

export function Feature({ icon: Icon, children }: { icon: LucideIcon; children: string }) {
  return (
    <p className="flex items-center gap-3 font-medium text-sm">
      <Icon aria-hidden className="size-5 shrink-0 text-brand" />
      {children}
    </p>
  );
}
