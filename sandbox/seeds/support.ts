/*
 * Opens support chats in different stages: resolved, answered but unread, and still waiting for a
 * reply. Each brand's client asks and its `admin` answers, with times counted back from now.
 * Nothing is added once any thread exists.
 */
import type { Broker } from "../broker.ts";
import { HOUR } from "../market/calendar.ts";
import { changeStatus, openThread, postMessage, threadsOf } from "../support/threads.ts";

const chats = [
  {
    username: "client",
    hoursAgo: 98,
    question: "Where can I download last week's bill?",
    reply: "Open Settlement, pick the week and press PDF.",
    isResolved: true,
  },
  {
    username: "arjun",
    hoursAgo: 26,
    question: "Can my limit for MCX be raised?",
    reply: "Your master decides that. How many lots do you need?",
  },
  { username: "meera", hoursAgo: 3, question: "How long does a withdrawal usually take?" },
  {
    username: "hetal",
    hoursAgo: 1,
    question: "I have a new mobile number. How do I change it on my account?",
  },
];

/** A chat in each status for every brand. */
export function seedSupportChats(broker: Broker): void {
  if (threadsOf(broker).size > 0) return;
  for (const { server } of broker.settings.brands) {
    for (const { username, hoursAgo, question, reply, isResolved } of chats) {
      const [client, admin] = [broker.find(server, username), broker.find(server, "admin")];
      if (!client || !admin) continue;
      // Counts from the question, not from now: for a chat of 98 hours ago, `after(0.5)` is 97.5
      // hours ago.
      const after = (hours: number) => new Date(Date.now() - (hoursAgo - hours) * HOUR);
      const thread = openThread(broker, client);
      postMessage(thread, client, question, null, after(0));
      if (!reply) continue;
      postMessage(thread, admin, reply, null, after(0.2));
      // Set after both messages, so that the answer counts as unread for the client unless the
      // chat is resolved.
      thread.unread = { staff: 0, user: isResolved ? 0 : 1 };
      if (isResolved) changeStatus(thread, client, "Resolved", after(0.5));
    }
  }
}
