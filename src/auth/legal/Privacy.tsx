import { LegalPage } from "./LegalPage";
import { PRIVACY } from "./privacy-text";

export default function Privacy() {
  return <LegalPage text={PRIVACY} />;
}
