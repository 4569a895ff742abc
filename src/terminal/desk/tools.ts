/*
 * Lists the line tools in menu order and names tool types; an unlisted type is returned as it is.
 */
import type { DrawingTool } from "@/chart";

export const DESK_LINE_TOOLS: readonly [DrawingTool, string][] = [
  ["trend", "Trend Line"],
  ["hline", "Horizontal Line"],
  ["hray", "Horizontal Ray"],
  ["vline", "Vertical Line"],
  ["ray", "Ray"],
  ["extended", "Extended"],
  ["arrow", "Arrow Line"],
  ["cross", "Cross Line"],
];

/**
 * Fib is added for its label alone, as it is not in the list of lines.
 */
const LABELS = new Map<string, string>([...DESK_LINE_TOOLS, ["fib", "Fibonacci Retracement"]]);

export const toolLabel = (type: string): string => LABELS.get(type) ?? type;
