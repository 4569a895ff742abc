import { cleanup, render } from "@testing-library/react";
import { MemoryRouter } from "react-router";
import { afterEach, expect, test } from "vitest";
import Privacy from "./Privacy";

afterEach(() => {
  cleanup();
  window.history.replaceState(null, "", "/");
});

test.each([
  ["/", "velmora.example"],
  ["/?server=dunmark", "dunmark.example"],
  ["/?server=zentaro", "velmora.example"],
])(
  "%s names the website and the mailboxes of the broker that the sign-in screens show",
  (address, domain) => {
    window.history.replaceState(null, "", address);
    const { container } = render(<Privacy />, { wrapper: MemoryRouter });
    const named = container.textContent?.match(/[a-z]+\.example/g);
    expect(container.textContent).toContain(`remove@${domain}`);
    expect(new Set(named)).toEqual(new Set([domain]));
  },
);
