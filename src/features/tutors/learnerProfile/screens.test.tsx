/*
 * Runs two whole screens against a scripted server and checks what the learner sees and which
 * requests go out. scriptServer answers each request through the given function and returns the
 * list of those sent, so a test opens a screen, waits for loaded text, acts and then reads the
 * last body. Navigation is mocked, since no navigator is mounted here.
 */
import { QueryClient, QueryClientProvider } from "@tanstack/react-query";
import { act, fireEvent, render, screen, waitFor } from "@testing-library/react-native";
import { useAuthStore } from "@/data/authStore";
import { scriptServer } from "@/data/scriptedServer";
import { AboutMeScreen } from "./AboutMeScreen";
import { VoiceLearningProfileScreen } from "./VoiceLearningProfileScreen";

const mockGoBack = jest.fn();
jest.mock("@react-navigation/native", () => ({
  ...jest.requireActual("@react-navigation/native"),
  useNavigation: () => ({ goBack: mockGoBack }),
  // Both screens get these params; the "kai" here is the personaKey expected in the saved body.
  useRoute: () => ({ params: { personaKey: "kai" } }),
}));
jest.mock("@/platform/device", () => ({
  ...jest.requireActual("@/platform/device"),
  deviceLocales: () => [{ languageTag: "en-US", regionCode: "US" }],
}));

function open(Screen: () => React.JSX.Element) {
  // With an infinite gcTime the client sets no timer to clear its cache, so none is left running
  // after a test.
  const client = new QueryClient({ defaultOptions: { queries: { gcTime: Number.POSITIVE_INFINITY } } });
  render(
    <QueryClientProvider client={client}>
      <Screen />
    </QueryClientProvider>,
  );
}

/**
 * The async act lets the promises that a press sets off settle before the test goes on, so a save
 * can be checked right after it.
 */
const press = (name: string) => act(async () => fireEvent.press(screen.getByText(name)));

beforeEach(() => {
  for (const method of ["log", "warn"] as const) jest.spyOn(console, method).mockImplementation(() => {});
  useAuthStore.setState({ token: "token", authHydrated: true });
});

test("the tutor's profile is saved with what was chosen, and a style can be taken back", async () => {
  const profile = { learner_display_name: "Mei", teaching_style: "strict", goals: "talk" };
  const learningMemory = { sessionTopics: ["a", "b", "c", "d", "e"], weakItems: [] };
  // Loading and saving get the same answer. The answer to the save still says "strict", but store
  // takes only the communication languages from it, so the style that was taken back stays empty.
  const sent = scriptServer(() => ({ data: { profile, learningMemory } }));
  open(VoiceLearningProfileScreen);
  await waitFor(() => expect(screen.getByLabelText("Your name").props.value).toBe("Mei"));
  expect(screen.getByText("+2")).toBeOnTheScreen();

  // The loaded profile has this style already, so the press takes it back, and an empty
  // teachingStyle is sent.
  await press("Strict");
  await press("Save preferences");
  expect(screen.getByText("Saved")).toBeOnTheScreen();
  const put = sent.find(({ call }) => call.startsWith("PUT"));
  expect(put?.body).toMatchObject({ personaKey: "kai", teachingStyle: "", goals: "talk" });
});

test("a tutor who knows nothing yet has an empty profile", async () => {
  // Neither a null profile nor null topics may break the screen; it falls back to the defaults and
  // an empty list.
  scriptServer(() => ({ data: { profile: null, learning_memory: { session_topics: null } } }));
  open(VoiceLearningProfileScreen);
  await waitFor(() => expect(screen.getByText("No recent conversations yet.")).toBeOnTheScreen());
});

test("an introduction that did not load is asked for again, never overwritten", async () => {
  let isDown = true;
  const about = { selfIntro: "I sell tickets.", weakPoints: { speaking: ["Not enough vocabulary"] } };
  // isDown is read anew at each request, so turning it off lets the retry succeed.
  const sent = scriptServer(() => (isDown ? { status: 503 } : { data: about }));
  open(AboutMeScreen);
  await waitFor(() => expect(screen.getByText("Retry")).toBeOnTheScreen());
  isDown = false;
  await press("Retry");
  await waitFor(() => expect(screen.getByText("15/500")).toBeOnTheScreen());

  fireEvent.changeText(screen.getByDisplayValue("I sell tickets."), "I sell ferry tickets. ");
  await press("Save");
  // The trailing space is gone, and the weak points, which were not touched, are left out of the
  // body. The whole body is compared, so sending them would fail the test.
  expect(sent.at(-1)?.body).toEqual({ selfIntro: "I sell ferry tickets." });
  expect(mockGoBack).toHaveBeenCalledTimes(1);
});

test("a weak point that is still being written is saved, too", async () => {
  const sent = scriptServer(() => ({ data: { selfIntro: "", weakPoints: { speaking: ["Small talk"] } } }));
  open(AboutMeScreen);
  await waitFor(() => expect(screen.getByText("+ Write your own")).toBeOnTheScreen());
  await press("+ Write your own");
  // On phones, nothing leaves a field but the enter key.
  fireEvent.changeText(screen.getByPlaceholderText(/^Add your own/), "Jokes ");
  await press("Save");
  // The field was neither submitted nor left. "Jokes" is in the list because WeakPointChips
  // reports each change of the text at once, trimmed.
  expect(sent.at(-1)?.body).toEqual({ selfIntro: "", weakPoints: { speaking: ["Small talk", "Jokes"] } });
});
