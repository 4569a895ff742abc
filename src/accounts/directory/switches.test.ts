import { renderHook } from "@testing-library/react";
import { expect, test } from "vitest";
import { readAccountRow } from "./account-row";
import { switchKey, useSwitches, withConfirmedFlags } from "./switches";

const asha = readAccountRow({ id: 1, status: 1 });
const ravi = readAccountRow({ id: 2, status: "1" });

test("a confirmed position holds until a load that started after it succeeds", () => {
  const idle = { isLoading: false, failure: null as Error | null, reload: async () => {} };
  const loading = { ...idle, isLoading: true };
  const { result, rerender } = renderHook((load) => useSwitches(load, "next"), { initialProps: idle });
  const suspend = (account: typeof asha) =>
    result.current.confirmed.setState({ [switchKey(account, "STATUS")]: { isOn: false } });
  const shown = () => withConfirmedFlags([asha, ravi], result.current).map(({ isActive }) => isActive);

  suspend(asha);
  rerender(loading);
  rerender({ ...idle, failure: new Error("offline") });
  expect(shown()).toEqual([false, true]);

  rerender(loading);
  suspend(ravi);
  rerender(idle);
  expect(shown()).toEqual([true, false]);
});
