import { vi } from "vitest";
import type { Fields } from "../read";

/**
 * Stubs the backend in a test. `answer` returns the response body, or a whole `Response`; when it throws, the
 * connection is lost.
 */
export function stubBackend(answer: (operation: string, data: Fields) => unknown): void {
  vi.stubGlobal("fetch", async (address: string, { body }: { body: string }) => {
    const operation = address.split("/").at(-1) ?? "";
    const result = await answer(operation, JSON.parse(body).data);
    return result instanceof Response ? result : Response.json(result);
  });
}
