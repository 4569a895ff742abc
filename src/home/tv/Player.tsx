/*
 * Draws the stream's iframe and lays status panes, a top strip and a control bar over it. Play and
 * sound buttons post commands into the frame, while server, refresh and full screen are handed to
 * the parent through callbacks. Nothing is read back from the embedded player, so `isPlaying`
 * records what was last asked for rather than what the video does. Play state, loading and the
 * visibility of the controls live here and start afresh with each `key`; mute and full screen come
 * from the parent and outlast the frame.
 */
import {
  ExternalLink,
  Maximize,
  Minimize,
  Pause,
  Play,
  RotateCw,
  Server,
  TvMinimal,
  Volume2,
  VolumeX,
} from "lucide-react";
import { type ReactNode, useRef, useState } from "react";
import { openAddress } from "@/core/device/open-address";
import { formatTime } from "@/core/format/dates";
import { useEverySecond } from "@/core/live/useEverySecond";
import { cx } from "@/core/ui/cx";
import { Spinner } from "@/core/ui/states/Spinner";
import { useTimedFlag } from "@/core/ui/useTimedFlag";
import type { LiveTvChannel } from "./channels";
import { liveTvEmbedUrl, sendCommand, watchUrl } from "./player-service";

/**
 * Handed to `useTimedFlag` for the loading pane, which the frame's load event also takes down.
 */
const LONGEST_LOADING = 5000;
const CONTROLS_TIME = 5000;

/**
 * Fills the whole player. The panes come after the iframe in the markup and so cover it, while the
 * strips with the buttons come later still and stay on top of a pane.
 */
const PANE =
  "absolute inset-0 flex flex-col items-center justify-center gap-2 bg-neutral-950 px-6 text-center text-sm";
const CHIP = "flex h-7 shrink-0 items-center gap-1.5 rounded-md px-2 font-semibold text-2xs";

/**
 * The parent owns these values: a press here only calls back, and the new value returns as a prop.
 */
interface PlayerProps {
  /**
   * Becomes the iframe's DOM id, so it has to be unique on the page.
   */
  frameId: string;
  channel: LiveTvChannel;
  server: number;
  isMuted: boolean;
  isFullScreen: boolean;
  isUnreachable: boolean;
  onMute: (isMuted: boolean) => void;
  onNextServer: () => void;
  onRefresh: () => void;
  onFullScreen: () => void;
}

