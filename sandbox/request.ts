import type { IncomingMessage } from "node:http";
import { buffer } from "node:stream/consumers";
import { Refused } from "./answers.ts";
import type { Call, Fields } from "./types.ts";

type Parts = NonNullable<Call["form"]>;

export const isFields = (value: unknown): value is Fields =>
  typeof value === "object" && value !== null && !Array.isArray(value);

/** The `data` member of a JSON body. */
export async function readJson(request: IncomingMessage): Promise<Fields> {
  const text = (await buffer(request)).toString("utf8");
  try {
    const body: unknown = JSON.parse(text);
    if (isFields(body) && isFields(body.data)) return body.data;
  } catch {
    // Refused below, like every other body that holds no record.
  }
  throw new Refused("The request holds no record.");
}

/** The parts of an upload, and its text parts as the record; nothing when the request is no form. */
export async function readForm(
  request: IncomingMessage,
): Promise<{ parts: Parts; record: Fields } | undefined> {
  const type = request.headers["content-type"] ?? "";
  if (!type.startsWith("multipart/form-data")) return undefined;
  const form = await new Response(new Uint8Array(await buffer(request)), {
    headers: { "content-type": type },
  }).formData();
  const parts: Parts = new Map();
  for (const [name, value] of form) {
    parts.set(
      name,
      typeof value === "string"
        ? value
        : { name: value.name, type: value.type, bytes: Buffer.from(await value.arrayBuffer()) },
    );
  }
  const texts = [...parts].filter(([, value]) => typeof value === "string");
  return { parts, record: Object.fromEntries(texts) };
}
