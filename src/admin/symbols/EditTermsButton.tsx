import type { ComponentProps } from "react";
import { useSubmit } from "@/core/api/submit";
import { Button } from "@/core/ui/controls/Button";
import { lockOf, type TermsTarget } from "./actions";
import type { SymbolParams } from "./rows";

interface EditTermsButtonProps extends ComponentProps<typeof Button> {
  target: TermsTarget;
  row: SymbolParams;
  onEdit: (row: SymbolParams) => void;
}

/** Opens a symbol's editor. It is busy until the terms that were saved last are loaded. */
export function EditTermsButton({ target, row, onEdit, ...button }: EditTermsButtonProps) {
  const [, isSaving] = useSubmit(lockOf(target, row));
  return (
    <Button size="small" {...button} busy={isSaving} onClick={() => onEdit(row)}>
      Edit
    </Button>
  );
}
