/*
 * Drives the creator as a learner would, by labels and roles, with mocks in place of the host's
 * callbacks. The tests follow a new tutor through refusal, rejection and acceptance, an existing
 * one through a change, and a draft through an unmount. Answers are queued on the mocks before the
 * button is pressed, and the next step is awaited because sending is asynchronous.
 */
import { fireEvent, render, screen } from "@testing-library/react-native";
import type { CustomPersona } from "@/features/tutors/personasApi";
import { CustomPersonaCreator, type CustomPersonaCreatorProps } from "./CustomPersonaCreator";

/**
 * Holds just the fields that these tests need, hence the cast.
 */
const tutor = (id: string) =>
  ({ id, key: id, displayName: "Ada", styleDescription: "Calm.", avatarKey: "zoe" }) as CustomPersona;

/**
 * The given props are spread last and so win over the defaults; the returned mocks show what the
 * creator asked of its host.
 */
function open(props: Partial<CustomPersonaCreatorProps>) {
  const host = {
    onSubmit: jest.fn(),
    onUpdate: jest.fn(),
    onConfirm: jest.fn(),
    onDeletePending: jest.fn(),
    onBack: jest.fn(),
  };
  render(
    <CustomPersonaCreator mode="create" editingPersona={null} defaultLanguage="fr" {...host} {...props} />,
  );
  return host;
}

const press = (name: string) => fireEvent.press(screen.getByRole("button", { name }));

test("a refused tutor is asked for anew, and one that does not please makes room for the next", async () => {
  const host = open({});
  // Three sends are planned: the first fails, the second gives tutor "a", the third "b".
  host.onSubmit.mockRejectedValueOnce(new Error("timeout")).mockResolvedValueOnce(tutor("a"));
  host.onSubmit.mockResolvedValueOnce(tutor("b"));

  fireEvent.changeText(screen.getByLabelText("Name"), "  ");
  fireEvent.changeText(screen.getByLabelText("Description"), " Calm. ");
  press("Generate");
  // A name of blanks is trimmed to nothing, so the press sends nothing.
  expect(host.onSubmit).not.toHaveBeenCalled();

  fireEvent.changeText(screen.getByLabelText("Name"), " Ada ");
  fireEvent.press(screen.getByRole("radio", { name: "Zoe" }));
  press("Generate");
  await screen.findByText("Failed to generate, please try again");
  press("Generate");
  await screen.findByRole("button", { name: "Back to Edit" });
  press("Back to Edit");
  expect(host.onDeletePending).toHaveBeenCalledWith("a");
  press("Generate");
  await screen.findByRole("button", { name: "Confirm & Use" });
  press("Confirm & Use");
  expect(host.onConfirm).toHaveBeenCalledWith(tutor("b"));
  // Still the one call for "a": taking "b" must not delete it.
  expect(host.onDeletePending).toHaveBeenCalledTimes(1);

  // Collects the bodies and the idempotency keys of all sends. Three different keys mean that each
  // attempt, even one after a failure, went out as a request of its own.
  const [bodies, keys] = [0, 1].map((index) => new Set(host.onSubmit.mock.calls.map((call) => call[index])));
  expect([...(bodies ?? [])]).toContainEqual({
    name: "Ada",
    styleDescription: "Calm.",
    targetLanguage: "fr",
    avatarKey: "zoe",
  });
  expect(keys?.size).toBe(3);
});

test("a changed tutor keeps its face, and stays when the learner goes on changing it", async () => {
  const host = open({ mode: "edit", editingPersona: tutor("a") });
  host.onUpdate.mockResolvedValue(tutor("a"));
  // The faces are locked while editing, so this press must change nothing.
  fireEvent.press(screen.getByRole("radio", { name: "Leo" }));
  expect(screen.getByRole("radio", { name: "Zoe" })).toBeChecked();
  fireEvent.changeText(screen.getByLabelText("Name"), "Bea");
  press("Save Changes");
  await screen.findByRole("button", { name: "Done" });
  press("Back to Edit");
  // The answer still says "Ada"; the form keeps what was typed and does not take over the returned
  // tutor.
  expect(screen.getByLabelText("Name").props.value).toBe("Bea");
  expect(host.onDeletePending).not.toHaveBeenCalled();
  // The change carries no avatar key at all.
  expect(host.onUpdate).toHaveBeenCalledWith(
    "a",
    { name: "Bea", styleDescription: "Calm.", forceRegenerate: true },
    expect.any(String),
  );
});

test("what is typed is there again after a call has taken the form away", () => {
  const onLeave = jest.fn();
  open({ onLeave });
  fireEvent.changeText(screen.getByLabelText("Description"), "Calm.");
  screen.unmount();
  // The draft handed out on unmounting is fed to a new form, as a host would do.
  open({ keptDraft: onLeave.mock.lastCall[0] });
  expect(screen.getByLabelText("Description").props.value).toBe("Calm.");
});
