import { scriptServer } from "@/data/scriptedServer";
import {
  cancelScheduledDeletion,
  exchangeWechatCodeForToken,
  fetchInvitePreview,
  getGoogleLoginUrl,
  loginWithEmail,
  loginWithPhone,
  sendEmailCode,
} from "./signInApi";

beforeEach(() => {
  for (const method of ["log", "warn"] as const) jest.spyOn(console, method).mockImplementation(() => {});
});

const envelope = (data: unknown, code = 0, message = "") => ({ data: { code, message, data } });

test("an invite code is sent clean, a blank one not at all", async () => {
  const sent = scriptServer(() => envelope({ token: "t", url: "https://sign.in" }));
  await loginWithEmail("mei@selvano.test", "246810", " meisails ");
  await exchangeWechatCodeForToken("w1", "  ");
  await getGoogleLoginUrl("corvane://auth", "meisails");
  await getGoogleLoginUrl("corvane://auth");
  expect(sent.map(({ body, query }) => body ?? { ...(query as object) })).toEqual([
    { email: "mei@selvano.test", code: "246810", inviteCode: "MEISAILS" },
    { code: "w1" },
    { redirect: "corvane://auth", inviteCode: "MEISAILS" },
    { redirect: "corvane://auth" },
  ]);
});

test.each([
  ["a refusal", () => loginWithEmail("a@b.c", "1"), envelope(null, 7, "Wrong code"), "Wrong code"],
  ["no token", () => loginWithEmail("a@b.c", "1"), envelope({}), "Failed to login with email"],
  ["no address", () => getGoogleLoginUrl("corvane://auth"), envelope({}), "Failed to get Google login URL"],
  ["a refused code", () => sendEmailCode("a@b.c"), envelope(null, 3), "Failed to send email code"],
  [
    "a phone answer without a token",
    () => loginWithPhone("+86", "1"),
    { data: {} },
    "Failed to login with phone",
  ],
  ["an empty phone answer", () => loginWithPhone("+86", "1"), { data: "" }, "Failed to login with phone"],
  ["a deletion that stays", cancelScheduledDeletion, envelope(null, 5, "Not now"), "Not now"],
])("%s is a failure", async (_, call, answer, message) => {
  scriptServer(() => answer);
  await expect(call()).rejects.toThrow(message);
});

test.each([200, 204])("an account is kept also when the server answers %i with nothing", async (status) => {
  scriptServer(() => ({ status, data: "" }));
  await expect(cancelScheduledDeletion()).resolves.toBeUndefined();
});

test.each([
  ["a nameless inviter", { data: { inviterName: "" } }, { inviterName: "", inviterAvatar: "" }],
  ["an answer without a name", { data: { name: "Mei" } }, null],
  ["an unknown code", { status: 404 }, null],
])("the preview of %s", async (_, answer, expected) => {
  const sent = scriptServer(() => answer);
  expect(await fetchInvitePreview(" meisails ")).toEqual(expected);
  expect(sent[0]?.query).toEqual({ code: "MEISAILS" });
});

test.each([
  ["an e-mail", (invite = "") => loginWithEmail("a@b.c", "246810", invite), envelope({ token: "t" })],
  [
    "a text message",
    (invite = "") => loginWithPhone("+8613800138000", "246810", invite),
    { data: { token: "t" } },
  ],
])("a code from %s is one request to the server, also when its answer was lost", async (_, logIn, answer) => {
  const answers = ["offline" as const, answer];
  const sent = scriptServer(() => answers.shift() ?? "offline");
  await expect(logIn()).rejects.toThrow();
  expect((await logIn("MEISAILS")).token).toBe("t");
  expect(new Set(sent.map(({ headers }) => headers["Idempotency-Key"])).size).toBe(1);
});

test("a preview that cannot be had is no unknown code", async () => {
  scriptServer(() => ({ status: 500 }));
  await expect(fetchInvitePreview("MEISAILS")).rejects.toThrow();
});
