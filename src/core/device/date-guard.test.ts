import { afterEach, beforeAll, expect, test, vi } from "vitest";
import { today } from "../format/periods";
import { installDateGuard } from "./date-guard";

beforeAll(() => installDateGuard());
afterEach(() => document.body.replaceChildren());

const settled = () => new Promise((resolve) => setTimeout(resolve, 10));

async function dateInput(attributes: Record<string, string>): Promise<HTMLInputElement> {
  const input = document.createElement("input");
  for (const [name, value] of Object.entries(attributes)) input.setAttribute(name, value);
  const screen = document.createElement("section");
  screen.append(input);
  document.body.append(screen);
  await settled();
  return input;
}

test.each([
  [{ type: "date" }, today()],
  [{ type: "date", max: "2999-01-01" }, today()],
  [{ type: "date", max: "2020-05-05" }, "2020-05-05"],
  [{ type: "datetime-local" }, `${today()}T23:59`],
  [{ type: "date", "data-allow-future": "" }, ""],
  [{ type: "text" }, ""],
])("caps an input that appears with %o", async (attributes, max) => {
  expect((await dateInput(attributes)).max).toBe(max);
});

test("lowers a maximum that a screen sets later", async () => {
  const input = await dateInput({ type: "date" });
  input.setAttribute("max", "2999-01-01");
  await settled();
  expect(input.max).toBe(today());
});

test("sets a future date back when its field is left, and fires the input events", async () => {
  const input = await dateInput({ type: "date" });
  const listener = vi.fn();
  input.addEventListener("input", listener);
  input.focus();
  input.value = "2999-01-01";
  input.dispatchEvent(new Event("change", { bubbles: true }));
  expect(input.value).toBe("2999-01-01");
  input.blur();
  expect(input.value).toBe(today());
  expect(listener).toHaveBeenCalledOnce();
});
