export { Terminal } from "./Terminal";
