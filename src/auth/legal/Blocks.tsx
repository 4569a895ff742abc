import { AlertTriangle, Check, CircleCheck, Copy, ExternalLink } from "lucide-react";
import type { ReactNode } from "react";
import { Button } from "@/core/ui/controls/Button";
import { IconButton } from "@/core/ui/controls/IconButton";
import { plainWords } from "./brand-words";
import type { Block, CopyKey, OutsideLink, Wording } from "./page";
import { useReading, Words } from "./Words";

/** The body of a section, or one column of it. Blocks never reorder, so the index is a safe key. */
export function Blocks({ blocks }: { blocks: readonly Block[] }) {
  return (
    <div className="flex min-w-0 flex-col gap-4">
      {blocks.map((block, index) => (
        <BlockView key={index} block={block} />
      ))}
    </div>
  );
}

function BlockView({ block }: { block: Block }): ReactNode {
  if (typeof block === "string") {
    return (
      <p>
        <Words>{block}</Words>
      </p>
    );
  }
  if ("title" in block) return <h3 className="font-semibold text-ink">{block.title}</h3>;
  if ("note" in block) return <Note text={block.note} links={block.links} />;
  if ("alarm" in block) return <Alarm texts={block.alarm} />;
  if ("boxes" in block) return <Boxes boxes={block.boxes} />;
  if ("bullets" in block) return <List items={block.bullets} />;
  if ("numbered" in block) return <List items={block.numbered} isNumbered />;
  if ("confirmed" in block)
    return <Marked items={block.confirmed} icon={<CircleCheck className="text-buy" />} />;
  if ("forbidden" in block) {
    return <Marked items={block.forbidden} icon={<AlertTriangle className="text-sell" />} isGrid />;
  }
  if ("copyButton" in block) return <CopyButton copyKey={block.copyKey} address={block.copyButton} />;
  if ("mailbox" in block) return <Mailbox copyKey={block.copyKey} address={block.mailbox} />;
  if ("address" in block) return <Address lines={block.address} />;
  return (
    <div className="grid gap-6 md:grid-cols-2">
      {block.columns.map((column, index) => (
        <Blocks key={index} blocks={column} />
      ))}
    </div>
  );
}

const BOX = "rounded-xl border border-line bg-page p-4";

function Note({ text, links = [] }: { text: Wording; links?: readonly OutsideLink[] }) {
  return (
    <div className="rounded-xl border border-brand/25 bg-brand/5 p-4">
      <p>
        <Words>{text}</Words>
      </p>
      {links.length > 0 && (
        <p className="mt-3 flex flex-wrap gap-x-5 gap-y-2">
          {links.map(({ label, address }) => (
            <a
              key={address}
              href={address}
              target="_blank"
              rel="noopener noreferrer"
              className="inline-flex items-center gap-1.5 font-medium text-brand hover:underline"
            >
              {label}
              <ExternalLink aria-hidden className="size-3.5" />
            </a>
          ))}
        </p>
      )}
    </div>
  );
}

function Alarm({ texts }: { texts: readonly Wording[] }) {
  return (
    <div className="flex gap-3 rounded-xl border border-sell/30 bg-sell/5 p-4">
      <AlertTriangle aria-hidden className="mt-0.5 size-5 shrink-0 text-sell" />
      <Blocks blocks={texts} />
    </div>
  );
}

function Boxes({ boxes }: Extract<Block, { boxes: unknown }>) {
  return (
    <div className="grid grid-cols-[repeat(auto-fit,minmax(15rem,1fr))] gap-4">
      {boxes.map(({ title, text, bullets }) => (
        <div key={title} className={BOX}>
          <h3 className="mb-2 font-semibold text-ink">{title}</h3>
          {text && (
            <p>
              <Words>{text}</Words>
            </p>
          )}
          {bullets && <List items={bullets} />}
        </div>
      ))}
    </div>
  );
}

function List({ items, isNumbered }: { items: readonly Wording[]; isNumbered?: boolean }) {
  const Tag = isNumbered ? "ol" : "ul";
  return (
    <Tag className={`ml-5 space-y-2 ${isNumbered ? "list-decimal" : "list-disc marker:text-brand"}`}>
      {items.map((item) => (
        <li key={item}>
          <Words>{item}</Words>
        </li>
      ))}
    </Tag>
  );
}

interface MarkedProps {
  items: readonly Wording[];
  icon: ReactNode;
  isGrid?: boolean;
}

function Marked({ items, icon, isGrid }: MarkedProps) {
  return (
    <ul className={isGrid ? "grid gap-3 md:grid-cols-2" : "space-y-2"}>
      {items.map((item) => (
        <li key={item} className={`flex gap-2.5 ${isGrid ? BOX : ""}`}>
          <span aria-hidden className="mt-0.5 shrink-0 [&>svg]:size-4">
            {icon}
          </span>
          <span>
            <Words>{item}</Words>
          </span>
        </li>
      ))}
    </ul>
  );
}

interface CopyProps {
  copyKey: CopyKey;
  address: Wording;
}

function CopyMark({ copyKey }: { copyKey: CopyKey }) {
  const isCopied = useReading().copied === copyKey;
  return isCopied ? (
    <Check aria-hidden className="size-4 shrink-0 text-buy" />
  ) : (
    <Copy aria-hidden className="size-4 shrink-0" />
  );
}

/** A button that shows an address and copies it. */
export function CopyButton({ copyKey, address, lead = "Copy " }: CopyProps & { lead?: string }) {
  const { words, copy } = useReading();
  const mail = plainWords(address, words);
  return (
    <Button
      icon={<CopyMark copyKey={copyKey} />}
      onClick={() => copy(copyKey, mail)}
      className="max-w-full self-start"
    >
      <span className="truncate">
        {lead}
        {mail}
      </span>
    </Button>
  );
}

function Mailbox({ copyKey, address }: CopyProps) {
  const { words, copy } = useReading();
  const mail = plainWords(address, words);
  return (
    <div className="flex max-w-sm items-center gap-2 rounded-lg border border-line bg-page py-1 pr-1 pl-3.5">
      <code className="min-w-0 flex-1 truncate text-brand text-sm">{mail}</code>
      <IconButton label="Copy email address" onClick={() => copy(copyKey, mail)}>
        <CopyMark copyKey={copyKey} />
      </IconButton>
    </div>
  );
}

function Address({ lines }: { lines: readonly string[] }) {
  return (
    <address className="not-italic">
      <strong className="block font-semibold text-brand">{useReading().words.legalName}</strong>
      {lines.map((line) => (
        <span key={line} className="block">
          {line}
        </span>
      ))}
    </address>
  );
}
