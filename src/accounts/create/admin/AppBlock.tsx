/*
 * Edits the optional app of a new admin: logo, name, domain, colour and two addresses. The state
 * belongs to the parent; each control sends only the keys it changes, and the parent merges them.
 * What is shown for an empty name or colour comes from the same helpers in `./app` that build the
 * request, so the form previews what would be sent.
 */
import { ChevronRight } from "lucide-react";
import { useState } from "react";
import { Checkbox } from "@/core/ui/controls/Checkbox";
import { cx } from "@/core/ui/cx";
import { TextField } from "@/core/ui/fields/TextField";
import { NO_AUTOFILL } from "../CredentialFields";
import {
  type AppBlockState,
  appNameFromServer,
  appNameOf,
  colourOf,
  normaliseDomain,
  SAMPLE_DOMAIN,
} from "./app";
import { LogoField } from "./LogoField";

/**
 * `onChange` takes a partial state, so a control need not know the other fields. Clearing a text
 * means sending "", whereas a missing key leaves the field alone.
 */
interface AppFieldsProps {
  app: AppBlockState;
  onChange: (changes: Partial<AppBlockState>) => void;
}

/** These fields are not `required`: the app name has a default, and the others have checks with their own messages. */
const marked = (label: string) => (
  <>
    {label} <span className="text-sell">*</span>
  </>
);

/**
 * Turning the app off hides the fields but leaves them mounted, so what was entered is back when
 * it is turned on again. Typed app names lose everything but ASCII letters and digits: "My App-2"
 * becomes "MyApp2".
 */
export function AppBlock({ server, ...props }: AppFieldsProps & { server: string }) {
  // `server` is split off because only the name and its placeholder need it; the rest is spread
  // into the two parts below.
  const { app, onChange } = props;
  return (
    <section className="self-start rounded-xl border border-line">
      <Checkbox
        label={<span className="font-semibold">Make app for this admin</span>}
        hint="Logo, icons, colour and domain"
        className="flex-row-reverse px-4 py-3"
        checked={app.enabled}
        onChange={(enabled) => onChange({ enabled })}
      />
      <div hidden={!app.enabled} className="grid grid-cols-1 gap-4 border-line border-t p-4">
        <LogoField
          label={marked("App logo")}
          appName={appNameOf(app, server) || "App"}
          logo={app.logo}
          onChange={(logo) => onChange({ logo })}
        />
        <div className="grid grid-cols-1 gap-x-3 gap-y-4 sm:grid-cols-2">
          <TextField
            {...NO_AUTOFILL}
            label={marked("App name")}
            placeholder={appNameFromServer(server) || "Dunmark"}
            value={app.appName}
            onChange={(typed) => onChange({ appName: typed.replace(/[^A-Za-z\d]/g, "") })}
          />
          <TextField
            {...NO_AUTOFILL}
            label={marked("Domain")}
            inputMode="url"
            placeholder={SAMPLE_DOMAIN}
            value={app.domain}
            onChange={(domain) => onChange({ domain })}
          />
        </div>
        <ThemeColour {...props} />
        <ServerAddresses {...props} />
      </div>
    </section>
  );
}

/**
 * Tests in the same order as `colourOf`, so the text matches the swatch. A logo without a colour
 * of its own counts like no logo and gives the default text.
 */
function colourSource({ color, logo }: AppBlockState): string {
  if (color) return "Your colour";
  return logo?.color ? "Picked from the logo automatically" : "Default blue (pick a logo to use its colour)";
}

function ThemeColour({ app, onChange }: AppFieldsProps) {
  // Has a value even for an empty form, "#435abd", which the colour input needs because it cannot
  // be empty. Choosing a colour fills `app.color`, and the button sets it back to "" so that the
  // logo's colour or the default applies again.
  const colour = colourOf(app);
  return (
    <div className="flex items-center gap-3">
      <label
        title="Change colour"
        className="relative size-10 shrink-0 rounded-lg outline-brand outline-offset-2 has-focus-visible:outline-2"
        style={{ background: colour }}
      >
        <input
          type="color"
          aria-label="Theme colour"
          className="absolute inset-0 size-full cursor-pointer opacity-0"
          value={colour}
          onChange={(event) => onChange({ color: event.target.value })}
        />
      </label>
      <p className="min-w-0 flex-1 font-medium text-sm">
        Theme colour <span className="font-mono text-muted text-xs">{colour}</span>
        <span className="block font-normal text-muted text-xs">{colourSource(app)}</span>
      </p>
      {app.color && (
        <button
          type="button"
          className="py-2 font-semibold text-brand text-xs"
          onClick={() => onChange({ color: "" })}
        >
          Use logo colour
        </button>
      )}
    </div>
  );
}

function ServerAddresses({ app, onChange }: AppFieldsProps) {
  // Closing removes the two inputs, but their texts live in `app` and are there again on opening.
  const [isOpen, setOpen] = useState(false);
  const host = `new.${normaliseDomain(app.domain) || SAMPLE_DOMAIN}`;
  // `as const` keeps "url" a literal type instead of widening it to string. The labels are hidden,
  // so the placeholders name the fields too.
  const field = { ...NO_AUTOFILL, inputMode: "url", labelHidden: true } as const;
  return (
    <div className="grid grid-cols-1 gap-2">
      <button
        type="button"
        aria-expanded={isOpen}
        onClick={() => setOpen(!isOpen)}
        className="flex h-8 items-center gap-1 justify-self-start font-semibold text-muted text-xs hover:text-ink"
      >
        <ChevronRight
          aria-hidden="true"
          className={cx("size-4 transition-transform", isOpen && "rotate-90")}
        />
        Server addresses
      </button>
      {isOpen && (
        <>
          <TextField
            {...field}
            label="API address"
            placeholder={`API: https://${host}:30049`}
            value={app.apiUrl}
            onChange={(apiUrl) => onChange({ apiUrl })}
          />
          <TextField
            {...field}
            label="Socket address"
            placeholder={`Socket: https://${host}:30200`}
            hint={`Leave empty to use ${host} on ports 20049 and 20200.`}
            value={app.socketUrl}
            onChange={(socketUrl) => onChange({ socketUrl })}
          />
        </>
      )}
    </div>
  );
}
