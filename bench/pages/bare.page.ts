/*
 * Shows the hand-written table with just enough rows for the window.
 */
import { showBare } from "./bare";

export default () => showBare(true);
