/*
 * Holds the theme, the text size and the navigation style, and shares them with their setters
 * through a context. The first values come from the device's storage, and the setters for mode,
 * size and navigation normalise what they are given and store it before they change the state.
 * Layout effects then carry the theme and the text size to the document. In the mode auto, another
 * effect follows the system's colour scheme until a different mode is set.
 */
import {
  createContext,
  type ReactNode,
  useContext,
  useEffect,
  useLayoutEffect,
  useMemo,
  useState,
} from "react";
import { flushSync } from "react-dom";
// Imported by a style sheet, it would be missing from the build's licences.
import "@fontsource-variable/inter/wght.css";
import { useBrandConfig } from "../brand/brand";
import { deviceStore } from "../platform/storage";
import { emit } from "../signals";
import { applyFontSize, applyThemeToDocument, type FontSize, type Point, reveal } from "./document";
import { type Palette, paletteOf, shadesOf, themeAccents } from "./palette";

export type ThemeMode = "auto" | "light" | "dark";
type NavStyle = "drawer" | "topbar";

export interface Theme {
  /** The palette in use. */
  theme: Palette;
  themeName: string;
  isDark: boolean;
  /** Switches the theme with a circular reveal from the press. */
  changeTheme: (name: string, press?: Point) => void;
  /** Toggles light and dark, and stops following the system. */
  toggleTheme: (press?: Point) => void;
  themeMode: ThemeMode;
  setThemeMode: (mode: string, press?: Point) => void;
  fontSize: FontSize;
  setFontSize: (size: string) => void;
  navStyle: NavStyle;
  setNavStyle: (style: string) => void;
}

const ThemeContext = createContext<Theme | undefined>(undefined);

/** Undefined outside the provider. */
export const useTheme = (): Theme | undefined => useContext(ThemeContext);

const storedIsDark = (): boolean => deviceStore.get("themeType") === "dark";
/**
 * Outside a provider the stored name decides.
 */
export const useIsDark = (): boolean => useTheme()?.isDark ?? storedIsDark();

const readMode = (mode: string | null): ThemeMode => (mode === "auto" || mode === "dark" ? mode : "light");
const readFontSize = (size: string | null): FontSize =>
  size === "small" || size === "big" ? size : "normal";
const readNavStyle = (style: string | null): NavStyle => (style === "topbar" ? style : "drawer");

function readThemeName(): string {
  const stored = deviceStore.get("themeType");
  return !stored || stored === "halloween" ? "light" : stored;
}

const systemScheme = () => window.matchMedia?.("(prefers-color-scheme: dark)");
const systemTheme = () => (systemScheme()?.matches ? "dark" : "light");

export function ThemeProvider({ children }: { children: ReactNode }) {
  const config = useBrandConfig();
  const [themeName, setName] = useState(readThemeName);
  // A stored dark counts only through the theme's name: with the name sepia, the mode starts as
  // light.
  const [themeMode, setMode] = useState(() => {
    const stored = deviceStore.get("themeMode");
    return readMode(stored === "auto" || stored === "light" ? stored : themeName);
  });
  const [fontSize, setSize] = useState(() => readFontSize(deviceStore.get("fontSize")));
  const [navStyle, setNav] = useState(() => readNavStyle(deviceStore.get("navStyle")));
  const isDark = themeName === "dark";

  // Depends on isDark rather than the name, so sepia and light share one palette.
  const [theme, shades] = useMemo(() => {
    const accents = themeAccents(config);
    const palette = paletteOf(isDark ? "dark" : "light", accents);
    return [palette, shadesOf(palette, accents)];
  }, [config, isDark]);

  useLayoutEffect(() => applyThemeToDocument(themeName, theme, shades), [themeName, theme, shades]);
  useLayoutEffect(() => applyFontSize(fontSize), [fontSize]);

  useEffect(() => {
    if (themeMode !== "auto") return;
    const follow = () => setName(systemTheme());
    const scheme = systemScheme();
    // The system may have changed while nothing listened, so the stored name is brought up to date
    // first.
    follow();
    scheme?.addEventListener("change", follow);
    return () => scheme?.removeEventListener("change", follow);
  }, [themeMode]);

  const value = useMemo((): Theme => {
    const change = (name: string, mode: ThemeMode, press?: Point) => {
      const apply = () => {
        setMode(mode);
        setName(name);
      };
      // The same name needs no reveal, though the mode can still change, as from dark to auto on a
      // dark system. Otherwise flushSync also runs the layout effects, so the document carries the
      // new theme when the callback given to reveal returns.
      if (name === themeName) apply();
      else reveal(() => flushSync(apply), press);
    };
    // Keeps the mode, so in auto the next change of the system replaces the chosen theme.
    const changeTheme = (name: string, press?: Point) => change(name, themeMode, press);
    const setThemeMode = (wanted: string, press?: Point) => {
      const mode = readMode(wanted);
      deviceStore.set("themeMode", mode);
      // Resolving auto here lets the reveal show the final theme; the effect then finds the name
      // already set.
      change(mode === "auto" ? systemTheme() : mode, mode, press);
    };
    const setFontSize = (wanted: string) => {
      const size = readFontSize(wanted);
      deviceStore.set("fontSize", size);
      setSize(size);
    };
    const setNavStyle = (wanted: string) => {
      const style = readNavStyle(wanted);
      deviceStore.set("navStyle", style);
      setNav(style);
      // Sent once the style is stored, though the new state may not have rendered yet.
      emit("nav_style_changed");
    };
    return {
      theme,
      themeName,
      isDark,
      changeTheme,
      // Any name but light leads to light, so sepia becomes light too.
      toggleTheme: (press) => setThemeMode(themeName === "light" ? "dark" : "light", press),
      themeMode,
      setThemeMode,
      fontSize,
      setFontSize,
      navStyle,
      setNavStyle,
    };
  }, [theme, themeName, isDark, themeMode, fontSize, navStyle]);

  return <ThemeContext value={value}>{children}</ThemeContext>;
}
