/*
 * Picks the support screen for the session: the inbox for roles in `ABOVE_SUPER`, the chat for the
 * others, and a notice in place of both on a demo account. Whichever is shown gets the same frame,
 * brand colours and `onBack`.
 */
import { LifeBuoy } from "lucide-react";
import { ABOVE_SUPER, isOneOf } from "@/core/roles";
import { isDemoAccount, useSession } from "@/core/session/session";
import { useBrandStyle } from "@/core/ui/brand-style";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { SupportChat } from "./SupportChat";
import { SupportHeader } from "./SupportHeader";
import { SupportInbox } from "./SupportInbox";

/** The support desk: a screen of its own, or the content of the support panel, which passes `onClose`. */
export default function Support({ onClose }: { onClose?: () => void }) {
  const { page, text, line } = useBrandStyle();
  // If the session's role changes the choice, React mounts the other component and drops the old
  // one's state, such as an unsent draft.
  const View = useSession(({ role }) => isOneOf(role, ABOVE_SUPER)) ? SupportInbox : SupportChat;
  // Without `onClose` there is no panel to shut, so Back goes one step back in the browser's
  // history.
  const onBack = onClose ?? (() => window.history.back());
  return (
    <div className="@container h-full" style={{ background: page, color: text }}>
      <div className="mx-auto flex h-full max-w-3xl flex-col @3xl:border-x" style={{ borderColor: line }}>
        {isDemoAccount() ? <DemoNotice onBack={onBack} /> : <View onBack={onBack} />}
      </div>
    </div>
  );
}

const DemoNotice = ({ onBack }: { onBack: () => void }) => (
  <>
    <SupportHeader Icon={LifeBuoy} title="Help & Support" onBack={onBack} />
    <EmptyState
      icon={<LifeBuoy />}
      title="Not available on a demo account"
      sub="Support is available on a real trading account."
    />
  </>
);
