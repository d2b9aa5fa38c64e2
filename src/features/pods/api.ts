import { listOf, record, text } from "@/data/answer";
import { directClient, isHttpClientFailure } from "@/data/http";

/** The groups that the learner sails with. */
export type MyPods = ReturnType<typeof readMyPods>;
const readMyPods = record({ pods: listOf(record({ name: text })) });

export async function getMyPods(): Promise<MyPods> {
  return readMyPods((await directClient.get("/front/pod/v1/mine")).data);
}

/** The learner has no pods at all, and is not to hear of them. */
export const isPodDisabled = (failure: unknown): boolean =>
  isHttpClientFailure(failure) && failure.response?.status === 404;
