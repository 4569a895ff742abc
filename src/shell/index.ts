export { BrandGlobals } from "./frame/BrandGlobals";
export { DocumentHead } from "./frame/DocumentHead";
export { NotFound } from "./frame/NotFound";
export { SessionGate } from "./gates/SessionGate";
