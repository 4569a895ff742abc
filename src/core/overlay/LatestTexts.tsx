import { type ReactNode, useEffect, useEffectEvent } from "react";

/** The texts of a question as its record is by now. One whose record is gone is withdrawn. */
export type Latest<Texts> = Texts & { isGone?: boolean };

interface LatestTextsProps<Texts> {
  /** Called as a hook while the dialog is shown. */
  useLatest: () => Latest<Texts>;
  onGone: () => void;
  children: (texts: Texts) => ReactNode;
}

/** Lets a dialog follow the record that it asks about, since others change it too. */
export function LatestTexts<Texts>({ useLatest, onGone, children }: LatestTextsProps<Texts>) {
  const texts = useLatest();
  const { isGone } = texts;
  const withdraw = useEffectEvent(onGone);
  useEffect(() => {
    if (isGone) withdraw();
  }, [isGone]);
  return children(texts);
}
