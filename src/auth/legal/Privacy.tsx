import { LegalPage } from "./LegalPage";
import { PRIVACY } from "./privacyText";

export default function Privacy() {
  return <LegalPage text={PRIVACY} />;
}
