/*
 * Checks how a transcription is picked for an accent, and that the choice is shared by all
 * displays and stored.
 */
import { act, fireEvent, render, screen } from "@testing-library/react-native";
import { keyValueStore } from "@/platform/storage/keyValueStore";
import { PhoneticDisplay } from "./PhoneticDisplay";
import { pickIpa } from "./phoneticAccent";

const tomato = { us: "təˈmeɪtoʊ", uk: "təˈmɑːtəʊ" };

test.each([
  [{ us: "a", uk: "b" }, "uk", "b"],
  [{ us: "a", uk: "" }, "uk", "a"],
  [{ uk: "b" }, "us", "b"],
  [{}, "us", ""],
  [undefined, "us", ""],
] as const)("of %j the accent %s gives %j", (phonetics, accent, ipa) => {
  expect(pickIpa(phonetics, accent)).toBe(ipa);
});

// The press comes before the stored "us" has been read, so that late value must not overwrite the
// new choice.
test("an accent that is chosen while the stored one is read counts everywhere, and is kept", async () => {
  await keyValueStore.setItem("orvo:phonetic-accent", "us");
  render(
    <>
      <PhoneticDisplay phonetics={tomato} showToggle />
      <PhoneticDisplay phonetics={tomato} />
      <PhoneticDisplay phonetics={{ uk: "ˈlɒri" }} showToggle />
    </>,
  );
  fireEvent.press(screen.getByRole("button", { name: "UK accent" }));
  await act(async () => {});
  expect(screen.getAllByText(`/${tomato.uk}/`)).toHaveLength(2);
  // Both buttons belong to the first display. The third asks for a toggle too, but has only one
  // accent to offer.
  expect(screen.getAllByRole("button")).toHaveLength(2);
  expect(await keyValueStore.getItem("orvo:phonetic-accent")).toBe("uk");
});
