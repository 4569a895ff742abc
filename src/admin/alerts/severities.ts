/*
 * Defines the kinds of alert with their wording, colours and icons. The type and the list of keys
 * derive from the one table, so a new entry reaches the composer's buttons without further
 * changes.
 */
import { CircleCheck, Megaphone, ShieldAlert, TriangleAlert } from "lucide-react";
import type { CSSProperties } from "react";

export const ALERT_SEVERITIES = {
  urgent: {
    label: "Urgent",
    badge: "URGENT SECURITY ALERT",
    accent: "#ef4444",
    shade: "#b91c1c",
    Icon: ShieldAlert,
  },
  warning: {
    label: "Warning",
    badge: "IMPORTANT NOTICE",
    accent: "#f59e0b",
    shade: "#ea580c",
    Icon: TriangleAlert,
  },
  info: {
    label: "Announcement",
    badge: "OFFICIAL ANNOUNCEMENT",
    accent: "#3b82f6",
    shade: "#1d4ed8",
    Icon: Megaphone,
  },
  success: {
    label: "Notice",
    badge: "SYSTEM NOTICE",
    accent: "#10b981",
    shade: "#047857",
    Icon: CircleCheck,
  },
};

export type Severity = keyof typeof ALERT_SEVERITIES;

/**
 * Keeps the order of the table, which is also the order of the buttons.
 */
export const SEVERITY_KEYS = Object.keys(ALERT_SEVERITIES) as Severity[];

/**
 * Guarantees a key that exists in the table, so callers can look it up unchecked. "CRITICAL"
 * becomes "urgent", "Info" becomes "info", and an empty or unknown word becomes "warning".
 */
export function readSeverity(sent: string): Severity {
  const word = sent.toLowerCase();
  if (word === "critical") return "urgent";
  if (word === "announcement") return "info";
  return SEVERITY_KEYS.find((key) => key === word) ?? "warning";
}

/** The variables behind utilities such as `border-(--alert)`. */
export function severityColours(severity: Severity): CSSProperties {
  const { accent, shade } = ALERT_SEVERITIES[severity];
  // The cast is needed because CSSProperties does not know custom properties.
  return { "--alert": accent, "--alert-shade": shade } as CSSProperties;
}
