import { vi } from "vitest";
import type { Fields } from "../read";

/**
 * Stands in for the backend in a test: is given an operation with its data, and gives the answer. What it throws is a
 * lost connection.
 */
export function stubBackend(answer: (operation: string, data: Fields) => unknown): void {
  vi.stubGlobal("fetch", async (address: string, { body }: { body: string }) => {
    const operation = address.split("/").at(-1) ?? "";
    return Response.json(await answer(operation, JSON.parse(body).data));
  });
}
