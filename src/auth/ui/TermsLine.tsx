/*
 * Renders the consent line and its two links, which route inside the app and can also be used
 * alone, so that other sentences can carry the same links in their own wording.
 */
import { Link } from "react-router";

const LINK = "font-semibold text-brand";

export const TermsLink = ({ children }: { children: string }) => (
  <Link to="/Terms" className={LINK}>
    {children}
  </Link>
);

export const PrivacyLink = ({ children }: { children: string }) => (
  <Link to="/Privacy" className={LINK}>
    {children}
  </Link>
);

/** Shown under the sign-in forms. */
export const TermsLine = ({ lead = "By signing in you agree to our" }: { lead?: string }) => (
  <p className="text-center text-(--form-sub) text-xs">
    {lead} <TermsLink>Terms</TermsLink>
    {" & "}
    <PrivacyLink>Privacy</PrivacyLink>
  </p>
);
