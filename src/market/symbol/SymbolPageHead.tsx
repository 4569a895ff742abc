import { ChevronLeft } from "lucide-react";
import type { ReactNode } from "react";
import { IconButton } from "@/core/ui/controls/IconButton";

/** The header of a symbol page, with a centred title. */
export const SymbolPageHead = ({ onClose, children }: { onClose: () => void; children: ReactNode }) => (
  <header className="grid min-h-14 shrink-0 grid-cols-[2.5rem_minmax(0,1fr)_2.5rem] items-center gap-2 border-line border-b px-4 py-2 text-center">
    <IconButton variant="brand" label="Go Back" onClick={onClose}>
      <ChevronLeft />
    </IconButton>
    <div className="standstill:translate-y-1.5">{children}</div>
  </header>
);
