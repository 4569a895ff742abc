/*
 * Starts the application: the four device-wide installers run first, then React renders the app
 * inside its crash boundary.
 */
import { createRoot } from "react-dom/client";
import "@/core/theme/theme.css";
import { installDateGuard } from "@/core/device/date-guard";
import { installPlainDigits } from "@/core/device/plain-digits";
import { installTextSelection } from "@/core/device/text-selection";
import { installViewMode } from "@/core/device/view-mode";
import { App } from "./app/App";
import { CrashBoundary } from "./app/CrashBoundary";

// These run before the first render, so that no component is drawn ahead of them.
installViewMode();
installDateGuard();
installPlainDigits();
installTextSelection();

const root = document.getElementById("root");
// On a page without this element, nothing is rendered and nothing throws.
if (root) {
  createRoot(root).render(
    <CrashBoundary>
      <App />
    </CrashBoundary>,
  );
}
