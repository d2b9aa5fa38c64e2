import { act, fireEvent, render, screen } from "@testing-library/react-native";
import { type ScriptedAnswer, scriptServer } from "@/data/scriptedServer";
import { InboxModal } from "./InboxModal";

const message = (id: number, readAt: string | null) => ({
  id,
  title: `Message ${id}`,
  body: "",
  createdAt: "2027-03-10T12:00:00Z",
  readAt,
});
const PAGE = { list: [message(1, null), message(2, "2027-03-10T13:00:00Z")], total: 2, unreadCount: 25 };

const counts: number[] = [];
const modal = (visible: boolean) => (
  <InboxModal visible={visible} onClose={() => {}} onUnreadCountChange={(count) => counts.push(count)} />
);
const settle = () => act(async () => jest.advanceTimersByTimeAsync(5000));

let page: ScriptedAnswer;
let marking: ScriptedAnswer;
let sent: ReturnType<typeof scriptServer>;
beforeEach(() => {
  for (const method of ["log", "warn"] as const) jest.spyOn(console, method).mockImplementation(() => {});
  jest.useFakeTimers();
  counts.length = 0;
  [page, marking] = [{ data: PAGE }, {}];
  sent = scriptServer(({ call }) => (call.startsWith("GET") ? page : marking));
});

test("whoever opens the inbox has read everything", async () => {
  const { rerender } = render(modal(false));
  await settle();
  expect(sent).toEqual([]);
  rerender(modal(true));
  await settle();
  expect(screen.getByText("Message 1")).toBeTruthy();
  expect(sent.map(({ call }) => call)).toEqual([
    "GET /front/inbox/v1/messages",
    "POST /front/inbox/v1/mark_read_all",
  ]);
  expect(counts).toEqual([25, 0]);
});

test("messages that could not be marked stay unread, and stay when the next load fails", async () => {
  marking = { status: 500 };
  const { rerender } = render(modal(true));
  await settle();
  expect(screen.getByText(/read status could not be updated/)).toBeTruthy();
  expect(counts).toEqual([25]);

  page = { status: 500 };
  rerender(modal(false));
  rerender(modal(true));
  await settle();
  expect(screen.getByText("Message 1")).toBeTruthy();
  expect(screen.getByText("Load Failed")).toBeTruthy();
  expect(screen.queryByRole("button", { name: "Retry" })).toBeNull();
});

test("a first load that fails is no empty inbox", async () => {
  page = { status: 500 };
  render(modal(true));
  await settle();
  expect(screen.queryByText("No messages yet")).toBeNull();
  page = { data: {} };
  fireEvent.press(screen.getByRole("button", { name: "Retry" }));
  await settle();
  expect(screen.getByText("No messages yet")).toBeTruthy();
  expect(counts).toEqual([0]);
});
