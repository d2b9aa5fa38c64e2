import { directClient } from "@/data/http";

/** The learner wants no guide; the server remembers. */
export async function skipGuide(): Promise<void> {
  await directClient.post("/front/assessment/v1/guide/skip", {});
}
