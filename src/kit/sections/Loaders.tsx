/*
 * Shows the loading indicators in their normal, compact and plain forms, and on request one that
 * covers the whole window for a while.
 */
import { useState } from "react";
import { Button } from "@/core/ui/controls/Button";
import { Card } from "@/core/ui/display/Card";
import { Loading } from "@/core/ui/states/Loading";
import { MarketDataLoader } from "@/core/ui/states/MarketDataLoader";
import { Row } from "../Row";

export default function Loaders() {
  const [isCovered, setCovered] = useState(false);
  const cover = () => {
    setCovered(true);
    // The timer is what takes the cover away: nothing else in this component sets the flag back to
    // false.
    setTimeout(() => setCovered(false), 3000);
  };
  return (
    <>
      <div className="grid gap-4 sm:grid-cols-3">
        <Card>
          <MarketDataLoader title="Watchlist" subtitle="Streaming market rates..." />
        </Card>
        <Card>
          <MarketDataLoader compact />
        </Card>
        <Card>
          <Loading />
        </Card>
      </div>
      <Row>
        <Button onClick={cover}>Cover the window for 3 seconds</Button>
      </Row>
      {isCovered && <MarketDataLoader fullscreen />}
    </>
  );
}
