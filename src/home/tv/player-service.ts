/*
 * Builds the addresses for embedding and watching a channel, and posts playback commands to the
 * embedded player, which `enablejsapi=1` in the embed address makes receptive to them.
 */
import { services } from "@/core/brand/brands";
import type { LiveTvChannel } from "./channels";

export const playerAddress = (server: number): string =>
  server === 1 ? services.videoPlayerPrivate : services.videoPlayer;

export function liveTvEmbedUrl(
  { videoId, channelId }: LiveTvChannel,
  server: number,
  isMuted: boolean,
): string {
  // Either form ends in its separator, so the shared parameters can follow directly:
  // `ID?autoplay=1` or `live_stream?channel=ID&autoplay=1`.
  const video = videoId ? `${videoId}?` : `live_stream?channel=${channelId}&`;
  const origin = encodeURIComponent(window.location.origin);
  return `${playerAddress(server)}${video}autoplay=1&mute=${isMuted ? 1 : 0}&controls=1&rel=0&playsinline=1&enablejsapi=1&origin=${origin}`;
}

export const watchUrl = ({ videoId }: LiveTvChannel): string => services.videoWatch + videoId;

type Command = "playVideo" | "pauseVideo" | "mute" | "unMute" | "setVolume";

/** Posts a command to the player's own origin only. */
export function sendCommand(frame: HTMLIFrameElement | null, func: Command, ...args: number[]): void {
  frame?.contentWindow?.postMessage(
    JSON.stringify({ event: "command", func, args }),
    new URL(frame.src).origin,
  );
}
