/*
 * Signs learners in through pages in the browser and leads them back to the app. The Google form
 * starts a session at once and puts its token into the app's address. The WeChat form only gives
 * out a code, which the app then exchanges for a session in a request of its own. Both end in the
 * same small page that hands the address over.
 */
import { randomBytes } from "node:crypto";
import type { FastifyInstance, FastifyRequest } from "fastify";
import { fields, ok, origin, Refusal, text } from "../replies";
import { DEMO_EMAIL } from "../seed";
import type { World } from "../world";
import { checkEmail, startSession } from "./signIn";
import { escapeHtml, page, say } from "./webPage";

/** A token is handed to the app and to nobody else. */
const APP_REDIRECT = "corvane://auth";

type Query = { Querystring: { redirect?: string; inviteCode?: string } };

/** Signing in with an account from elsewhere: small pages stand for the two services. */
export function browserSignInArea(app: FastifyInstance, world: World) {
  // Holds the codes that were given out and not yet exchanged. They live in memory, so a restart
  // forgets them.
  const wechatCodes = new Map<string, string>();

  app.get<Query>("/compat/api/auth2/google/login_url", (request) => {
    const { redirect, inviteCode = "" } = request.query;
    // Compared as a whole, so an address that merely begins like the app's is refused as well.
    if (redirect !== APP_REDIRECT) {
      throw new Refusal("Sign-in can only lead back to the app.", "登录后只能返回应用。");
    }
    // The invite code travels in the query, then in a hidden field of the form, and reaches
    // startSession when the form is posted.
    return ok({ url: `${origin(request)}/sign-in/google?${new URLSearchParams({ inviteCode })}` });
  });

  app.get<Query>("/sign-in/google", (request, reply) =>
    reply.type("text/html").send(
      page(request, {
        title: ["Sign in with Google", "使用 Google 账号登录"],
        body: `<form method="post">
          <input type="hidden" name="inviteCode" value="${escapeHtml(request.query.inviteCode ?? "")}">
          <label>${say(request, ["E-mail", "邮箱"])}
            <input name="email" type="email" required value="${DEMO_EMAIL}"></label>
          <button>${say(request, ["Continue", "继续"])}</button>
        </form>`,
      }),
    ),
  );

  app.post("/sign-in/google", (request, reply) => {
    const { email, inviteCode } = fields(request);
    const { token, scheduledDeletionAt } = startSession(world, `email:${checkEmail(email)}`, inviteCode);
    // Spreading undefined adds nothing, so the address names a deletion date only if the account
    // has one. The app can tell the two cases apart by whether the parameter is there.
    const result = new URLSearchParams({ token, ...(scheduledDeletionAt && { scheduledDeletionAt }) });
    return reply.type("text/html").send(backToApp(request, `${APP_REDIRECT}?${result}`));
  });

  /** Stands for the WeChat app: it answers with a result code, and a code to exchange when the learner agrees. */
  app.get("/sign-in/wechat", (request, reply) =>
    reply.type("text/html").send(
      page(request, {
        title: ["Selvano asks for your WeChat name and picture", "Selvano 申请获取你的微信昵称和头像"],
        body: `<form method="post">
          <button name="errorCode" value="0">${say(request, ["Allow", "允许"])}</button>
          <button name="errorCode" value="-4">${say(request, ["Deny", "拒绝"])}</button>
          <button name="errorCode" value="-2">${say(request, ["Cancel", "取消"])}</button>
        </form>`,
      }),
    ),
  );

  app.post("/sign-in/wechat", (request, reply) => {
    const errorCode = text(fields(request).errorCode);
    const answer = new URLSearchParams({ errorCode });
    // Form values are text, hence "0" and not 0. Only agreement creates a code; after -4 or -2 the
    // app gets the result code alone.
    if (errorCode === "0") {
      const code = randomBytes(12).toString("hex");
      wechatCodes.set(code, "wechat:demo");
      answer.set("code", code);
    }
    return reply.type("text/html").send(backToApp(request, `corvane://wechat?${answer}`));
  });

  app.post("/compat/api/auth/wechat/mobile/token", (request) => {
    const { code, inviteCode } = fields(request);
    const identity = wechatCodes.get(text(code));
    // Removed before the check below, so a code works once: a second exchange finds no identity
    // and is refused.
    wechatCodes.delete(text(code));
    if (!identity) throw new Refusal("WeChat did not confirm this sign-in.", "微信未确认此次登录。");
    return ok(startSession(world, identity, inviteCode));
  });
}

/** Browsers do not follow the app's scheme, so a page that the app opened posts the address to it instead. */
function backToApp(request: FastifyRequest, address: string) {
  // JSON.stringify turns the address into a quoted literal for the script. A page with an opener
  // posts it, and only to a window of the same origin; a page without one goes to the address
  // itself.
  return page(request, {
    title: ["Back to Selvano…", "正在返回 Selvano…"],
    body: `<script>
      const address = ${JSON.stringify(address)};
      if (window.opener) window.opener.postMessage(address, location.origin);
      else location.replace(address);
    </script>`,
  });
}
