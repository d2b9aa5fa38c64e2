import { anyRecord, orElse } from "@/data/answer";
import { failureMessage } from "@/data/failureMessage";
import type { Translator } from "@/i18n/messages";

const fieldsOf = orElse(anyRecord, {});

/** Tells of the way to the server, such as ECONNABORTED or ERR_NETWORK, and nothing of what it said. */
const TRANSPORT_CODE = /^(ERR_|E[A-Z]{2})/;

/** The server's word for why it refused; "" without one. */
export function extractErrorCode(error: unknown): string {
  const { response, errorCode, code } = fieldsOf(error);
  const answer = fieldsOf(response);
  const body = fieldsOf(answer.data);
  const codes = [body.code, body.errorCode, errorCode, code, answer.errorCode];
  return (
    codes
      .map((one) => (typeof one === "string" ? one.trim() : ""))
      .find((one) => one && !TRANSPORT_CODE.test(one)) ?? ""
  );
}

/** Why there is no tutor, or no changed one. */
export function resolvePersonaCreatorErrorMessage(
  error: unknown,
  mode: "create" | "edit",
  t: Translator,
): string {
  const message = failureMessage(error, "");
  if (extractErrorCode(error).toUpperCase() === "CONFLICT") {
    const maxCount = Number(/\bmax\s+(\d+)\b/i.exec(message)?.[1]);
    if (maxCount > 0) return t("core_voice_custom_limit_reached", { maxCount });
  }
  return message || t(mode === "create" ? "core_voice_create_failed" : "core_voice_update_failed");
}
