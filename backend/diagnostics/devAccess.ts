import type { FastifyInstance } from "fastify";
import { fields, text } from "../replies";
import { type Account, part, type World } from "../world";

const CODE_LIFETIME = 10 * 60_000;

/** POST /control/pairing-code gives a code; whoever types it into the app gets the developer tools. */
export function devAccessArea(app: FastifyInstance, world: World) {
  const accessOf = (account: Account) =>
    part(account, "devAccess", () => ({ enabled: false, role: "", gated: true }));
  let issued: { code: string; at: number } | undefined;

  app.post("/control/pairing-code", () => {
    issued = { code: String(Math.floor(100_000 + Math.random() * 900_000)), at: world.now() };
    return { code: issued.code };
  });

  app.get("/api/dev/access", (request) => accessOf(world.signedIn(request)));

  app.post("/api/dev/pair", (request) => {
    const access = accessOf(world.signedIn(request));
    if (issued && text(fields(request).code) === issued.code && world.now() - issued.at < CODE_LIFETIME) {
      Object.assign(access, { enabled: true, role: "developer", gated: false });
      issued = undefined;
    }
    return access;
  });
}
