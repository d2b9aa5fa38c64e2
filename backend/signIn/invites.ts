import { randomInt } from "node:crypto";
import type { FastifyInstance } from "fastify";
import { Refusal, text } from "../replies";
import { type Account, part, type World } from "../world";
import { page, say } from "./webPage";

/** Letters and digits that nobody confuses. */
const SIGNS = "ABCDEFGHJKMNPQRSTUVWXYZ23456789";

interface Invites {
  code: string;
  invitedBy?: number;
}

export const makeCode = (roll: () => number) =>
  Array.from({ length: 8 }, () => SIGNS[Math.floor(roll() * SIGNS.length)]).join("");

export const invitesOf = (account: Account) =>
  part<Invites>(account, "invites", () => ({ code: makeCode(() => randomInt(2 ** 32) / 2 ** 32) }));

export function findInviter(world: World, code: unknown): Account | undefined {
  const wanted = text(code).toUpperCase();
  return wanted ? world.accounts.find((account) => invitesOf(account).code === wanted) : undefined;
}

export function invitesArea(app: FastifyInstance, world: World) {
  app.get<{ Querystring: { code?: string } }>("/api/public/gamification/v1/invite/preview", (request) => {
    const inviter = findInviter(world, request.query.code);
    if (!inviter) throw new Refusal("There is no such invite code.", "邀请码不存在。", { status: 404 });
    return { inviterName: inviter.name, inviterAvatar: inviter.avatar || undefined };
  });

  /** Where an invite link leads. */
  app.get<{ Params: { code: string } }>("/invite/:code", (request, reply) => {
    const inviter = findInviter(world, request.params.code);
    if (!inviter) return reply.callNotFound();
    const { name } = inviter;
    return reply.type("text/html").send(
      page(request, {
        title: [`${name} invites you to learn English together`, `${name} 邀请你一起学英语`],
        body: `<div class="code">
            <p>${say(request, ["Enter this code when you sign up:", "注册时填写这个邀请码："])}</p>
            <output>${invitesOf(inviter).code}</output>
          </div>
          <a class="button" href="/">${say(request, ["Open Selvano", "打开 Selvano"])}</a>`,
      }),
    );
  });
}
