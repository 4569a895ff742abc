/*
 * Describes what a request list needs in order to serve deposits and withdrawals with the same
 * code. `RequestKind` covers loading, searching and showing the rows, while `DecisionRules` covers
 * approving and rejecting them. `OnDecided` links the two: columns and cards receive it and can
 * report a verdict through it.
 */
import type { ReactNode } from "react";
import type { AnswerOf, ApiAnswer } from "@/core/api/contract";
import type { Column } from "@/core/table/columns";
import type { SearchFields } from "@/core/table/useSearch";
import type { Verdict } from "./actions";
import type { FundRequest, RequestBook } from "./fund-request";

/** How staff decide on a kind of request. */
export interface DecisionRules {
  noun: "deposit" | "withdrawal";
  /**
   * Has the same parameters as `decideDeposit` and `decideWithdrawal`, so either fits here
   * directly.
   */
  send: (request: FundRequest, verdict: Verdict, tpassword: string) => Promise<ApiAnswer>;
  buttonTitles: Record<Verdict, string>;
  promptTitles: Record<Verdict, string>;
  /** What the success toast calls the request. */
  name: (request: FundRequest) => string;
}

export type OnDecided = (request: FundRequest, verdict: Verdict) => void;

/** What sets the deposit list and the withdrawal list apart. */
export interface RequestKind<Row extends FundRequest> {
  operation: "load_deposit" | "load_withdrawal";
  /**
   * Must fit `operation`: it turns the answer of that load into rows and a total.
   */
  read: (answer: AnswerOf<"load_deposit" | "load_withdrawal">) => RequestBook<Row>;
  searchFields: SearchFields<Row>;
  tone: "buy" | "sell";
  columns: (onDecided: OnDecided, viewOnly: boolean) => Column<Row>[];
  card: (row: Row, onDecided: OnDecided) => ReactNode;
  texts: {
    phoneTitle: string;
    title: string;
    total: string;
    refresh: string;
    search: string;
    loading: string;
    loadRefused: string;
    loadFailedTitle?: string;
  };
}
