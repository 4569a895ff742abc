import { AccountLink, UplineTags } from "@/core/accounts/AccountLink";
import { LEVEL } from "@/core/accounts/levels";
import type { Deal } from "@/portfolio";
import { ClientName } from "../frame/cards";

/** A card's client and broker, each a link to the account's workspace. */
export const ClientAndBroker = ({ deal }: { deal: Deal }) => (
  <>
    {deal.client.username && (
      <AccountLink account={deal.client}>
        <ClientName>{deal.client.username}</ClientName>
      </AccountLink>
    )}
    <UplineTags row={deal} levels={[LEVEL.broker]} />
  </>
);
