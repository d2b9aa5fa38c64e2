import type { AxiosResponse } from "axios";
import { compatClient, directClient } from "@/data/http";
import { refreshTasksAfterPause } from "./refreshProgress";

/** An article read, heard or written to order, a word marked. A review refreshes when it is closed. */
const EARNING =
  /\/(article\/(read|generate)|article\/v1\/listen|recommend\/mark-read|express\/v1\/generate|word\/add(\/enhanced)?|word\/v1\/add|vocab\/confirm)$/;

/** The last page of an episode. The place is kept on each. */
const isEpisodeRead = ({ url = "", data }: AxiosResponse["config"]) =>
  /\/reading\/v1\/episodes\/[^/]+\/progress$/.test(url) && String(data).includes('"read"');

const isRefused = (answer: unknown) => Boolean((answer as { code?: number } | undefined)?.code);

/** Whatever screen the learner earns something on, all others know that what they show of it is old. */
export function followEarnings(): void {
  const follow = (response: AxiosResponse) => {
    const { config, data } = response;
    const isEarning = EARNING.test(config.url ?? "") || isEpisodeRead(config);
    if (isEarning && !isRefused(data)) refreshTasksAfterPause();
    return response;
  };
  for (const client of [compatClient, directClient]) client.interceptors.response.use(follow);
}
