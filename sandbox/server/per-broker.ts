import type { Broker } from "../broker.ts";

/** Creates a value lazily, once per broker, for features to share. */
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
