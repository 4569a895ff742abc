/*
 * Submits the real admin form inside a memory router with a stubbed backend, and expects the route
 * to change once the answer names a brand.
 */
import { cleanup, fireEvent, render, screen } from "@testing-library/react";
import { MemoryRouter, Route, Routes } from "react-router";
import { afterEach, test, vi } from "vitest";
import { stubBackend } from "@/core/api/testing";
import { emptyDevice, storeSession } from "@/core/session/testing";
import CreateAdmin from "./CreateAdmin";

afterEach(() => {
  cleanup();
  emptyDevice();
  vi.unstubAllGlobals();
});

test("an admin created without an app leads to the apps too when the backend has made one", async () => {
  storeSession({ userType: "0" });
  stubBackend(() => ({ error: "False", brand: "Oak" }));
  render(
    <MemoryRouter initialEntries={["/CreateAdmin"]}>
      <Routes>
        <Route path="/CreateAdmin" element={<CreateAdmin />} />
        <Route path="/AppBrands" element="The apps" />
      </Routes>
    </MemoryRouter>,
  );
  // The app starts turned on, so this click turns it off. Otherwise the missing logo would be
  // reported as a problem and nothing sent.
  fireEvent.click(screen.getByRole("checkbox", { name: /Make app for this admin/ }));
  for (const name of ["server", "username", "name", "password"]) {
    const field = document.querySelector(`[name=${name}]`) as HTMLInputElement;
    fireEvent.change(field, { target: { value: "oak" } });
  }
  fireEvent.click(screen.getByRole("button", { name: "Create Admin" }));
  // The page moves on 600 ms after the answer, so the wait gets more room than the default second.
  await screen.findByText("The apps", undefined, { timeout: 2000 });
});
