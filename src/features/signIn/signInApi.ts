import { acceptedData, type CompatEnvelope, compatEnvelopeError } from "@/data/envelope";
import { compatClient, directClient, isHttpClientFailure } from "@/data/http";

export interface AuthLoginResult {
  token: string;
  /** Set while the account is on its way to deletion. */
  scheduledDeletionAt?: string;
}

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
  const { data } = await compatClient.get<CompatEnvelope<{ url?: string } | null>>(
    "/auth2/google/login_url",
    {
      params: { redirect, ...invite(inviteCode) },
    },
  );
  return demand(data, "url", "Failed to get Google login URL").url;
}

export async function exchangeWechatCodeForToken(
  code: string,
  inviteCode?: string,
): Promise<AuthLoginResult> {
  const body = { code, ...invite(inviteCode) };
  const { data } = await compatClient.post("/auth/wechat/mobile/token", body);
  return demand<AuthLoginResult>(data, "token", "Failed to exchange WeChat code for token");
}

export async function sendEmailCode(email: string): Promise<void> {
  acceptedData(await compatClient.post("/auth/email/send-code", { email }), "Failed to send email code");
}

export async function loginWithEmail(
  email: string,
  code: string,
  inviteCode?: string,
): Promise<AuthLoginResult> {
  const { data } = await compatClient.post("/auth/email/login", { email, code, ...invite(inviteCode) });
  return demand<AuthLoginResult>(data, "token", "Failed to login with email");
}

/** `phone` with its country code: "+8613800138000". */
export async function sendPhoneCode(phone: string): Promise<void> {
  await directClient.post("/auth/v1/phone/send-code", { phone });
}

export async function loginWithPhone(
  phone: string,
  code: string,
  inviteCode?: string,
): Promise<AuthLoginResult> {
  const body = { phone, code, ...invite(inviteCode) };
  const { data } = await directClient.post<Partial<AuthLoginResult> | null>("/auth/v1/phone/login", body);
  if (!data?.token) throw new Error("Failed to login with phone");
  return { ...data, token: data.token };
}

/** Keeps the account that is signed in. */
export async function cancelScheduledDeletion(): Promise<void> {
  const { data } = await compatClient.delete<CompatEnvelope | "">("/front/user/v1/scheduled-deletion");
  if (data && data.code !== 0) throw compatEnvelopeError(data, "Failed to keep the account");
}

/** Who invites with this code; null when nobody does. */
export async function fetchInvitePreview(inviteCode: string): Promise<InvitePreview | null> {
  const code = normalizeInviteCode(inviteCode);
  if (!code) return null;
  try {
    const path = "/public/gamification/v1/invite/preview";
    const { data } = await directClient.get<InvitePreview | null>(path, { params: { code } });
    return typeof data?.inviterName === "string" ? data : null;
  } catch (failure) {
    if (isHttpClientFailure(failure) && failure.response?.status === 404) return null;
    throw failure;
  }
}

/** The content of an answer that is of no use without this field. */
function demand<T extends object>(
  envelope: CompatEnvelope<Partial<T> | null>,
  field: keyof T,
  fallback: string,
): T {
  if (envelope.code !== 0 || !envelope.data?.[field]) throw compatEnvelopeError(envelope, fallback);
  return envelope.data as T;
}
