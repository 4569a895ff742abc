import { LegalPage } from "./LegalPage";
import { TERMS } from "./termsText";

export default function Terms() {
  return <LegalPage text={TERMS} />;
}
