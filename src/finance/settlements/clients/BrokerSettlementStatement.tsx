/*
 * Shows the signed-in account its own settlement as a broker, with the trade report, a row per
 * client and the strip of its share. The phone badge counts the clients and is absent until they
 * load.
 */
import { useSession } from "@/core/session/session";
import { StatementPage } from "../StatementPage";
import { useSettlement } from "../useSettlement";
import { ClientsCard } from "./ClientsCard";
import { clientsStrip } from "./strips";

export default function BrokerSettlementStatement() {
  const load = useSettlement(useSession(({ id }) => id));
  const clients = load.statement?.settlement.clients;
  return (
    <StatementPage
      load={load}
      levelWord="Broker"
      phoneTitle="SETTLEMENT"
      phoneBadge={clients && `${clients.length} USERS`}
      withTradeReport
      card={(statement) => <ClientsCard {...statement} isOwn />}
      strip={clientsStrip}
    />
  );
}
