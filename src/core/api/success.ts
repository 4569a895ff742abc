import type { Fields } from "../read";

/** Which responses count as success. The empty rule takes `error` "False" and false. */
export interface SuccessRule<Name extends string = string> {
  /** Only the text "False", not the value false. */
  strict?: boolean;
  /** Also `status` "success" or true, unless `error` says "True". */
  status?: boolean;
  /** Also a response whose `error` is missing or empty: any such response, or one that has one of these fields. */
  missing?: true | readonly Name[];
  /** Also a response that has a list or record in one of these fields, whatever `error` says. */
  carries?: readonly Name[];
}

export const reportsError = ({ error }: Fields): boolean => error === "True" || error === true;

export const lacksErrorFlag = ({ error }: Fields): boolean => !error && error !== false;

export function isSuccess(answer: Fields, { strict, status, missing, carries }: SuccessRule = {}): boolean {
  const has = (field: string) => typeof answer[field] === "object" && answer[field] !== null;
  if (answer.error === "False" || (answer.error === false && !strict)) return true;
  if (carries?.some(has)) return true;
  if (status && !reportsError(answer) && (answer.status === "success" || answer.status === true)) return true;
  return missing !== undefined && lacksErrorFlag(answer) && (missing === true || missing.some(has));
}
