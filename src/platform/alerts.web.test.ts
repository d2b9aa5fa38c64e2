import { answerAlert, currentAlert, onAlertChange, showAlert } from "./alerts.web";

const open = () => {
  const alert = currentAlert();
  if (!alert) throw new Error("No alert is open");
  return alert;
};

it("shows alerts one after the other, also those that a button opens", () => {
  const changes = jest.fn();
  const stop = onAlertChange(changes);
  showAlert("first", "text", [{ text: "More", onPress: () => showAlert("third") }]);
  showAlert("second");
  const first = open();
  expect(first).toMatchObject({ title: "first", message: "text" });
  answerAlert(first, first.buttons[0]);
  expect(open().title).toBe("second");
  answerAlert(open());
  expect(open().title).toBe("third");
  answerAlert(open());
  expect(currentAlert()).toBeNull();
  stop();
  const told = changes.mock.calls.length;
  showAlert("unheard");
  expect(changes).toHaveBeenCalledTimes(told);
  answerAlert(open());
});

it("answers once, however often a button is pressed", () => {
  const onPress = jest.fn();
  showAlert("Delete?", undefined, [{ text: "Delete", onPress }]);
  const alert = open();
  answerAlert(alert, alert.buttons[0]);
  answerAlert(alert, alert.buttons[0]);
  expect(onPress).toHaveBeenCalledTimes(1);
});

it.each([
  ["the cancel button answers", ["default", "cancel"], 1],
  ["the only button answers", ["default"], 0],
  ["a choice without a way out stays open", ["default", "destructive"], null],
] as const)("on Escape %s", (_, styles, answer) => {
  const pressed = jest.fn();
  showAlert(
    "Sure?",
    undefined,
    styles.map((style, index) => ({ text: style, style, onPress: () => pressed(index) })),
  );
  const alert = open();
  answerAlert(alert);
  expect(pressed.mock.calls).toEqual(answer === null ? [] : [[answer]]);
  expect(currentAlert()).toBe(answer === null ? alert : null);
  answerAlert(alert, alert.buttons[0]);
});

it("closes without an answer where it can be left", () => {
  const onPress = jest.fn();
  showAlert("Delete?", undefined, [{ text: "Cancel", style: "cancel", onPress }], { cancelable: true });
  answerAlert(open());
  expect([currentAlert(), onPress.mock.calls]).toEqual([null, []]);
});
