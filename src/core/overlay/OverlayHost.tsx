import { useStore } from "zustand";
import { questions } from "./ask";
import { LayerContext } from "./layers";

/** Renders the dialogs opened with `ask`. Mounted once, at the root. */
export function OverlayHost() {
  return useStore(questions).map(({ id, from, isOpen, render }) => (
    <LayerContext key={id} value={from}>
      {render(isOpen)}
    </LayerContext>
  ));
}
