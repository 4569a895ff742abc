import { failureText } from "../read";

/** Never throws: a failure is logged by its message only, which holds no token. */
export async function attempt<T>(warning: string, act: () => Promise<T>): Promise<T | undefined> {
  try {
    return await act();
  } catch (failure) {
    console.warn(warning, failureText(failure));
    return undefined;
  }
}
