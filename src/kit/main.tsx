/*
 * Renders a page of interface examples, with switches for brand, theme and text size in its
 * header. Sections are gathered at build time by Vite's glob import, so adding a file with a
 * default export to the folder is enough to show it. The switches act on the shared brand and
 * theme state, so a change there applies to the examples as well.
 */
import { type ComponentType, StrictMode } from "react";
import { createRoot } from "react-dom/client";
import { adoptBrand, useBrandConfig } from "@/core/brand/brand";
import { BRAND_TABLE } from "@/core/brand/brands";
import { OverlayHost } from "@/core/overlay/OverlayHost";
import { FONT_SIZES } from "@/core/theme/document";
import { ThemeProvider, useTheme } from "@/core/theme/ThemeProvider";
import "@/core/theme/theme.css";
import { Toasts } from "@/core/theme/Toasts";
import { SegmentedControl } from "@/core/ui/controls/SegmentedControl";
import { Select } from "@/core/ui/fields/Select";

/** Each file in `sections/` is a section of the page: its default export, titled by the file name. */
const sections = Object.entries(
  import.meta.glob<ComponentType>("./sections/*.tsx", { eager: true, import: "default" }),
).map(([file, View]) => ({ name: file.replace(/.*\/|\.tsx$/g, ""), View }));

/**
 * `as const` keeps the values as literal types instead of widening them to `string`.
 */
const MODES = [
  { value: "light", label: "Light" },
  { value: "dark", label: "Dark" },
  { value: "auto", label: "System" },
] as const;

/**
 * The heading splits the file name where a capital follows a small letter, so `BackOfficePage`
 * reads "Back Office Page", while the section's id keeps the unsplit name.
 */
function Page() {
  const theme = useTheme();
  const { SERVER } = useBrandConfig();
  // Stands after both hooks, because React needs the same hooks to run on every render.
  if (!theme) return null;
  return (
    <>
      <header className="top-0 z-10 border-b border-line bg-surface px-4 py-2.5 lg:sticky lg:px-8">
        <div className="mx-auto flex max-w-6xl flex-wrap items-center gap-3">
          <h1 className="mr-auto font-semibold">Building blocks</h1>
          <Select
            label="Brand"
            labelHidden
            className="w-36"
            value={SERVER}
            onChange={adoptBrand}
            options={BRAND_TABLE.map((brand) => ({ value: brand.SERVER, label: brand.KEY }))}
          />
          <SegmentedControl
            label="Theme"
            value={theme.themeMode}
            onChange={theme.setThemeMode}
            options={MODES}
          />
          <SegmentedControl
            label="Text size"
            value={theme.fontSize}
            onChange={theme.setFontSize}
            options={FONT_SIZES}
          />
        </div>
      </header>
      <main className="mx-auto grid max-w-6xl gap-10 px-4 py-8 lg:px-8">
        {sections.map(({ name, View }) => (
          <section key={name} id={name} className="grid min-w-0 gap-4">
            <h2 className="text-xs font-semibold tracking-wide text-muted uppercase">
              {name.replace(/(?<=[a-z])(?=[A-Z])/g, " ")}
            </h2>
            <View />
          </section>
        ))}
      </main>
    </>
  );
}

const root = document.getElementById("root");
if (root) {
  // `Page` reads the theme through `useTheme`, so it has to sit inside `ThemeProvider`. The
  // overlay host and the toasts are mounted once, beside the page.
  createRoot(root).render(
    <StrictMode>
      <ThemeProvider>
        <Page />
        <OverlayHost />
        <Toasts />
      </ThemeProvider>
    </StrictMode>,
  );
}
