import {
  ArrowLeft,
  Building2,
  CalendarDays,
  ChevronRight,
  MessageCircleQuestion,
  Printer,
  ShieldCheck,
} from "lucide-react";
import { type ReactNode, useState } from "react";
import { useNavigate } from "react-router";
import { copyText } from "@/core/device/clipboard";
import { Button } from "@/core/ui/controls/Button";
import { IconButton } from "@/core/ui/controls/IconButton";
import { SearchBox } from "@/core/ui/fields/SearchBox";
import { useBrandColours, useSignInBrand } from "../ui/brand";
import { Blocks, CopyButton } from "./Blocks";
import { type BrandWords, brandWords, plainWords } from "./brand-words";
import type { CopyKey, LegalSection, LegalText } from "./page";
import { ReadingContext, Words } from "./Words";

const MARK_TIME = 2000;

/** The layout of a legal page around the given text. */
export function LegalPage({ text }: { text: LegalText }) {
  const words = brandWords(useSignInBrand().record, window.location.hostname);
  const [topic, setTopic] = useState("");
  const [copied, setCopied] = useState<CopyKey>();
  const copy = async (key: CopyKey, address: string) => {
    if (!(await copyText(address))) return;
    setCopied(key);
    setTimeout(setCopied, MARK_TIME, undefined);
  };
  const sections = text.sections.filter((section) => matchesSearch(section, topic, words));
  const search = <SearchBox label={text.searchHint} value={topic} onChange={setTopic} />;
  return (
    <ReadingContext value={{ words, copied, copy }}>
      <div
        style={useBrandColours()}
        className="h-full select-none overflow-y-auto bg-page text-ink print:h-auto print:overflow-visible"
      >
        <NarrowHeader text={text} />
        <div className="mx-auto max-w-7xl px-4 pt-4 pb-10 lg:px-8 lg:pt-8">
          <div className="mb-4 flex items-center gap-3 lg:hidden print:hidden">
            {search}
            <span className="shrink-0 rounded-full bg-brand/8 px-3 py-1 font-semibold text-brand text-xs">
              {text.badge}
            </span>
          </div>
          <Hero text={text} legalName={words.legalName} search={search} />
          <Highlights text={text} />
          <div className="lg:flex lg:items-start lg:gap-8">
            <Contents sections={sections} first={text.sections[0]?.id}>
              {text.hasContactCard && <ContactCard />}
            </Contents>
            <div className="min-w-0 flex-1 space-y-5">
              {sections.map((section) => (
                <SectionCard key={section.id} section={section} />
              ))}
              {!sections.length && (
                <p className="rounded-2xl border border-line border-dashed p-10 text-center text-muted">
                  Nothing on this page mentions “{topic.trim()}”.
                </p>
              )}
            </div>
          </div>
        </div>
      </div>
    </ReadingContext>
  );
}

const textsIn = (value: unknown): string[] =>
  typeof value === "object" && value !== null ? Object.values(value).flatMap(textsIn) : [String(value)];

/** Whether a section contains the search term. */
function matchesSearch({ label, heading, subtitle, body }: LegalSection, topic: string, words: BrandWords) {
  const wording = textsIn([label, heading, subtitle, body]).join(" ");
  return plainWords(wording, words).toLowerCase().includes(topic.trim().toLowerCase());
}

function NarrowHeader({ text: { icon: Icon, title, subtitle } }: { text: LegalText }) {
  const navigate = useNavigate();
  return (
    <header className="sticky top-0 print:static z-20 flex items-center gap-3 border-line border-b bg-surface px-2 pt-[env(safe-area-inset-top)] lg:hidden">
      <IconButton label="Go Back" className="print:hidden" onClick={() => navigate(-1)}>
        <ArrowLeft aria-hidden />
      </IconButton>
      <Icon aria-hidden className="size-5 shrink-0 text-brand" />
      <div className="flex h-14 min-w-0 flex-col justify-center">
        <h1 className="truncate font-bold text-sm uppercase tracking-wide">{title}</h1>
        <p className="truncate text-muted text-xs">{subtitle}</p>
      </div>
    </header>
  );
}

interface HeroProps {
  text: LegalText;
  legalName: string;
  search: ReactNode;
}

function Hero({ text, legalName, search }: HeroProps) {
  const { icon: Icon, heroBadge, title, lead, compliance } = text;
  return (
    <header className="mb-6 hidden items-center gap-10 rounded-2xl border border-line bg-surface p-8 shadow-card lg:flex">
      <div className="min-w-0 flex-1">
        <p className="inline-flex items-center gap-2 rounded-full bg-brand/8 px-3 py-1 font-semibold text-brand text-xs">
          <Icon aria-hidden className="size-3.5" />
          {heroBadge}
        </p>
        <h1 className="mt-4 font-bold text-3xl uppercase tracking-tight">{title}</h1>
        <p className="mt-2 max-w-2xl text-muted">
          <Words>{lead}</Words>
        </p>
        <p className="mt-5 flex flex-wrap gap-2 text-xs [&_svg]:size-3.5">
          <span className={CHIP}>
            <CalendarDays aria-hidden /> Last Revised: Sept 25, 2024
          </span>
          <span className={CHIP}>
            <Building2 aria-hidden /> {legalName}
          </span>
          <span className={`${CHIP} text-buy`}>
            <ShieldCheck aria-hidden /> {compliance}
          </span>
        </p>
      </div>
      <div className="flex w-72 shrink-0 flex-col gap-3 xl:w-80 print:hidden">
        {search}
        <Button icon={<Printer aria-hidden className="size-4" />} onClick={() => window.print()}>
          Print
        </Button>
      </div>
    </header>
  );
}

