import type { MouseEvent } from "react";
import { isBusy, reloadUnasked } from "./api/busy";
import { keepToasts, toast } from "./toast";
import { Button } from "./ui/controls/Button";
import { EmptyState } from "./ui/states/EmptyState";

/** A new release removes the scripts of the old one from the server, while pages of the old one are still open. */

/** The entry script's URL, which differs per release. */
const entryOf = (page: Document) => page.querySelector("script[type=module][src]")?.getAttribute("src");

async function isReplaced(): Promise<boolean> {
  const page = await (await fetch(location.pathname, { cache: "no-store" })).text();
  const entry = entryOf(new DOMParser().parseFromString(page, "text/html"));
  return Boolean(entry) && entry !== entryOf(document);
}

/** A script failed to load because a new release has removed it. */
export class Outdated extends Error {}

/** Loads a script of this release, and rejects with `Outdated` when a new one has taken its place. */
export async function loadOfRelease<T>(load: () => Promise<T>): Promise<T> {
  try {
    return await load();
  } catch (failure) {
    throw (await isReplaced().catch(() => false)) ? new Outdated() : failure;
  }
}

const typedInto = new WeakSet<EventTarget>();
if (typeof window !== "undefined") {
  const onInput = ({ target }: Event) => target && typedInto.add(target);
  window.addEventListener("input", onInput, { capture: true, passive: true });
}

const holdsTypedText = (): boolean =>
  [...document.querySelectorAll<HTMLInputElement | HTMLTextAreaElement>("input, textarea")].some(
    (field) => typedInto.has(field) && field.value !== "" && field.getClientRects().length > 0,
  );

/** Whether nothing is lost when the page reloads by itself. */
export const mayReload = (): boolean => !isBusy() && !holdsTypedText();

/** The outcome of the last change stays on screen. */
export function reloadPage(): void {
  keepToasts();
  reloadUnasked();
}

const TITLE = "There is a new version.";
const INVITATION = "Reload to go on.";

let hasWarned = false;

function reload(event: MouseEvent): void {
  // A press on a toast dismisses it.
  event.stopPropagation();
  if (isBusy()) toast.warning("Something is still being sent. Please wait a moment.");
  else if (holdsTypedText() && !hasWarned) {
    hasWarned = true;
    toast.warning("What you have typed here would be lost. Send it first, or press Reload again.");
  } else reloadPage();
}

const ReloadButton = () => (
  <Button size="small" onClick={reload}>
    Reload
  </Button>
);

/** Stands in the place of a view that needs the new release. */
export const ReloadNotice = () => (
  <div className="grid h-full place-content-center">
    <EmptyState title={TITLE} sub={INVITATION} action={<ReloadButton />} />
  </div>
);

let shown = 0;

/** The same over the page, for what has no place of its own there. */
export function offerReload(): void {
  toast.dismiss(shown);
  const message = (
    <>
      {TITLE} {INVITATION} <ReloadButton />
    </>
  );
  shown = toast.info(message, { duration: Number.POSITIVE_INFINITY });
}
