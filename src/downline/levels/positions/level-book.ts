import type { AnswerOf } from "@/core/api/contract";
import { records } from "@/core/read";
import { readPositionBook } from "@/portfolio";

const ID_FIELDS = ["super_id", "master_id", "broker_id", "user_id"] as const;

/** The positions, and which of their account ids arrived as numbers. */
export function readLevelBook(answer: AnswerOf<"load_position">) {
  const ids = records(answer.standing).flatMap((row) => ID_FIELDS.map((field) => row[field]));
  return { ...readPositionBook(answer), numericIds: new Set(ids.filter((id) => typeof id === "number")) };
}
