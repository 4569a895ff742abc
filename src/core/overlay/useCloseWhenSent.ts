import { useLayoutEffect, useRef } from "react";

/**
 * For a dialog that edits a record and stays open while the change is sent. Call the result when it is sent; what that
 * returns closes the dialog afterwards, but neither one that the user has closed meanwhile, which may be another by then,
 * nor one in which he has typed something else since.
 */
export function useCloseWhenSent(onClose: () => void, typed: unknown): () => () => void {
  const shown = useRef<{ typed: string }>(undefined);
  const text = JSON.stringify(typed);
  useLayoutEffect(() => {
    shown.current = { typed: text };
    return () => {
      shown.current = undefined;
    };
  }, [text]);
  return () => {
    const sent = shown.current?.typed;
    return () => {
      if (shown.current && shown.current.typed === sent) onClose();
    };
  };
}
