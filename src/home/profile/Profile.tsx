/*
 * Lays out the account page and owns its overlays. A single state names the open one, so the
 * account switcher, the invite sheet and the logout question exclude each other. The brand picks
 * the account block and one of two menus, which share the same inputs, while the skin sets the
 * background and whether a separate sign-out button appears. The Zentaro menu and that button run
 * the same `signOut`.
 */
import { useEffect, useState } from "react";
import { useSavedAccounts } from "@/auth";
import { formatMoney } from "@/core/format/numbers";
import { askToLogOut } from "@/core/overlay/ask-to-log-out";
import { emit } from "@/core/signals";
import { cx } from "@/core/ui/cx";
import { StaleNotice } from "@/core/ui/states/StaleNotice";
import { useProfileAccount } from "./account";
import { InviteSheet } from "./invite/InviteSheet";
import { BrandMenu } from "./menu/BrandMenu";
import type { MenuInputs } from "./menu/role-menu";
import { ZentaroMenu } from "./menu/ZentaroMenu";
import { ACCOUNT_BLOCKS } from "./pages/account-blocks";
import { ProfileHeader } from "./pages/ProfileHeader";
import { ProfileSignOutButton } from "./pages/ProfileSignOutButton";
import { useProfileBrand } from "./skins";
import { AccountSwitcherModal } from "./switcher/AccountSwitcherModal";
import { useBiometricLock } from "./useBiometricLock";

/** The open overlay. The floating support button hides while there is one. */
function useProfileOverlay() {
  const [overlay, setOverlay] = useState<"switcher" | "invite" | "logout">();
  useEffect(() => {
    if (!overlay) return;
    emit("hide_support_chatbot");
    // Runs when the overlay closes, but also when the page unmounts with one open, so the support
    // button does not stay hidden on the next screen.
    return () => emit("show_support_chatbot");
  }, [overlay]);
  return [overlay, setOverlay] as const;
}

/** The account hub: identity and balances in the brand's skin, and the menu of the viewer's role. */
export default function Profile() {
  const { brand, skin, colours } = useProfileBrand();
  const { account, balancesLoad } = useProfileAccount();
  const [overlay, setOverlay] = useProfileOverlay();
  const close = () => setOverlay(undefined);
  const signOut = () => {
    // No element here renders "logout"; the value only keeps the support button hidden while the
    // question is open. `finally` clears it whatever the answer.
    setOverlay("logout");
    askToLogOut().finally(close);
  };
  const menu: MenuInputs = {
    account,
    savedCount: useSavedAccounts().length,
    biometric: useBiometricLock(),
    onSwitch: () => setOverlay("switcher"),
    onInvite: () => setOverlay("invite"),
  };
  const AccountBlock = ACCOUNT_BLOCKS[brand];
  const isZentaro = brand === "ZENTARO";
  // An account without the field counts as 0, which leaves the line out. The amount is negated for
  // display, so an interest of 12 is formatted as -12.
  const { interest = 0 } = account;
  return (
    <div
      style={colours}
      className={cx("flex h-full flex-col text-ink", skin.page === "surface" ? "bg-surface" : "bg-page")}
    >
      <ProfileHeader role={account.role} />
      <StaleNotice title="Your balances could not be loaded" load={balancesLoad} />
      <div className="@container min-h-0 flex-1 overflow-y-auto">
        <div className="mx-auto grid max-w-6xl grid-cols-1 items-start gap-5 p-4 pb-10 @3xl:grid-cols-[20rem_minmax(0,1fr)] @3xl:p-6 @3xl:pb-16">
          <div className="grid grid-cols-1 gap-3 @3xl:sticky @3xl:top-6">
            <AccountBlock account={account} onSwitch={menu.onSwitch} />
            {!isZentaro && account.isClient && interest > 0 && (
              <p className="flex justify-between rounded-xl bg-sell/8 px-3 py-2.5 text-sm">
                Interest Charged{" "}
                <b className="font-semibold text-sell tabular-nums">{formatMoney(-interest)}</b>
              </p>
            )}
          </div>
          <div className="@container grid grid-cols-1 gap-6">
            {isZentaro ? <ZentaroMenu {...menu} onSignOut={signOut} /> : <BrandMenu {...menu} skin={skin} />}
            {skin.signOut && <ProfileSignOutButton variant={skin.signOut} onClick={signOut} />}
          </div>
        </div>
      </div>
      <AccountSwitcherModal open={overlay === "switcher"} onClose={close} current={account} />
      <InviteSheet open={overlay === "invite"} onClose={close} />
    </div>
  );
}
