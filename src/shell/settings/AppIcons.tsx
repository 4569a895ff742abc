/*
 * Lets the user pick one of the base app icons and hands the choice to the phone's launcher. The
 * stored choice is selected at first; once the phone reports its installed icon, that or a pending
 * change replaces it. A tap asks for the installed icon again, and the selection moves only when
 * the change succeeds.
 */
import { useEffect, useState } from "react";
import { useAction } from "@/core/api/useAction";
import {
  BASE_APP_ICONS,
  chooseAppIcon,
  currentAppIcon,
  getChosenAppIcon,
  getPendingAppIcon,
} from "@/core/device/launcher-icon";
import { toast } from "@/core/toast";
import { cx } from "@/core/ui/cx";

/**
 * Also narrows the type: null and icons outside the base set give false.
 */
const isBase = (icon: string | null): icon is string => BASE_APP_ICONS.some((base) => base === icon);

/** The icon now on the home screen; a festival icon counts as the main one. */
async function installedIcon(): Promise<string> {
  const icon = await currentAppIcon();
  return isBase(icon) ? icon : BASE_APP_ICONS[0];
}

/** The icon on the phone's home screen. */
export function AppIcons() {
  const [selected, setSelected] = useState(getChosenAppIcon);
  useEffect(() => {
    installedIcon().then(
      (icon) => {
        // A pending change is not yet on the home screen, so the installed icon would show the old
        // choice as selected.
        const pending = getPendingAppIcon();
        setSelected(isBase(pending) ? pending : icon);
      },
      // The stored choice stays selected.
      () => undefined,
    );
  }, []);
  const [choose, isBusy] = useAction(async (icon: string) => {
    try {
      // If the phone can't tell its icon, the first base icon stands in and the change goes on.
      const current = await installedIcon().catch(() => BASE_APP_ICONS[0]);
      // Resolves to true when the new icon has to wait until the app is left; only then is the
      // user told.
      const isLater = await chooseAppIcon(icon, current);
      setSelected(icon);
      if (isLater) toast.success("New icon will show on your home screen after you leave the app.");
    } catch {
      toast.error("Could not change the app icon");
    }
  });
  return (
    <div className="grid grid-cols-4 gap-2">
      {BASE_APP_ICONS.map((icon) => (
        <button
          key={icon}
          type="button"
          aria-pressed={icon === selected}
          disabled={isBusy}
          onClick={() => icon !== selected && choose(icon)}
          className={cx(
            "grid justify-items-center gap-2 text-sm disabled:opacity-60",
            icon === selected ? "font-semibold" : "text-muted",
          )}
        >
          <img
            src={`./app-icons/${icon}.png`}
            alt={`${icon} icon`}
            className={cx(
              "size-14 rounded-[22%] outline-2 outline-offset-3",
              icon === selected ? "outline-brand" : "outline-transparent",
            )}
          />
          {icon}
        </button>
      ))}
    </div>
  );
}