const CHIP = "inline-flex items-center gap-1.5 rounded-full border border-line px-3 py-1 font-medium";

function Highlights({ text: { highlights } }: { text: LegalText }) {
  return (
    <ul
      aria-label="Highlights"
      // biome-ignore lint/a11y/noNoninteractiveTabindex: on phones the list scrolls sideways, also by keyboard
      tabIndex={0}
      className="no-scrollbar -outline-offset-2 -mx-4 mb-5 flex snap-x snap-mandatory scroll-px-4 gap-3 overflow-x-auto px-4 sm:mx-0 sm:grid sm:grid-cols-2 sm:gap-4 sm:overflow-visible sm:px-0 lg:mb-8 lg:grid-cols-4"
    >
      {highlights.map(({ category, icon: Icon, title, text }) => (
        <li
          key={category}
          className="min-w-60 flex-1 snap-start rounded-2xl border border-line bg-surface p-4 sm:min-w-0"
        >
          <p className="flex items-center justify-between font-semibold text-muted text-xs uppercase tracking-wide">
            {category}
            <Icon aria-hidden className="size-4 text-brand" />
          </p>
          <h2 className="mt-2 font-semibold">{title}</h2>
          <p className="mt-1 text-muted text-sm">
            <Words>{text}</Words>
          </p>
        </li>
      ))}
    </ul>
  );
}

interface ContentsProps {
  sections: readonly LegalSection[];
  /** The entry that is active when the page opens. */
  first: string | undefined;
  /** Shown under the entries on wide windows. */
  children: ReactNode;
}

function Contents({ sections, first, children }: ContentsProps) {
  const [active, setActive] = useState(first);
  const choose = (id: string) => {
    setActive(id);
    document.getElementById(id)?.scrollIntoView({ behavior: "smooth", block: "start" });
  };
  return (
    <div className="sticky top-[calc(3.5rem+env(safe-area-inset-top))] z-10 -mx-4 mb-4 bg-page lg:top-6 lg:mx-0 lg:mb-0 lg:w-80 lg:shrink-0 print:hidden">
      <nav
        aria-label="Table of Contents"
        className="no-scrollbar flex gap-2 overflow-x-auto px-4 py-2.5 lg:flex-col lg:gap-1 lg:rounded-2xl lg:border lg:border-line lg:bg-surface lg:p-3"
      >
        <h2 className="hidden px-3 py-2 font-semibold text-muted text-xs uppercase tracking-wide lg:block">
          Table of Contents
        </h2>
        {sections.map(({ id, label, icon: Icon }) => (
          <button
            key={id}
            type="button"
            aria-current={id === active || undefined}
            onClick={() => choose(id)}
            className="group flex h-10 max-w-64 shrink-0 items-center gap-2.5 rounded-xl border border-line bg-surface px-3 text-left font-medium text-sm aria-current:border-brand aria-current:bg-brand aria-current:text-on-brand lg:max-w-none lg:border-transparent lg:hover:bg-page lg:aria-current:hover:bg-brand"
          >
            <Icon aria-hidden className="size-4 shrink-0" />
            <span className="min-w-0 flex-1 truncate">{label}</span>
            <ChevronRight
              aria-hidden
              className="hidden size-4 shrink-0 opacity-40 transition-transform group-aria-current:rotate-90 group-aria-current:opacity-100 lg:block"
            />
          </button>
        ))}
      </nav>
      {children}
    </div>
  );
}

function ContactCard() {
  return (
    <section className="mt-4 hidden rounded-2xl border border-line bg-surface p-5 text-sm lg:block">
      <MessageCircleQuestion aria-hidden className="size-6 text-brand" />
      <h2 className="mt-3 font-semibold">Have Privacy Questions?</h2>
      <p className="mt-1 mb-4 text-muted">Reach our privacy officer directly</p>
      <CopyButton copyKey="sidebar" address="{legalMail}" lead="" />
    </section>
  );
}

function SectionCard({ section }: { section: LegalSection }) {
  const { id, icon: Icon, heading, subtitle, body } = section;
  return (
    <section
      id={id}
      className="scroll-mt-[calc(7.5rem+env(safe-area-inset-top))] rounded-2xl border border-line bg-surface p-5 lg:scroll-mt-6 lg:p-7"
    >
      <header className="mb-5 flex items-start gap-3.5">
        <span className="grid size-10 shrink-0 place-items-center rounded-xl bg-brand/10 text-brand">
          <Icon aria-hidden className="size-5" />
        </span>
        <div className="min-w-0">
          <h2 className="font-bold uppercase tracking-wide">{heading}</h2>
          <p className="mt-0.5 text-muted text-sm">{subtitle}</p>
        </div>
      </header>
      <div className="text-muted text-sm leading-relaxed">
        <Blocks blocks={body} />
      </div>
    </section>
  );
}
