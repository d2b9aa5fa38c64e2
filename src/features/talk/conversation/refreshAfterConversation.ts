import { queryClient } from "@/data/queryClient";
import { queryKeys } from "@/data/queryKeys";
import { refreshProgressAfterPause } from "@/features/progress/refreshProgress";

/** The server needs a moment to end it. */
const ENDING_MS = 700;

/** After a chat or a call there is something new to tell of it, and something was earned. */
export function refreshAfterConversation(): void {
  refreshProgressAfterPause();
  setTimeout(() => {
    void queryClient.invalidateQueries({ queryKey: queryKeys.voice.sessions() });
    void queryClient.invalidateQueries({ queryKey: queryKeys.voice.summaries() });
  }, ENDING_MS);
}