/** One player frame with its controls. Give it a new `key` for each frame: it starts loading and playing. */
export function Player(props: PlayerProps) {
  const { channel, server, isMuted, isFullScreen, isUnreachable } = props;
  // Null until the iframe is mounted, which `sendCommand` accepts by doing nothing.
  const frame = useRef<HTMLIFrameElement>(null);
  // Starts true because the embed address asks for autoplay.
  const [isPlaying, setPlaying] = useState(true);
  // Starts true for a new frame. No code here raises it again, so the reload caused by a mute
  // change does not bring the loading pane back.
  const [isLoading, setLoading] = useTimedFlag(LONGEST_LOADING, true);
  // Entering the bar raises the flag again; only a mouse that leaves it lowers it at once.
  const [hasControls, setHasControls] = useTimedFlag(CONTROLS_TIME, true);

  // The command is chosen from the state before the flip: while `isPlaying` is true it sends
  // "pauseVideo", then stores false.
  function togglePlay() {
    sendCommand(frame.current, isPlaying ? "pauseVideo" : "playVideo");
    setPlaying(!isPlaying);
  }

  function toggleSound() {
    // The commands go to the player now in the frame. `onMute` then changes the `mute` parameter
    // of the `src`, so the choice also holds for the player that loads next.
    sendCommand(frame.current, isMuted ? "unMute" : "mute");
    // Unmuting also sets full volume, since a player left at volume 0 would stay silent.
    if (isMuted) sendCommand(frame.current, "setVolume", 100);
    props.onMute(!isMuted);
    // The new address loads the player again, which starts it.
    setPlaying(true);
  }

  // An unreachable player takes precedence over the loading pane, and it keeps the control bar
  // visible so that another server can be picked. The overlay strips ignore the pointer except on
  // their controls, so clicks elsewhere reach the video. The unmute chip waits until loading is
  // over.
  return (
    <>
      <iframe
        ref={frame}
        id={props.frameId}
        title={channel.name}
        src={liveTvEmbedUrl(channel, server, isMuted)}
        allow="autoplay; fullscreen; encrypted-media; picture-in-picture; clipboard-write; web-share; accelerometer; gyroscope"
        onLoad={() => setLoading(false)}
        className="absolute inset-0 size-full"
      />
      {isUnreachable ? (
        <p role="alert" className={PANE}>
          <TvMinimal aria-hidden="true" className="size-8 opacity-50" />
          The video player cannot be reached. Check your connection or try another server.
        </p>
      ) : (
        isLoading && (
          <p role="status" className={PANE}>
            <Spinner className="size-6" />
            Loading Live Stream…
          </p>
        )
      )}
      <div className="pointer-events-none absolute inset-x-0 top-0 flex items-start justify-between gap-1.5 p-2 [&_button]:pointer-events-auto">
        <div className="flex flex-wrap gap-1.5">
          <span className={cx(CHIP, "bg-red-600")}>● LIVE TV</span>
          <span className={cx(CHIP, "bg-neutral-800")}>SERVER {server}</span>
          {isMuted && !isLoading && !isUnreachable && (
            <button
              type="button"
              title="Click to unmute sound"
              onClick={toggleSound}
              className={cx(CHIP, "bg-amber-400 text-black")}
            >
              <VolumeX className="size-3.5" />
              Tap to Unmute Sound
            </button>
          )}
        </div>
        <button
          type="button"
          onClick={() => openAddress(watchUrl(channel))}
          className={cx(CHIP, "bg-neutral-800 hover:bg-neutral-700")}
        >
          <ExternalLink className="size-3.5" />
          Open Stream
        </button>
      </div>
      <div className="pointer-events-none absolute inset-x-0 bottom-0 bg-linear-to-t from-black/90 pt-8">
        <p className="px-3 font-semibold text-sm *:block *:truncate">
          <span>
            {channel.logo} {channel.name}
          </span>
          <span className="font-normal text-white/75 text-xs">{channel.description}</span>
        </p>
        <div
          onPointerEnter={() => setHasControls(true)}
          // A finger leaves the bar with every tap.
          onPointerLeave={({ pointerType }) => pointerType === "mouse" && setHasControls(false)}
          className={cx(
            "pointer-events-auto flex items-center border-red-600 border-b-2 px-1 transition-opacity has-focus-visible:opacity-100 hover:opacity-100",
            // A tap that only brings the controls back must not press one of them.
            !hasControls && !isUnreachable && "opacity-0 not-hover:*:pointer-events-none",
          )}
        >
          <Control title={isPlaying ? "Pause Stream" : "Play Stream"} onClick={togglePlay}>
            {isPlaying ? <Pause /> : <Play />}
          </Control>
          <Control title={isMuted ? "Unmute Audio" : "Mute Audio"} onClick={toggleSound}>
            {isMuted ? <VolumeX /> : <Volume2 />}
          </Control>
          <Clock />
          <Control title="Switch Server" onClick={props.onNextServer}>
            <Server className="max-sm:hidden" />
            Server {server}
          </Control>
          <Control title="Refresh Stream" onClick={props.onRefresh}>
            <RotateCw />
          </Control>
          <Control title="Toggle Fullscreen" onClick={props.onFullScreen}>
            {isFullScreen ? <Minimize /> : <Maximize />}
          </Control>
        </div>
      </div>
    </>
  );
}

/**
 * The spread passes the title, the click handler and the children to the button. For the buttons
 * that hold only an icon, `title` is the sole text that names them.
 */
const Control = (props: { title: string; onClick: () => void; children: ReactNode }) => (
  <button
    type="button"
    {...props}
    className="flex h-10 min-w-9 shrink-0 items-center justify-center gap-1.5 rounded-lg px-1.5 font-semibold text-xs -outline-offset-2 hover:bg-white/15 [&_svg]:size-4"
  />
);

/**
 * A component of its own, so that the tick each second redraws this text and not the whole player.
 * Digits of equal width keep the time from shifting as it changes.
 */
function Clock() {
  const time = useEverySecond(() => formatTime(Date.now(), "hh:mm:ss a"));
  return <span className="flex-1 whitespace-nowrap px-1 text-xs tabular-nums">{time}</span>;
}
