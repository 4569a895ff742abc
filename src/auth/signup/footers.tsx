/*
 * Supplies the line below the sign-up form for each skin. The screen looks a component up by skin
 * name and hands it the visitor's place, which starts out unknown and may stay so, hence the
 * fallback words.
 */
import { MapPin } from "lucide-react";
import type { ComponentType, ReactNode } from "react";
import { Link } from "react-router";
import { useBrandConfig } from "@/core/brand/brand";
import type { VisitorPlace } from "../sign-in/visitor";
import { FooterWords, GoldPicture } from "../steps/parts";
import type { SkinName } from "../steps/skin";

interface FooterProps {
  place: VisitorPlace;
}

function Ends({ children }: { children: ReactNode }) {
  return <div className="flex w-full items-center justify-between gap-4 sm:px-4">{children}</div>;
}

/**
 * Takes no props: this skin shows links in place of the location.
 */
function DefaultFooter() {
  return (
    <Ends>
      <span>
        <Link to="/Privacy">Privacy Policy</Link> • <Link to="/Terms">Terms of Service</Link>
      </span>
      <FooterWords rest="100% Virtual">Velmora Registration</FooterWords>
    </Ends>
  );
}

function GoldFooter({ place }: FooterProps) {
  const { APP_NAME } = useBrandConfig();
  return (
    <Ends>
      <span className="hidden sm:inline">Location: {place.city || "Active"}</span>
      <span className="flex items-center gap-2">
        <GoldPicture alt={APP_NAME} />
        <FooterWords rest="End-to-End Encrypted">{APP_NAME}</FooterWords>
      </span>
    </Ends>
  );
}

/**
 * Builds a footer component from fixed words. Call it at module level: a call during rendering
 * would give React a new component type each time and remount the footer.
 */
const placed = (words: string, rest: string, mark?: string) =>
  function PlacedFooter({ place }: FooterProps) {
    return (
      <Ends>
        <FooterWords mark={mark} rest={rest}>
          {words}
        </FooterWords>
        <span className="hidden items-center gap-1.5 sm:flex">
          <MapPin aria-hidden className="size-3.5" />
          {place.city || place.country || "Detected"}
        </span>
      </Ends>
    );
  };

/**
 * The `Record` type makes a skin without a footer a compile error.
 */
export const SIGN_UP_FOOTERS: Record<SkinName, ComponentType<FooterProps>> = {
  default: DefaultFooter,
  gold: GoldFooter,
  torvane: placed("TORVANE QUANTUM CORE", "ZERO CAPITAL RISK", "//"),
  dunmark: placed("DUNMARK HIGH-VELOCITY NETWORK", "PRACTICE PLATFORM", "//"),
  zentaro: placed("ZENTARO VIRTUAL PAPER VAULT", "SIMULATION PURPOSES"),
};
