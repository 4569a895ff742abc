import { useStore } from "zustand";
import { questions } from "./ask";
import { LayerContext } from "./layers";

/** Draws what `ask` asks; mounted once, at the root of the application. */
export function OverlayHost() {
  return useStore(questions).map(({ id, from, isOpen, draw }) => (
    <LayerContext key={id} value={from}>
      {draw(isOpen)}
    </LayerContext>
  ));
}
