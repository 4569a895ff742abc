import { useEffect, useRef, useState } from "react";
import { hasBrandChoice } from "@/core/brand/brand";
import { LazyBoundary, lazyView } from "@/core/lazy";
import { useBackHandler } from "@/core/overlay/back-button";
import { getPlatform, isDesktopShell, isPhoneApp } from "@/core/platform/platform";
import { useTheme } from "@/core/theme/ThemeProvider";
import { useIsNarrow } from "@/core/ui/breakpoints";
import { Loading } from "@/core/ui/states/Loading";
import { findPlace, unknownPlace } from "../sign-in/visitor";
import { type SignInBrand, useSignInBrand } from "../ui/brand";
import { SignInFrame } from "../ui/SignInFrame";
import { DesktopLoginForm, LoginSidePane, LoginTitleBar, type LoginView } from "./DesktopLoginForm";
import { PhoneLoginForm } from "./PhoneLoginForm";
import { useLoginForm } from "./useLoginForm";

const BrokerSearch = lazyView(() => import("../broker/BrokerSearch"));
const AccountOpeningForm = lazyView(() => import("../opening/AccountOpeningForm"));

/** Loads what the form's buttons open, so that the first key after the press lands. */
export const preloadForms = () => Promise.all([BrokerSearch.preload(), AccountOpeningForm.preload()]);

/** The desktop shell resizes its window to the sign-in form while that is shown. */
function useShellLoginMode(isActive: boolean): void {
  useEffect(() => {
    const { shell } = getPlatform();
    if (!isActive || !shell?.setLoginMode) return;
    shell.setLoginMode(true);
    return () => shell.setLoginMode?.(false);
  }, [isActive]);
}

/** Styles the Android status bar for the sign-in forms and restores the theme's colours afterwards. */
function useStatusBar(): void {
  const theme = useTheme();
  const isDark = theme?.isDark ?? false;
  const background = theme?.theme.background;
  useEffect(() => {
    const { system, statusBar } = getPlatform();
    if (system !== "android" || !statusBar) return;
    const setStatusBar = (style: "DARK" | "LIGHT", color: string) => {
      statusBar.setStyle({ style }).catch(() => undefined);
      statusBar.setBackgroundColor({ color }).catch(() => undefined);
    };
    setStatusBar("DARK", isDark ? "#0A0D14" : "#435abd");
    return () => setStatusBar(isDark ? "DARK" : "LIGHT", background ?? "#F2F5F9");
  }, [isDark, background]);
}

/** Stays true once it was true, so that a dialog remains mounted to animate out and restore the focus. */
function useLatch(isOn: boolean): boolean {
  const [wasOn, setWasOn] = useState(isOn);
  if (isOn && !wasOn) setWasOn(true);
  return wasOn;
}

/**
 * The sign-in screen: login, account opening and broker search. It starts anew when another window chooses another
 * broker, who must not get a password that was typed or remembered for this one.
 */
export default function Login() {
  const brand = useSignInBrand();
  return <BrokerLogin key={brand.record.SERVER} brand={brand} />;
}

function BrokerLogin({ brand }: { brand: SignInBrand }) {
  const isNarrow = useIsNarrow();
  const isWide = isDesktopShell() || (!isPhoneApp() && !isNarrow);
  const place = useRef(unknownPlace);
  const form = useLoginForm(brand, () => place.current);
  const [view, setView] = useState<LoginView>("login");
  const [isSearching, setSearching] = useState(false);
  const wasSearching = useLatch(isSearching);
  const backToLogin = () => {
    setSearching(false);
    setView("login");
  };
  useBackHandler(!isWide && (isSearching || view !== "login"), backToLogin);
  useShellLoginMode(isWide);
  useStatusBar();

  useEffect(() => {
    findPlace((known) => {
      place.current = known;
    });
  }, []);

  const { record } = brand;
  const formProps = {
    form,
    brand: record,
    onChangeServer: hasBrandChoice() ? () => setSearching(true) : undefined,
  };
  const search = <BrokerSearch isWide={isWide} isOpen={isSearching} onClose={() => setSearching(false)} />;

  return (
    <SignInFrame
      isWide={isWide}
      bar={<LoginTitleBar {...formProps} serverLabel={form.serverLabel} />}
      side={<LoginSidePane brand={record} view={view} onView={setView} />}
    >
      <LazyBoundary fallback={<Loading />}>
        {view !== "login" && (
          <AccountOpeningForm
            key={view}
            kind={view}
            isWide={isWide}
            brand={brand}
            place={() => place.current}
            onBack={backToLogin}
            onCreated={(account) => {
              form.fillIn(account);
              setView("login");
            }}
          />
        )}
        {view === "login" && isWide && <DesktopLoginForm {...formProps} />}
        {view === "login" &&
          !isWide &&
          (isSearching ? search : <PhoneLoginForm {...formProps} onOpen={setView} />)}
      </LazyBoundary>
      <LazyBoundary>{isWide && wasSearching && search}</LazyBoundary>
    </SignInFrame>
  );
}
