import type { AddressInfo } from "node:net";
import { WebSocket } from "ws";
import { DEMO_EMAIL } from "./seed";
import { openBackend } from "./testClient";

test("a frame that cannot be read ends its connection and no other", async () => {
  const log = jest.spyOn(console, "error").mockImplementation(() => {});
  const { app, ask, signIn } = openBackend();
  await app.listen({ port: 0 });
  const { port } = app.server.address() as AddressInfo;
  const token = await signIn(DEMO_EMAIL);
  const session = await ask("POST", "/api/front/voice/session", { token, body: { personaKey: "jasmine" } });
  const connect = async () => {
    const socket = new WebSocket(`ws://localhost:${port}/api/front/voice/stt/ws?vt=${session.body.token}`);
    await new Promise((resolve) => socket.once("message", resolve));
    return socket;
  };
  const [broken, other] = [await connect(), await connect()];
  const ended = new Promise((resolve) => broken.on("close", resolve));
  broken.send(Buffer.from([0xff]), { binary: false });
  expect(await ended).toBe(1007);
  expect(log).toHaveBeenCalledTimes(1);

  const answered = new Promise((resolve) =>
    other.once("message", (data) => resolve(JSON.parse(String(data)))),
  );
  other.send(JSON.stringify({ type: "config", codec: "pcm" }));
  expect(await answered).toMatchObject({ type: "configured" });
  other.close();
  await app.close();
});
