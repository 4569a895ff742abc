/*
 * Shows a user's place name with its accuracy, age and map link. A name that can be told from the
 * record is displayed at once; otherwise a child component takes it from the geocoder's cache or
 * requests it. That request waits until the row is at rest, and leaving the row or unmounting it
 * withdraws the interest.
 */
import { MapPin } from "lucide-react";
import { type ComponentProps, useEffect, useEffectEvent, useRef, useState } from "react";
import { timeAgo } from "@/core/format/dates";
import { cx } from "@/core/ui/cx";
import { Spinner } from "@/core/ui/states/Spinner";
import { TONE_TEXT } from "@/core/ui/tones";
import { mapAddress } from "../map";
import { cachedPlace, lookUpPlace } from "./geocoder";
import { coordinatesText, fallbackPlaceText, initialPlaceText, locationQuality } from "./location";
import type { OnlineUserRecord } from "./records";
import { whenAtRest } from "./when-at-rest";

interface UserProps {
  user: OnlineUserRecord;
}

/** Where an account is, how exact and how old that position is, and a link to the map. */
export function UserLocation({ user, onCard }: UserProps & { onCard?: boolean }) {
  const { label, tone, isExact } = locationQuality(user);
  const place = initialPlaceText(user);
  // A card leaves the coordinates out of the tooltip.
  const hintEnd = onCard ? "" : ` (${coordinatesText(user)})`;
  // Latitude 0 stands for an unknown position and gives no link; neither does a map setting that
  // mapAddress rejects.
  const map = user.latitude !== 0 && mapAddress(user);
  // The coordinates serve as key for the looked-up place, so a user who moves gets a fresh
  // component. Without the key, the old name would stay, because it is read from the cache only on
  // mount.
  return (
    <div className="grid grid-cols-[auto_minmax(0,1fr)] items-center gap-x-2">
      <MapPin aria-hidden="true" className={cx("row-span-2 size-4", isExact ? "text-buy" : "text-warning")} />
      {place ? (
        <PlaceLine place={place} hintEnd={hintEnd} />
      ) : (
        <LookedUpPlace key={coordinatesText(user)} user={user} hintEnd={hintEnd} />
      )}
      <div className="flex gap-2 whitespace-nowrap text-2xs text-muted">
        <span className={cx("font-semibold", TONE_TEXT[onCard && !isExact ? "warning" : tone])}>{label}</span>
        {user.locatedAt !== undefined && (
          <span className="truncate">{`${onCard ? "" : "updated "}${timeAgo(user.locatedAt)}`}</span>
        )}
        {map && (
          <a
            href={map}
            target="_blank"
            rel="noopener noreferrer"
            className="-m-2 p-2 font-semibold text-brand hover:underline"
          >
            Map
          </a>
        )}
      </div>
    </div>
  );
}

interface PlaceLineProps extends ComponentProps<"div"> {
  place: string;
  /** Follows the place in the tooltip. */
  hintEnd: string;
}

const PlaceLine = ({ place, hintEnd, children, ref }: PlaceLineProps) => (
  <div ref={ref} title={place + hintEnd} className="truncate font-medium text-dense">
    {children}
    {place}
  </div>
);

/** Requests the place name once its row is in view and the scrolling has stopped. */
function LookedUpPlace({ user, hintEnd }: UserProps & { hintEnd: string }) {
  const line = useRef<HTMLDivElement>(null);
  // An empty string is a cached answer too, meaning that the service knows no name, so it must not
  // be treated as missing.
  const [name, setName] = useState(() => cachedPlace(user));
  const [isLookingUp, setLookingUp] = useState(false);
  // An effect event sees the latest user without being a dependency, so a reload that brings a new
  // user object does not restart the wait.
  const lookUp = useEffectEvent(() => {
    setLookingUp(true);
    // The listener may be called before this returns, if another row has filled the cache since
    // this one mounted.
    const unsubscribe = lookUpPlace(user, setName);
    return () => {
      unsubscribe();
      setLookingUp(false);
    };
  });
  // A failed request also delivers an empty string. The row then shows the fallback text and does
  // not ask again until it mounts anew.
  const isKnown = name !== undefined;

  // Once a name arrives, the dependency changes: React runs the cleanup that ends the watch, and
  // the next run returns at once.
  useEffect(() => {
    if (isKnown || !line.current) return;
    return whenAtRest(line.current, () => lookUp());
  }, [isKnown]);

  return (
    <PlaceLine
      ref={line}
      hintEnd={hintEnd}
      place={isKnown ? name || fallbackPlaceText(user) : "Fetching location..."}
    >
      {isLookingUp && !isKnown && (
        <Spinner className="mr-1.5 inline-block size-3! align-[-0.1em] text-muted" />
      )}
    </PlaceLine>
  );
}
