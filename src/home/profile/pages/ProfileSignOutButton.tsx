/*
 * Draws the profile page's sign-out button in the look a skin names; what a press does is up to
 * the caller.
 */
import { LogOut } from "lucide-react";
import { cx } from "@/core/ui/cx";
import type { ProfileSkin } from "../skins";

/**
 * A skin may leave signOut out, but this button needs one, so the caller has to check first.
 */
type Variant = NonNullable<ProfileSkin["signOut"]>;

/**
 * Being a Record, it fails to compile when a variant is added without classes.
 */
const VARIANTS: Record<Variant, string> = {
  outline: "rounded-2xl border border-sell text-sell hover:bg-sell/5",
  text: "text-sell hover:underline",
  tint: "rounded-xl bg-sell/10 text-sell hover:bg-sell/15",
  solid: "rounded-xl bg-brand text-on-brand hover:brightness-110",
  gold: "rounded-full border border-brand/60 text-brand tracking-[0.24em] hover:bg-hover",
};

export const ProfileSignOutButton = ({ variant, onClick }: { variant: Variant; onClick: () => void }) => (
  <button
    type="button"
    onClick={onClick}
    className={cx(
      "mx-auto flex h-11 w-full items-center justify-center gap-2 font-semibold text-sm @2xl:max-w-xs",
      VARIANTS[variant],
    )}
  >
    {variant !== "text" && variant !== "gold" && <LogOut aria-hidden="true" className="size-4" />}
    {variant === "gold" ? "SIGN OUT" : "Sign out"}
  </button>
);
