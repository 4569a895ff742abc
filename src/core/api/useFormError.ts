import { useLayoutEffect, useRef, useState } from "react";

/**
 * Why a form's change was refused, for the place that the form has for it, and what shows it there: the `inlineError` of
 * `submit`. Use it in the component that is mounted with the form.
 */
export function useFormError(): [error: string, show: (message: string) => boolean] {
  const [error, setError] = useState("");
  const isMounted = useRef(false);
  useLayoutEffect(() => {
    isMounted.current = true;
    return () => {
      isMounted.current = false;
    };
  }, []);
  const show = (message: string) => {
    setError(message);
    return isMounted.current;
  };
  return [error, show];
}
