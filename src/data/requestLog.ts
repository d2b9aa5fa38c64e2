import axios, { type AxiosError, type AxiosResponse, type InternalAxiosRequestConfig } from "axios";
import { IS_DEBUG_ENABLED } from "@/platform/environment";

const PREFIX = "[API]";
const METHODS_WITH_BODY = ["post", "put", "patch"];

/** Base and path; the query is left out. */
export function fullAddress(request?: { baseURL?: string; url?: string }): string {
  if (!request?.url) return "unknown";
  if (!request.baseURL) return request.url;
  return `${request.baseURL.replace(/\/$/, "")}/${request.url.replace(/^\//, "")}`;
}

export function logRequest(request: InternalAxiosRequestConfig): void {
  const method = request.method ?? "get";
  console.log(`${PREFIX} REQUEST ${method.toUpperCase()} ${axios.getUri(request)}`);
  if (!IS_DEBUG_ENABLED || !METHODS_WITH_BODY.includes(method) || !request.data) return;
  const body = redactRequestBodyForLog(fullAddress(request), request.data);
  console.log(`${PREFIX} BODY`, typeof body === "string" ? body : JSON.stringify(body));
}

export function logResponse({ config, status }: AxiosResponse, durationMs: number): void {
  console.log(
    `${PREFIX} RESPONSE ${status} ${durationMs}ms ${(config.method ?? "get").toUpperCase()} ${config.url}`,
  );
}

export function logFailure({ response, code, message }: AxiosError, url: string, durationMs: number): void {
  const status = response?.status ?? "no status";
  console.warn(
    `${PREFIX} ERROR ${status} ${durationMs}ms ${response?.statusText ?? ""} ${code ?? ""} ${url}`,
  );
  if (IS_DEBUG_ENABLED && response?.data)
    console.warn(`${PREFIX} RESPONSE BODY`, JSON.stringify(response.data));
  if (message) console.warn(`${PREFIX} MESSAGE`, message);
}

type Body = Record<string, unknown>;

const REDACTIONS: [addressPart: string, redact: (body: Body) => Body][] = [
  ["/auth/", withoutValues],
  ["/dev/pair", withoutValues],
  ["/front/user/v1/me", (body) => withField(body, "name", charCount)],
  ["/front/voice/tts/playback/reading", (body) => withField(body, "text", charCount)],
  [
    "/front/express/v1/transcribe",
    (body) => withField(withField(body, "pcmBase64", textLength), "opusFrames", frameSizes),
  ],
  [
    "/front/express/v1/generate",
    ({ source, cefrLevel, targetLength, targetLengthAuto }) => ({
      source,
      cefrLevel,
      targetLength,
      targetLengthAuto,
      payload: "<redacted>",
    }),
  ],
];

/** What a request says about a person, and what is too bulky to read, is logged by its size alone. */
export function redactRequestBodyForLog(address: string, body: unknown): unknown {
  if (typeof body !== "object" || body === null) return body;
  const rule = REDACTIONS.find(([addressPart]) => address.includes(addressPart));
  return rule ? rule[1](body as Body) : body;
}

function withoutValues(body: Body): Body {
  return Object.fromEntries(Object.keys(body).map((key) => [key, "<redacted>"]));
}

const withField = (body: Body, key: string, describe: (value: unknown) => string): Body =>
  body[key] === undefined || body[key] === null ? body : { ...body, [key]: describe(body[key]) };

const charCount = (value: unknown) => `<redacted chars=${typeof value === "string" ? [...value].length : 0}>`;

const textLength = (value: unknown) => `<redacted len=${typeof value === "string" ? value.length : 0}>`;

function frameSizes(value: unknown) {
  const frames = Array.isArray(value) ? value : [];
  const bytes = frames.reduce(
    (sum, frame) => sum + (typeof frame === "string" ? Math.floor(frame.length * 0.75) : 0),
    0,
  );
  return `<redacted frames=${frames.length} bytes~=${bytes}>`;
}
