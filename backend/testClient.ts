import type { InjectOptions } from "fastify";
import { buildServer } from "./server";
import { World } from "./world";

/** A whole backend without a port, and a way to ask it as the app does. It begins `now`, or today. */
export function openBackend(now?: string) {
  const world = new World();
  if (now) world.setClock(Date.parse(now));
  const app = buildServer(world);

  async function ask(
    method: InjectOptions["method"],
    url: string,
    { body, token, headers }: { body?: object; token?: string; headers?: Record<string, string> } = {},
  ) {
    const authorization = token && { authorization: `Bearer ${token}` };
    const answer = await app.inject({
      method,
      url,
      payload: body,
      headers: { host: "localhost", ...authorization, ...headers },
    });
    return { status: answer.statusCode, body: answer.json() };
  }

  async function signIn(email: string): Promise<string> {
    await ask("POST", "/compat/api/auth/email/send-code", { body: { email } });
    const { body } = await ask("POST", "/compat/api/auth/email/login", { body: { email, code: "246810" } });
    return body.data.token;
  }

  return { app, world, ask, signIn };
}
