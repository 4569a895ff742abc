import { LegalPage } from "./LegalPage";
import { TERMS } from "./terms-text";

export default function Terms() {
  return <LegalPage text={TERMS} />;
}
