/*
 * Lets a visitor look up a broker by name and makes the chosen one the selected brand. The typed
 * text is state of Search, and BrokerList works out the matches from it at each render, without a
 * loading state. A wide window puts the search into a dialog, a narrow one into a page with its
 * own header. Pressing a row calls selectBrand and not onClose.
 */
import { Building2, ChevronRight } from "lucide-react";
import { type ReactNode, type RefObject, useRef, useState } from "react";
import { getSelectedBrand, selectBrand } from "@/core/brand/brand";
import type { BrandRow } from "@/core/brand/brands";
import { Dialog } from "@/core/overlay/Dialog";
import { Button } from "@/core/ui/controls/Button";
import { cx } from "@/core/ui/cx";
import { Badge } from "@/core/ui/display/Badge";
import { SearchBox } from "@/core/ui/fields/SearchBox";
import { BrandLogoBadge } from "../ui/BrandLogoBadge";
import { FormGroup, FormSectionHead } from "../ui/rows";
import { findBrokers, normaliseBrandText } from "./search";

const TITLE = "Find a Broker";

interface BrokerSearchProps {
  /** Wide windows show it as a dialog over the sign-in window; otherwise it replaces the form. */
  isWide: boolean;
  /**
   * Read by the dialog only. In a narrow window the search is drawn as long as it is mounted, so
   * there the parent closes it by no longer rendering it.
   */
  isOpen: boolean;
  onClose: () => void;
}

export default function BrokerSearch({ isWide, isOpen, onClose }: BrokerSearchProps) {
  // Created here because the dialog needs it for the initial focus while Search attaches it to the
  // input. It must stay above the branch, so that a change of width does not change the order of
  // hooks.
  const field = useRef<HTMLInputElement>(null);
  if (isWide) {
    return (
      <Dialog
        open={isOpen}
        onClose={onClose}
        bare
        label={TITLE}
        initialFocus={field}
        className="max-w-[min(460px,92vw)]"
      >
        <header className="flex items-center justify-between border-line border-b py-2 pr-2 pl-5">
          <h2 className="font-semibold">{TITLE}</h2>
          <Button variant="quiet" onClick={onClose}>
            Cancel
          </Button>
        </header>
        <div className="min-h-72 overflow-y-auto pb-5">
          <Search isWide field={field} />
        </div>
      </Dialog>
    );
  }
  return (
    <>
      <header className="grid h-12 shrink-0 grid-cols-[1fr_auto_1fr] items-center border-(--form-line) border-b-[0.5px] bg-(--form-bar)">
        <Button variant="quiet" onClick={onClose} className="justify-self-start">
          Cancel
        </Button>
        <h1 className="font-semibold">{TITLE}</h1>
      </header>
      <div className="min-h-0 flex-1 overflow-y-auto bg-(--form-page)">
        <Search isWide={false} field={field} />
      </div>
    </>
  );
}

function Search({ isWide, field }: { isWide: boolean; field: RefObject<HTMLInputElement | null> }) {
  // The two layouts place Search in different trees, so crossing the width limit mounts it anew
  // and clears the text.
  const [typed, setTyped] = useState("");
  return (
    <>
      <div className="p-4">
        <SearchBox
          ref={field}
          label="Broker or server name"
          placeholder="Enter company or server name"
          value={typed}
          onChange={setTyped}
          autoCapitalize="none"
          autoCorrect="off"
          enterKeyHint="search"
        />
      </div>
      <BrokerList typed={typed} isWide={isWide} />
    </>
  );
}

function BrokerList({ typed, isWide }: { typed: string; isWide: boolean }) {
  const brokers = findBrokers(typed);
  // Tests the normalised text, so input of which nothing remains gets the invitation to type. This
  // has to come before the check for an empty result, which would otherwise report an unknown
  // broker before a name was entered.
  if (!normaliseBrandText(typed)) {
    return (
      <Hint title="Find your broker" icon={!isWide}>
        Type the full name of your broker or server
        {isWide ? "." : ", for example the name your broker gave you."}
      </Hint>
    );
  }
  if (brokers.length === 0) {
    return (
      <Hint title="No broker found with this name.">
        Check the spelling, or ask your broker for the exact name.
      </Hint>
    );
  }
  if (isWide) {
    return (
      <div className="grid gap-2 px-4">
        {brokers.map((broker) => (
          <BrokerRow
            key={broker.SERVER}
            broker={broker}
            badge={38}
            className="rounded-xl border border-line"
          />
        ))}
      </div>
    );
  }
  // May be undefined, in which case no row is marked as current. The wide list returns earlier and
  // shows no such mark.
  const current = getSelectedBrand();
  return (
    <>
      <FormSectionHead>Company</FormSectionHead>
      <FormGroup>
        {brokers.map((broker) => (
          <BrokerRow key={broker.SERVER} broker={broker} badge={40}>
            {broker.SERVER === current?.SERVER && <Badge tone="brand">Current</Badge>}
            <ChevronRight className="size-5 shrink-0 text-(--form-line)" />
          </BrokerRow>
        ))}
      </FormGroup>
    </>
  );
}

/**
 * The status role makes screen readers announce the change of text while the visitor is still in
 * the search field.
 */
function Hint({ title, icon, children }: { title: string; icon?: boolean; children: ReactNode }) {
  return (
    <div role="status" className="px-8 py-8 text-center text-muted text-sm leading-relaxed">
      {icon && <Building2 className="mx-auto mb-4 size-14 opacity-40" strokeWidth={1.25} />}
      <b className="block text-ink">{title}</b>
      {children}
    </div>
  );
}

interface BrokerRowProps {
  broker: BrandRow;
  /**
   * Size of the logo, passed on to BrandLogoBadge.
   */
  badge: number;
  className?: string;
  /**
   * Stands after the text, at the end of the row; the narrow list puts its mark and arrow here.
   */
  children?: ReactNode;
}

/**
 * SERVER identifies the row: it is the key in both lists and the value handed to selectBrand. The
 * live and demo names are only composed for display, so a SERVER of "Abc" reads "Abc-Live,
 * Abc-Demo", and pressing the row chooses the broker, not one of the two.
 */
function BrokerRow({ broker, badge, className, children }: BrokerRowProps) {
  const { APP_NAME, SERVER, DOMAIN } = broker;
  return (
    <button
      type="button"
      onClick={() => selectBrand(SERVER)}
      className={cx("flex w-full items-center gap-3 px-4 py-3 text-left hover:bg-hover", className)}
    >
      <BrandLogoBadge brand={broker} size={badge} />
      <span className="min-w-0 flex-1">
        <b className="block truncate font-semibold">{APP_NAME}</b>
        <span className="block text-muted text-xs">
          {SERVER}-Live, <span className="whitespace-nowrap">{SERVER}-Demo ·</span> {DOMAIN}
        </span>
      </span>
      {children}
    </button>
  );
}
