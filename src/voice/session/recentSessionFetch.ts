import type { RecentIntent } from "@/routes";
import { recentStartData } from "@/voice/recentActivity";
import type { StreamingFetch } from "@/voice/transport";

const pathOf = (url: string) => url.replace(/[?#].*/, "");

/** Tells the server at the start of a session what the learner wants to talk about. */
export const recentSessionFetch =
  (fetch: StreamingFetch, getIntent: () => RecentIntent | undefined): StreamingFetch =>
  (url, request) => {
    const intent = getIntent();
    const startsSession = request.method === "POST" && pathOf(url).endsWith("/sse/session");
    if (!intent || !startsSession || typeof request.body !== "string") return fetch(url, request);
    const body = JSON.stringify({ ...JSON.parse(request.body), ...recentStartData(intent) });
    return fetch(url, { ...request, body });
  };
