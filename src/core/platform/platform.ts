import { Capacitor, registerPlugin } from "@capacitor/core";
import { failureText } from "../read";
import type {
  AppLife,
  Biometrics,
  Browser,
  Credentials,
  Files,
  Keyboard,
  LauncherIcon,
  Listens,
  LocalNotifications,
  Location,
  NavigationBar,
  PushMessages,
  Share,
  StatusBar,
} from "./bridge";
import { browserCredentials } from "./browser-credentials";
import { browserLocation } from "./browser-location";

/**
 * Where the application runs and what it can do there. A capability that is undefined is not available here:
 * callers go on without it.
 */
interface Platform {
  kind: "browser" | "phone" | "desktop";
  /** The system's name in requests; "web" in browsers and in a desktop shell on any other system. */
  system: "android" | "ios" | "windows" | "mac" | "web";
  location?: Location;
  files?: Files;
  share?: Share;
  biometrics?: Biometrics;
  /** The system's keychain or keystore; in a browser, an encrypted IndexedDB store. */
  credentials?: Credentials;
  notifications?: LocalNotifications;
  push?: PushMessages;
  launcherIcon?: LauncherIcon;
  app?: AppLife;
  keyboard?: Keyboard;
  statusBar?: StatusBar;
  navigationBar?: NavigationBar;
  /** Shows an external page inside the phone app. */
  inAppBrowser?: Browser;
  shell?: DesktopShell;
}

/** What the desktop shell exposes as `window.desktopShell`; an older shell may lack any of its functions. */
export interface DesktopShell {
  isDesktop: true;
  isMaximized?(): Promise<boolean>;
  minimize?(): void;
  /** Maximises the window, or restores it when it is maximised. */
  maximize?(): void;
  close?(): void;
  showNotification?(title: string, body: string): void;
  /** On while the sign-in form is shown: the shell fits the window to it. */
  setLoginMode?(on: boolean): void;
  credentials?: Credentials;
}

declare global {
  interface Window {
    desktopShell?: DesktopShell;
  }
}

const SHELL_AGENT = "BrokerageDesktop";

function phone(): Platform {
  const plugin = <T>(name: string): T | undefined =>
    Capacitor.isPluginAvailable(name) ? registerPlugin<T>(name) : undefined;
  const biometric = plugin<Biometrics & Credentials>("NativeBiometric");
  return {
    kind: "phone",
    system: Capacitor.getPlatform() === "ios" ? "ios" : "android",
    location: plugin("Geolocation"),
    files: plugin("Filesystem"),
    share: plugin("Share"),
    biometrics: biometric,
    credentials: biometric,
    notifications: plugin("LocalNotifications"),
    push: plugin("PushNotifications"),
    launcherIcon: plugin("AppIcon"),
    app: plugin("App"),
    keyboard: plugin("Keyboard"),
    statusBar: plugin("StatusBar"),
    navigationBar: plugin("NavigationBar"),
    inAppBrowser: plugin("Browser"),
  };
}

function desktop(shell: DesktopShell | undefined): Platform {
  const agent = `${navigator.platform} ${navigator.userAgent}`.toLowerCase();
  const system = /mac/.test(agent) ? "mac" : /win/.test(agent) ? "windows" : "web";
  return { kind: "desktop", system, shell, credentials: shell?.credentials, location: browserLocation() };
}

let testPlatform: Platform | undefined;
let onPhone: Platform | undefined;

/** Not cached, since the desktop shell may inject its API a moment after the page has started. */
export function getPlatform(): Platform {
  if (testPlatform) return testPlatform;
  if (Capacitor.isNativePlatform()) {
    onPhone ??= phone();
    return onPhone;
  }
  const shell = window.desktopShell;
  if (shell?.isDesktop || navigator.userAgent.includes(SHELL_AGENT)) return desktop(shell);
  return {
    kind: "browser",
    system: "web",
    location: browserLocation(),
    credentials: browserCredentials(),
  };
}

export const isPhoneApp = (): boolean => getPlatform().kind === "phone";
export const isDesktopShell = (): boolean => getPlatform().kind === "desktop";

/** Replaces the platform in tests; without an argument it restores the real one. */
export function setPlatform(platform?: Partial<Platform>): void {
  testPlatform = platform && { kind: "browser", system: "web", ...platform };
}

/** Subscribes to an event of a native service and returns the unsubscribe function. A failure is only logged. */
export function onNativeEvent<E, K extends keyof E & string>(
  service: Listens<E> | undefined,
  event: K,
  listener: (detail: E[K]) => void,
): () => void {
  const handle = service
    ?.addListener(event, listener)
    .catch((failure: unknown) => console.warn(`Native ${event} listener error:`, failureText(failure)));
  return () => void handle?.then((subscription) => subscription?.remove());
}
