/*
 * Checks, through the hook alone and without any form on screen, where the login of a freshly
 * opened demo account is sent. The account is filled in, submitted, and the captured request is
 * compared with the address and server name of the brand in use.
 */
import { act, renderHook, waitFor } from "@testing-library/react";
import type { FormEvent } from "react";
import { afterEach, expect, test, vi } from "vitest";
import { BRAND_TABLE, DEFAULT_BRAND_CONFIG } from "@/core/brand/brands";
import { deviceStore } from "@/core/platform/storage";
import { unknownPlace } from "../sign-in/visitor";
import { useLoginForm } from "./useLoginForm";

// The development brands share one backend, which would hide a login that goes to the wrong one.
const dunmark = BRAND_TABLE.find(({ SERVER }) => SERVER === "DUNMARK") ?? DEFAULT_BRAND_CONFIG;
// Changes the record inside the shared table itself, so code that looks the brand up there gets
// this address too.
Object.assign(dunmark, { API_BASE_URL: "https://dunmark.example" });

afterEach(() => vi.unstubAllGlobals());

test.each(["DEMO", ""])(
  "a demo account with the server '%s' logs in at the brand that is shown",
  async (server) => {
    deviceStore.set("appSound", "0");
    const send = vi.fn<typeof fetch>(async () => Response.json({ error: "True" }));
    vi.stubGlobal("fetch", send);
    const { result } = renderHook(() =>
      useLoginForm({ key: "DUNMARK", record: dunmark }, () => unknownPlace),
    );
    const account = { kind: "demo", username: "D1", password: "p", investor_password: "", server } as const;
    act(() => result.current.fillIn(account));
    // Needs its own act, because result.current must be read again after fillIn has rendered; the
    // earlier submit could still hold the empty fields.
    act(() => result.current.submit({ preventDefault() {} } as FormEvent));
    await waitFor(() => expect(send).toHaveBeenCalled());
    // The empty fallback lets a missing call fail in the expectations below and not while
    // unpacking.
    const [address, init] = send.mock.calls[0] ?? [];
    expect(address).toBe("https://dunmark.example/login");
    expect(JSON.parse(String(init?.body)).data.server).toBe("DEMO");
  },
);
