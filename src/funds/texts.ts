/**
 * Stands in when a failed balance load carries no problem text.
 */
export const CONNECTION_ERROR = "Connection error. Please try again.";
