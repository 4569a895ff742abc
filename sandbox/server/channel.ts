import type { Server, Socket } from "socket.io";
import type { ReceivedEvents, SentEvents } from "../../src/core/channel/events.ts";

/** The event channel, with the application's events the other way round: the broker emits what it receives. */
export type Channel = Server<SentEvents, ReceivedEvents>;
export type Connection = Socket<SentEvents, ReceivedEvents>;
