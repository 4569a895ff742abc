import { once } from "node:events";
import { type AddressInfo, connect, createServer, type Socket } from "node:net";

/** A TCP proxy in front of a port, which can hang: it then accepts connections and bytes, and never answers. */
export async function openProxy(targetPort: number) {
  const sockets = new Set<Socket>();
  let isHung = false;
  const track = (socket: Socket) => {
    sockets.add(socket);
    return socket.on("error", () => {}).on("close", () => sockets.delete(socket));
  };

  const server = createServer((client) => {
    track(client);
    if (isHung) client.resume();
    else client.pipe(track(connect(targetPort, "127.0.0.1"))).pipe(client);
  });
  await once(server.listen(0, "127.0.0.1"), "listening");

  return {
    port: (server.address() as AddressInfo).port,
    hang() {
      isHung = true;
      for (const socket of sockets) socket.unpipe().resume();
    },
    /** New connections work again; those that hang go on hanging. */
    recover() {
      isHung = false;
    },
    close() {
      for (const socket of sockets) socket.destroy();
      server.close();
    },
  };
}
