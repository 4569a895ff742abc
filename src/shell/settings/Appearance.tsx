/*
 * Lays out this device's look and sound settings as a column of titled cards, each around a
 * control that handles its own setting. The app icon card is rendered only where isPhoneApp()
 * holds. The sound switch starts from the stored preference, then keeps local state and writes
 * every change back.
 */
import { useState } from "react";
import { isPhoneApp } from "@/core/platform/platform";
import { isSoundEnabled, playSound, setSoundEnabled } from "@/core/sound/sound";
import { Switch } from "@/core/ui/controls/Switch";
import { Card } from "@/core/ui/display/Card";
import { AppIcons } from "./AppIcons";
import { SettingsPage } from "./SettingsPage";
import { TextSizes } from "./TextSizes";
import { ThemeModes } from "./ThemeModes";

/** How the application looks and sounds on this device. */
export default function Appearance() {
  return (
    <SettingsPage title="Appearance">
      <Card title="App theme">
        <ThemeModes />
      </Card>
      <Card title="Text size">
        <TextSizes />
      </Card>
      {isPhoneApp() && (
        <Card title="App icon">
          <AppIcons />
        </Card>
      )}
      <Card title="Sound">
        <TradeSounds />
      </Card>
    </SettingsPage>
  );
}

function TradeSounds() {
  // Passed uncalled, so React reads the stored setting for the initial state and not at each
  // render.
  const [isOn, setOn] = useState(isSoundEnabled);
  const choose = (on: boolean) => {
    setOn(on);
    setSoundEnabled(on);
    // Only switching on plays a sample, and the new setting is already in place when playSound
    // runs.
    if (on) playSound("notif", { volume: 0.8 });
  };
  return (
    <Switch
      label={<b className="font-semibold">Trade sounds</b>}
      hint="Play a sound for orders, login and alerts"
      checked={isOn}
      onChange={choose}
    />
  );
}
