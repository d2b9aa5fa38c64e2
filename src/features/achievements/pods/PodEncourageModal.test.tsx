import { act, fireEvent, render, screen } from "@testing-library/react-native";
import { CacheForTests } from "@/data/cacheForTests";
import { type ScriptedAnswer, scriptServer } from "@/data/scriptedServer";
import { PodEncourageModal } from "./PodEncourageModal";

const messages = (tone: string, count: number) =>
  Array.from({ length: count }, (_, place) => ({ icon: "star", text: `${tone} ${place}` }));
const tones = [
  { tone: "cheer", label: "Cheer", messages: messages("Cheer", 9) },
  { tone: "tease", label: "Tease", messages: messages("Tease", 2) },
];

beforeEach(() => {
  for (const method of ["log", "warn"] as const) jest.spyOn(console, method).mockImplementation(() => {});
});

function open(props: object, answer: () => ScriptedAnswer | "offline" = () => ({ data: {} })) {
  const onSent = jest.fn();
  const sent = scriptServer(({ call }) => (call.startsWith("GET") ? { data: { tones } } : answer()));
  render(
    <PodEncourageModal
      target={{ uid: "hana", name: "Hana" }}
      onClose={() => {}}
      onSent={onSent}
      {...props}
    />,
    { wrapper: CacheForTests },
  );
  return { sent, onSent };
}

test("the message on the chosen card is sent by its place in the tone", async () => {
  const { sent, onSent } = open({ podId: 7, usage: { sent: 2, quota: 3, xp: 5 } });
  await screen.findByText("2/3 · +5 miles this send");
  const cards = await screen.findAllByRole("radio", { name: /Cheer \d/ });
  const labels = cards.map(({ props }) => props.accessibilityLabel as string);
  expect(new Set(labels).size).toBe(4);
  fireEvent.press(cards[2] as (typeof cards)[0]);
  await act(async () => fireEvent.press(screen.getByRole("button", { name: "Send" })));
  expect(sent.at(-1)).toMatchObject({
    call: "POST /front/pod/v1/pods/7/encourage",
    body: { toUid: "hana", stickerKey: labels[2]?.replace("Cheer ", "cheer:") },
  });
  expect(onSent).toHaveBeenCalled();
});

test.each<[string, ScriptedAnswer | "offline", string]>([
  ["the server's words", { status: 409, data: { message: "Come back tomorrow." } }, "Come back tomorrow."],
  ["a friendly text", "offline", "Send failed — you may have cheered them today already"],
])("a cheer that fails shows %s and can be sent again", async (_, answer, text) => {
  const { sent, onSent } = open({ defaultTone: "tease", noXpHint: true }, () => answer as ScriptedAnswer);
  await screen.findByText(/^Tease 1/);
  const press = () => act(async () => fireEvent.press(screen.getByRole("button", { name: "Send" })));
  await press();
  screen.getByText(text);
  expect(onSent).not.toHaveBeenCalled();
  await press();
  expect(sent.filter(({ call }) => call === "POST /front/pod/v1/encourage/send")).toHaveLength(2);
});

test("a reload that fails after the cheer is no failed cheer", async () => {
  open({ onSent: () => Promise.reject(new Error("no network")) });
  await screen.findAllByText(/^Cheer \d/);
  await act(async () => fireEvent.press(screen.getByRole("button", { name: "Send" })));
  expect(screen.queryByText(/failed/)).toBeNull();
});

test("stickers that did not come can be asked for again", async () => {
  let isOffline = true;
  scriptServer(() => (isOffline ? "offline" : { data: { tones } }));
  render(<PodEncourageModal target={{ uid: "hana", name: "Hana" }} onClose={() => {}} onSent={() => {}} />, {
    wrapper: CacheForTests,
  });
  const retry = await screen.findByRole("button", { name: "Retry" });
  isOffline = false;
  fireEvent.press(retry);
  await screen.findByRole("radio", { name: "Cheer" });
});
