import { failureText } from "../read";

/** Nothing here may stop who asked: a failure is logged by its message, which holds no token. */
export async function attempt<T>(warning: string, act: () => Promise<T>): Promise<T | undefined> {
  try {
    return await act();
  } catch (failure) {
    console.warn(warning, failureText(failure));
    return undefined;
  }
}
