import type { Broker } from "../broker.ts";

/** One thing for each broker, made when it is first asked for, that several features share. */
export function perBroker<T>(make: (broker: Broker) => T): (broker: Broker) => T {
  const made = new WeakMap<Broker, T>();
  return (broker) => {
    const known = made.get(broker);
    if (known !== undefined) return known;
    const fresh = make(broker);
    made.set(broker, fresh);
    return fresh;
  };
}
