/*
 * Shows the chosen channel in a player beside a list of channels, with a status line below. This
 * screen holds the channel, server, mute and reload state, and passes it down; the player and the
 * list only report back through callbacks. Channel, server and reload count together form the
 * frame's id, which is also the player's `key`, so changing one of them discards the old player
 * and starts a new one. Mute and full screen stay outside that id and carry over to the next
 * player.
 */
import { ChevronLeft, ChevronRight } from "lucide-react";
import { useState } from "react";
import { useFullScreen } from "@/core/device/useFullScreen";
import { useIsUnreachable } from "@/core/device/useIsUnreachable";
import { Button } from "@/core/ui/controls/Button";
import { cx } from "@/core/ui/cx";
import { Badge } from "@/core/ui/display/Badge";
import { Card } from "@/core/ui/display/Card";
import { LIVE_TV_CHANNELS, type LiveTvChannel } from "./channels";
import { Player } from "./Player";
import { playerAddress } from "./player-service";

/**
 * Servers are numbered from 1 to this value.
 */
const SERVERS = 3;

export default function LiveTv() {
  const [index, setIndex] = useState(0);
  const [server, setServer] = useState(1);
  // The count has no meaning of its own: it only has to differ from the last one to give a new
  // `frameId`.
  const [reloads, setReloads] = useState(0);
  const [isMuted, setMuted] = useState(true);
  const [isFullScreen, toggleFullScreen] = useFullScreen();
  // The cast holds as long as `index` stays within the list. It starts at 0, and `ChannelPanel`
  // only passes back positions from the list or wrapped ones.
  const channel = LIVE_TV_CHANNELS[index] as LiveTvChannel;
  const frameId = `livetv-frame-${index}-${reloads}-${server}`;
  // The fragment makes every new frame check the host again.
  const isUnreachable = useIsUnreachable(`${playerAddress(server)}#${frameId}`);
  const refresh = () => setReloads(reloads + 1);
  return (
    <div
      className={cx(
        "flex flex-col gap-3 bg-page p-3 lg:pl-5",
        isFullScreen ? "fixed inset-0 z-1000 overflow-y-auto" : "min-h-full lg:h-full",
      )}
    >
      <h1 className="sr-only">Live TV</h1>
      <div className="flex flex-1 flex-col gap-3 lg:min-h-0 lg:flex-row">
        <div className="relative min-h-72 shrink-0 overflow-hidden rounded-xl bg-black text-white max-lg:h-[56vw] lg:flex-1">
          <Player
            key={frameId}
            frameId={frameId}
            channel={channel}
            server={server}
            isMuted={isMuted}
            isFullScreen={isFullScreen}
            isUnreachable={isUnreachable}
            onMute={setMuted}
            onRefresh={refresh}
            onFullScreen={toggleFullScreen}
            onNextServer={() => {
              // Steps 1, 2, 3 and back to 1: for server 3, 3 % 3 is 0, plus 1 gives 1.
              setServer((server % SERVERS) + 1);
              // Both updates belong to one click, so React renders them together and only one new
              // frame is made.
              refresh();
            }}
          />
        </div>
        <ChannelPanel current={index} onSelect={setIndex} />
      </div>
      <p className="flex flex-wrap gap-x-4 gap-y-1 px-1 text-muted text-xs">
        <span className="mr-auto">Live Stock Market Broadcast</span>
        <span>🎬 {channel.name}</span>
        <span>{isUnreachable ? `🔴 Server ${server} Unreachable` : `🟢 Server ${server} Active`}</span>
      </p>
    </div>
  );
}

/**
 * Prev and Next wrap around the ends. With 8 channels, Prev at 0 gives (0 + 8 - 1) % 8 = 7, and
 * Next at 7 gives 0. Adding `count` first matters, since -1 % 8 is -1 in JavaScript and would
 * point outside the list.
 */
function ChannelPanel({ current, onSelect }: { current: number; onSelect: (index: number) => void }) {
  const count = LIVE_TV_CHANNELS.length;
  return (
    <Card
      flush
      title="Live Channels"
      actions={<Badge tone="buy">{count} Online</Badge>}
      className="flex shrink-0 flex-col lg:w-64"
    >
      <ul className="min-h-0 flex-1 overflow-y-auto p-1.5">
        {LIVE_TV_CHANNELS.map(({ name, category, logo }, index) => (
          <li key={name}>
            <button
              type="button"
              aria-current={index === current}
              onClick={() => onSelect(index)}
              className={cx(
                "flex w-full items-center gap-3 rounded-lg p-2 text-left",
                index === current ? "bg-brand/10 text-brand" : "hover:bg-hover",
              )}
            >
              <span
                aria-hidden="true"
                className="grid size-9 shrink-0 place-items-center rounded-lg bg-well text-lg"
              >
                {logo}
              </span>
              <span className="font-semibold text-sm">
                {name}
                <span className="block font-normal text-muted text-xs">{category}</span>
              </span>
            </button>
          </li>
        ))}
      </ul>
      <div className="flex gap-2 border-line border-t p-2 *:flex-1">
        <Button
          icon={<ChevronLeft className="size-4" />}
          onClick={() => onSelect((current + count - 1) % count)}
        >
          Prev
        </Button>
        <Button onClick={() => onSelect((current + 1) % count)}>
          Next
          <ChevronRight className="size-4" />
        </Button>
      </div>
    </Card>
  );
}
