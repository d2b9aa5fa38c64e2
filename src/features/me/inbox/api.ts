import { listOf, number, optional, record, required, text, textOrNumber } from "@/data/answer";
import { failureMessage } from "@/data/failureMessage";
import { directClient } from "@/data/http";

export type InboxPage = ReturnType<typeof readInboxPage>;
export type InboxMessage = InboxPage["list"][number];
const readInboxPage = record({
  list: listOf(
    record({
      id: required(textOrNumber),
      title: text,
      body: text,
      createdAt: text,
      /** absent until it was read */
      readAt: optional(text),
    }),
  ),
  total: number,
  /** of all messages, not only of these */
  unreadCount: number,
});

export const getInbox = (page = 1, size = 20): Promise<InboxPage> =>
  inServersWords(async () => {
    const { data } = await directClient.get("/front/inbox/v1/messages", { params: { page, size } });
    return readInboxPage(data || {});
  });

export const markInboxAllRead = (): Promise<void> =>
  inServersWords(async () => {
    await directClient.post("/front/inbox/v1/mark_read_all");
  });

/** A failure carries the server's own words where it sent some. */
async function inServersWords<T>(request: () => Promise<T>): Promise<T> {
  try {
    return await request();
  } catch (cause) {
    const message = failureMessage(cause, "");
    throw message ? new Error(message, { cause }) : cause;
  }
}
