import { optional, record, required, text } from "@/data/answer";
import { acceptedData, answeredData } from "@/data/envelope";
import { compatClient, directClient, isHttpClientFailure } from "@/data/http";
import { sendOnce } from "@/data/sendOnce";

export type AuthLoginResult = ReturnType<typeof readLogin>;
const readLogin = record({
  token: required(text),
  /** Set while the account is on its way to deletion. */
  scheduledDeletionAt: optional(text),
});

export interface InvitePreview {
  /** may be empty */
  inviterName: string;
  /** address of a picture */
  inviterAvatar?: string;
}

export const normalizeInviteCode = (code?: string | null): string => (code ?? "").trim().toUpperCase();

/** An invite code as it is sent: a blank one is not sent at all. */
const invite = (code?: string | null) => ({ inviteCode: normalizeInviteCode(code) || undefined });

/** The address of the page that begins a sign-in with Google and ends it at `redirect`. */
export async function getGoogleLoginUrl(redirect: string, inviteCode?: string): Promise<string> {
  const params = { redirect, ...invite(inviteCode) };
  const answer = await compatClient.get("/auth2/google/login_url", { params });
  return answeredData(answer, "Failed to get Google login URL", record({ url: required(text) })).url;
}

export async function exchangeWechatCodeForToken(
  code: string,
  inviteCode?: string,
): Promise<AuthLoginResult> {
  const body = { code, ...invite(inviteCode) };
  const answer = await compatClient.post("/auth/wechat/mobile/token", body);
  return answeredData(answer, "Failed to exchange WeChat code for token", readLogin);
}

export async function sendEmailCode(email: string): Promise<void> {
  acceptedData(await compatClient.post("/auth/email/send-code", { email }), "Failed to send email code");
}

/**
 * The server takes a code once. Sent again because no answer came, it brings the same session, also with an invite code
 * that was typed meanwhile.
 */
export async function loginWithEmail(
  email: string,
  code: string,
  inviteCode?: string,
): Promise<AuthLoginResult> {
  const body = { email, code, ...invite(inviteCode) };
  return sendOnce({ email, code }, async (headers) =>
    answeredData(
      await compatClient.post("/auth/email/login", body, { headers }),
      "Failed to login with email",
      readLogin,
    ),
  );
}

/** `phone` with its country code: "+8613800138000". */
export async function sendPhoneCode(phone: string): Promise<void> {
  await directClient.post("/auth/v1/phone/send-code", { phone });
}

/** As by e-mail. */
export async function loginWithPhone(
  phone: string,
  code: string,
  inviteCode?: string,
): Promise<AuthLoginResult> {
  const body = { phone, code, ...invite(inviteCode) };
  return sendOnce({ phone, code }, async (headers) => {
    const { data } = await directClient.post("/auth/v1/phone/login", body, { headers });
    try {
      return readLogin(data);
    } catch (cause) {
      throw new Error("Failed to login with phone", { cause });
    }
  });
}

/** Keeps the account that is signed in. */
export async function cancelScheduledDeletion(): Promise<void> {
  const answer = await compatClient.delete("/front/user/v1/scheduled-deletion");
  // A success may come without a body.
  if (answer.data) acceptedData(answer, "Failed to keep the account");
}

/** Who invites with this code; null when nobody does. */
export async function fetchInvitePreview(inviteCode: string): Promise<InvitePreview | null> {
  const code = normalizeInviteCode(inviteCode);
  if (!code) return null;
  try {
    const path = "/public/gamification/v1/invite/preview";
    const { data } = await directClient.get<Partial<InvitePreview> | null>(path, { params: { code } });
    const { inviterName, inviterAvatar } = data ?? {};
    return typeof inviterName === "string" ? { inviterName, inviterAvatar: text(inviterAvatar) } : null;
  } catch (failure) {
    if (isHttpClientFailure(failure) && failure.response?.status === 404) return null;
    throw failure;
  }
}
