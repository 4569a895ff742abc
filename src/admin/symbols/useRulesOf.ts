import { useMemo } from "react";
import { type Load, useLoad } from "@/core/api/useLoad";
import { readUplines } from "./actions";
import { readInheritedRules, readSymbolRules, type UserSymbolRule } from "./rows";

const TEXTS = { refused: "Failed to load symbols", network: "Failed to connect to market server" };

const useInherited = (user_id: string | undefined) =>
  useLoad("user_symbols", { user_id }, { read: readInheritedRules, when: user_id !== undefined });

/** The enabled segments of an account, and the rules that hold for it, its own first. */
export function useRulesOf(accountId: string) {
  const own = useLoad("user_symbols", { user_id: accountId }, { read: readSymbolRules, texts: TEXTS });
  const account = useLoad("single_user", { user_id: accountId }, { read: readUplines });
  const uplines = account.data;
  // As many as there are levels above a client.
  const one = useInherited(uplines?.[0]);
  const two = useInherited(uplines?.[1]);
  const three = useInherited(uplines?.[2]);
  const four = useInherited(uplines?.[3]);
  const five = useInherited(uplines?.[4]);

  /** Undefined until all are known: without those of an upline, terms would be shown that do not hold. */
  const rules = useMemo((): UserSymbolRule[] | undefined => {
    const inherited = [one.data, two.data, three.data, four.data, five.data].slice(0, uplines?.length);
    if (!own.data || !uplines || inherited.includes(undefined)) return undefined;
    return [...own.data.rules, ...inherited.flatMap((list) => list ?? [])];
  }, [own.data, uplines, one.data, two.data, three.data, four.data, five.data]);

  // The account is loaded again after each of its trades, which must not cover the list.
  const loads: Load<unknown>[] = [...(uplines ? [] : [account]), own, one, two, three, four, five];
  const failed = loads.find(({ failure }) => failure);
  return {
    segments: rules && own.data?.segments,
    rules,
    load: {
      isFirst: loads.some(({ isFirst }) => isFirst),
      isLoading: loads.some(({ isLoading }) => isLoading),
      failure: failed?.failure ?? null,
      problem: failed?.problem ?? "",
      reload: async () => void (await Promise.all(loads.map(({ reload }) => reload()))),
    },
  };
}
