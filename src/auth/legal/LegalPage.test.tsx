import { cleanup, render } from "@testing-library/react";
import { MemoryRouter } from "react-router";
import { afterEach, expect, test } from "vitest";
import Privacy from "./Privacy";

afterEach(() => {
  cleanup();
  window.history.replaceState(null, "", "/");
});

test.each([
  ["/", "Velmora", "velmora.example"],
  ["/?server=dunmark", "Dunmark", "dunmark.example"],
  ["/?server=zentaro", "Velmora", "velmora.example"],
])(
  "%s names the broker that the sign-in screens show, his website and his mailboxes",
  (address, name, domain) => {
    window.history.replaceState(null, "", address);
    const { container } = render(<Privacy />, { wrapper: MemoryRouter });
    const named = container.textContent?.match(/[a-z]+\.example/g);
    expect(container.textContent).toContain(`${name} Private Limited`);
    expect(container.textContent).toContain(`remove@${domain}`);
    expect(new Set(named)).toEqual(new Set([domain]));
  },
);
