import { createContext, Fragment, type ReactNode, use } from "react";
import type { BrandWords } from "./brand-words";
import type { CopyKey, Wording } from "./page";

/** Context shared by the texts of the open page. */
interface Reading {
  words: BrandWords;
  /** The copy button that was just used. */
  copied: CopyKey | undefined;
  copy: (key: CopyKey, address: string) => void;
}

export const ReadingContext = createContext<Reading | null>(null);

export function useReading(): Reading {
  const reading = use(ReadingContext);
  if (!reading) throw new Error("A legal text stands outside its page");
  return reading;
}

const ACCENTED = ["website", "legalMail", "removeMail", "optOutMail"];

/** Renders a text with the brand placeholders filled in and its bold parts. */
export function Words({ children }: { children: Wording }) {
  const { words } = useReading();
  return children.split(/(\*\*.+?\*\*|\{\w+\})/).map((part, index): ReactNode => {
    const key = `${index}${part}`;
    const name = /^\{(\w+)\}$/.exec(part)?.[1] as keyof BrandWords | undefined;
    if (name) {
      const isAccented = ACCENTED.includes(name);
      return (
        <span key={key} className={isAccented ? "wrap-anywhere font-medium text-brand" : undefined}>
          {words[name]}
        </span>
      );
    }
    if (!part.startsWith("**")) return <Fragment key={key}>{part}</Fragment>;
    return (
      <strong key={key} className="font-semibold text-ink">
        <Words>{part.slice(2, -2)}</Words>
      </strong>
    );
  });
}
