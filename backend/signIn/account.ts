/*
 * Lets a signed-in account see itself, change its name, and schedule or call off its deletion.
 * Scheduling only notes a date on the account; nothing here removes any data.
 */
import type { FastifyInstance } from "fastify";
import { fields, ok, Refusal, text } from "../replies";
import type { World } from "../world";

/**
 * Fourteen days in milliseconds, the unit of world.now().
 */
const DELETION_DELAY = 14 * 24 * 3_600_000;

export function accountArea(app: FastifyInstance, world: World) {
  app.get("/compat/api/user/info", (request) => {
    const { id, uid, name, avatar, createdAt } = world.signedIn(request);
    return ok({ info: { id, uid, name, avatar, createdAt } });
  });

  app.put("/api/front/user/v1/me", (request) => {
    const account = world.signedIn(request);
    const name = text(fields(request).name);
    // Spreading counts code points instead of UTF-16 units, so a simple emoji counts as one
    // character where length would say two.
    if (!name || [...name].length > 32) {
      throw new Refusal("A name has 1 to 32 characters.", "名字需为 1 到 32 个字符。");
    }
    account.name = name;
    return {};
  });

  app.delete("/compat/api/v1/user/device-token", (request) => {
    world.signedIn(request);
    return ok();
  });

  app.post("/compat/api/v1/user/account/delete", (request) => {
    const account = world.signedIn(request);
    const { confirmation, acknowledged } = fields(request);
    if (confirmation !== "DELETE" || acknowledged !== true) {
      throw new Refusal("Please type DELETE to confirm.", "请输入 DELETE 以确认。");
    }
    // Asking again replaces the date and starts the fourteen days anew.
    account.scheduledDeletionAt = new Date(world.now() + DELETION_DELAY).toISOString();
    return ok();
  });

  app.delete("/compat/api/front/user/v1/scheduled-deletion", (request) => {
    delete world.signedIn(request).scheduledDeletionAt;
    return ok();
  });
}
