/*
 * Shows the button controls in their variants, sizes and states, as three titled or plain rows of
 * fixed examples. Just one of them does anything when pressed: Save starts a delay through
 * useAction, and the flag that comes back with it feeds that button's busy state.
 */
import { Bell, Download, Plus, RotateCw, Settings } from "lucide-react";
import { useAction } from "@/core/api/useAction";
import { Button, type ButtonVariant } from "@/core/ui/controls/Button";
import { IconButton } from "@/core/ui/controls/IconButton";
import { Row } from "../Row";

/**
 * Typing the list as ButtonVariant makes a misspelt variant a compile error, but a variant newly
 * added to the type is not demanded here and has to be added by hand.
 */
const VARIANTS: readonly ButtonVariant[] = ["primary", "secondary", "quiet", "danger", "buy", "sell"];

export default function Buttons() {
  // A new promise is made on each run and resolves after 1.5 seconds; it has no path that rejects.
  const [save, isSaving] = useAction(() => new Promise((done) => setTimeout(done, 1500)));
  return (
    <>
      <Row>
        {VARIANTS.map((variant) => (
          <Button key={variant} variant={variant}>
            {variant[0]?.toUpperCase() + variant.slice(1)}
          </Button>
        ))}
      </Row>
      <Row title="Sizes, icons, waiting, disabled">
        <Button size="small" icon={<Plus className="size-4" />}>
          Add
        </Button>
        <Button icon={<Download className="size-4" />}>Export</Button>
        <Button variant="primary" size="large">
          Place order
        </Button>
        <Button variant="primary" busy={isSaving} onClick={() => save()}>
          Save
        </Button>
        <Button variant="primary" busy>
          Saving
        </Button>
        <Button variant="primary" disabled>
          Disabled
        </Button>
      </Row>
      <Row title="Icon buttons; with the brand's shape">
        <IconButton label="Reload">
          <RotateCw />
        </IconButton>
        <IconButton label="Settings">
          <Settings />
        </IconButton>
        <IconButton label="Settings" disabled>
          <Settings />
        </IconButton>
        <IconButton label="Notifications" variant="brand">
          <Bell />
        </IconButton>
      </Row>
    </>
  );
}
