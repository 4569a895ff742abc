/*
 * Checks which password leaves the device when one is remembered, and that it never shows on
 * screen. Before each test a saved login for "asha" is planted in the platform and the device
 * store, and afterwards everything is removed again. Most tests go through a helper that renders a
 * form, waits for the remembered password and returns a list that fills up as requests are sent.
 * The last one drives the hook directly to check the address of a demo login.
 */
import { act, cleanup, fireEvent, render, renderHook, screen, waitFor } from "@testing-library/react";
import type { FormEvent } from "react";
import { MemoryRouter } from "react-router";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { stubBackend } from "@/core/api/testing";
import { adoptBrand } from "@/core/brand/brand";
import { BRAND_TABLE, DEFAULT_BRAND_CONFIG } from "@/core/brand/brands";
import { setPlatform } from "@/core/platform/platform";
import { deviceStore } from "@/core/platform/storage";
import { emptyDevice } from "@/core/session/testing";
import { emit } from "@/core/signals";
import { unknownPlace } from "../sign-in/visitor";
import { DesktopLoginForm } from "./DesktopLoginForm";
import Login from "./Login";
import { PhoneLoginForm } from "./PhoneLoginForm";
import { useLoginForm } from "./useLoginForm";

/**
 * Made once outside the components, so that every render of a form gets the same object.
 */
const brand = { key: "VELMORA", record: DEFAULT_BRAND_CONFIG };

beforeEach(() => {
  setPlatform({
    credentials: {
      // Answers through a promise, so a form is on screen before it knows the password. That is
      // why the tests have to wait for it.
      getCredentials: async () => ({ username: "asha", password: "Secret1" }),
      setCredentials: async () => {},
      deleteCredentials: async () => {},
    },
  });
  // Names the same user and the same server as the brand of the forms, so the saved login belongs
  // to them.
  deviceStore.set("accountsList", JSON.stringify([{ username: "asha", server: "VELMORA" }]));
  deviceStore.set("appSound", "0");
  // Sent after the list is stored, so that whatever reads the list on this signal finds the new
  // entry.
  emit("auth_state_changed");
});

// The components are unmounted first, so none of them is still on screen when the platform and the
// store are reset beneath it.
afterEach(() => {
  cleanup();
  setPlatform();
  emptyDevice();
  vi.unstubAllGlobals();
});

const field = (label: string) => screen.getByLabelText<HTMLInputElement>(label);
/**
 * Replaces the whole value in one change event, unlike a user who types key by key.
 */
const type = (label: string, value: string) => fireEvent.change(field(label), { target: { value } });
const signInButton = () => screen.getByRole<HTMLButtonElement>("button", { name: "Sign In" });

/**
 * The hook can only run inside a component, so this small one joins it to the phone layout without
 * the rest of the Login screen.
 */
function PhoneForm() {
  const form = useLoginForm(brand, () => unknownPlace);
  return <PhoneLoginForm form={form} brand={brand.record} onChangeServer={undefined} onOpen={() => {}} />;
}

function WindowForm() {
  const form = useLoginForm(brand, () => unknownPlace);
  return <DesktopLoginForm form={form} brand={brand.record} onChangeServer={undefined} />;
}

/** Opens the form with the remembered password of the last user, and returns what is sent. */
async function open(Form = PhoneForm) {
  // The caller gets this very array while it is still empty, and later requests are added to it.
  const sent: unknown[] = [];
  stubBackend((_, { username, password }) => {
    sent.push([username, password]);
    return { error: "True", message: "No" };
  });
  render(<Form />, { wrapper: MemoryRouter });
  // Nothing has been typed yet, so an enabled button means that the remembered password has
  // arrived.
  await waitFor(() => expect(signInButton().disabled).toBe(false));
  return sent;
}

// The middle value lists what to type by field label, in that order. In the second case only the
// password is typed, so "asha" still comes from the saved login while "Mine2" replaces "Secret1".
test.each<[string, typed: Record<string, string>, sent: string[]]>([
  ["is sent when nothing is typed", {}, ["asha", "Secret1"]],
  ["gives way to what is typed", { Password: "Mine2" }, ["asha", "Mine2"]],
  ["is not sent with another login name", { Login: "rohan", Password: "Mine2" }, ["rohan", "Mine2"]],
])("a remembered password %s", async (_, typed, expected) => {
  const sent = await open();
  for (const [label, value] of Object.entries(typed)) type(label, value);
  fireEvent.click(signInButton());
  // Comparing the whole list also proves that no second request went out by then.
  await waitFor(() => expect(sent).toEqual([expected]));
});

// Changing the name to "rohan" blocks signing in and going back to "asha" allows it again, so the
// remembered password is set aside and not lost. Typing "M" and deleting it is different: once the
// password field has been edited, an empty field counts as empty.
test("without the login name that it belongs to, a remembered password signs nobody in", async () => {
  await open();
  type("Login", "rohan");
  expect(signInButton().disabled).toBe(true);
  type("Login", "asha");
  expect(signInButton().disabled).toBe(false);
  type("Password", "M");
  type("Password", "");
  expect(signInButton().disabled).toBe(true);
});

// Renders the full Login screen, because it is the key on the brand's server there that replaces
// the form when the brand changes.
test("another broker, chosen in another window, gets no password of the one before", async () => {
  const sent = await open(Login);
  act(() => adoptBrand("DUNMARK"));
  // Checked without waiting, since the password must be gone as soon as the brand has changed.
  expect(signInButton().disabled).toBe(true);
  type("Login", "asha");
  type("Password", "Mine2");
  act(() => adoptBrand("VELMORA"));
  await waitFor(() => expect(signInButton().disabled).toBe(false));
  fireEvent.click(signInButton());
  // "Mine2" was typed for the other broker and vanished with its form, so the saved password is
  // sent after the return.
  await waitFor(() => expect(sent).toEqual([["asha", "Secret1"]]));
});

test("the eye shows what was typed, and never a remembered password", async () => {
  await open(WindowForm);
  fireEvent.click(screen.getByRole("button", { name: "Show password" }));
  // The field is empty although a password is remembered, so revealing it has nothing to show.
  expect(field("Password")).toMatchObject({ type: "text", value: "" });
  // The markup covers text and attributes anywhere in the page, while the check above covers the
  // live value of the field.
  expect(document.documentElement.outerHTML).not.toContain("Secret1");
  type("Password", "Mine2");
  expect(field("Password").value).toBe("Mine2");
});

// The development brands share one backend, which would hide a login that goes to the wrong one.
const dunmark = BRAND_TABLE.find(({ SERVER }) => SERVER === "DUNMARK") ?? DEFAULT_BRAND_CONFIG;
Object.assign(dunmark, { API_BASE_URL: "https://dunmark.example" });

// Both cases expect the same address and server name, so the result must follow the brand passed
// to the hook.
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
    // A separate act, so that submit is taken from the render that already holds the filled-in
    // account. The event is a bare object with only preventDefault.
    act(() => result.current.submit({ preventDefault() {} } as FormEvent));
    await waitFor(() => expect(send).toHaveBeenCalled());
    const [address, init] = send.mock.calls[0] ?? [];
    expect(address).toBe("https://dunmark.example/login");
    expect(JSON.parse(String(init?.body)).data.server).toBe("DEMO");
  },
);
