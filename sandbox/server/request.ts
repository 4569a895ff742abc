import type { IncomingMessage } from "node:http";
import { buffer } from "node:stream/consumers";
import { type Fields, isRecord, parseJson, record } from "../../src/core/read.ts";
import { Refused } from "./answers.ts";

/** The `data` member of a JSON body, or the parts of a form, files included. */
export async function readRecord(request: IncomingMessage): Promise<Fields> {
  const body = await buffer(request);
  const type = request.headers["content-type"] ?? "";
  if (type.startsWith("multipart/form-data")) {
    const form = new Response(new Uint8Array(body), { headers: { "content-type": type } }).formData();
    return Object.fromEntries(await form);
  }
  const { data } = record(parseJson(body.toString("utf8")));
  if (!isRecord(data)) throw new Refused("The request holds no record.");
  return data;
}
