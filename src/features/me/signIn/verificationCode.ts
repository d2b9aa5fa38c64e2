import { isHttpClientFailure } from "@/data/http";

export const VERIFICATION_CODE_MAX_LENGTH = 6;

/** Cuts after cleaning, so that a code pasted as "123 456" keeps all its digits. */
export const normalizeVerificationCode = (text: string): string =>
  text.replace(/[^0-9]/g, "").slice(0, VERIFICATION_CODE_MAX_LENGTH);

export const appendVerificationCodeDigit = (code: string, key: string): string =>
  normalizeVerificationCode(/^[0-9]$/.test(key) ? code + key : code);

export const removeVerificationCodeDigit = (code: string): string =>
  normalizeVerificationCode(code).slice(0, -1);

/** "cooldown": the server has sent a code just now, which is still good. */
export const classifySendPhoneCodeError = (error: unknown): "cooldown" | "failed" =>
  isHttpClientFailure(error) && error.response?.status === 429 ? "cooldown" : "failed";
