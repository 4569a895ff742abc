/**
 * Draws a horizontal line with equal space above and below.
 */
export const Divider = () => <hr className="my-2.5 border-line" />;
