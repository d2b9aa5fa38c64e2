/*
 * Runs the manage sheet as a learner would, through its buttons, and checks what reaches `onClose`
 * and `onApply`. The same mounted sheet is hidden and shown again, so that state left over from
 * one opening would show up in the next.
 */
import { fireEvent, render, screen } from "@testing-library/react-native";
import { readUserLexiconConfig } from "@/features/words/lexiconTypes";
import { WordbookManageSheet } from "./WordbookManageSheet";

const OWN = readUserLexiconConfig({ lexicon_id: 1, code: "my-default", name: "Mine", enabled: true });
const ROAD = { id: 7, name: "Road", color: "#F59E0B" };

/**
 * `props` are spread last and so win over the defaults. `show` renders again into the same tree,
 * which keeps the sheet's state between openings.
 */
function open(props: { saving?: boolean } = {}) {
  const onClose = jest.fn();
  const onApply = jest.fn();
  const sheet = (visible: boolean) => (
    <WordbookManageSheet
      visible={visible}
      locale="en"
      enabled={[OWN]}
      available={[ROAD]}
      saving={false}
      onClose={onClose}
      onApply={onApply}
      {...props}
    />
  );
  const { rerender } = render(sheet(true));
  return { onClose, onApply, show: (visible: boolean) => rerender(sheet(visible)) };
}

/**
 * More than one button is called "Close"; the first is enough here, while the saving test below
 * tries each of them.
 */
const close = () => fireEvent.press(screen.getAllByRole("button", { name: "Close" })[0] as never);

test("nothing is handed over before something was changed", () => {
  const { onClose, onApply, show } = open();
  // Opening a row's settings is no change, so closing after it must not save.
  fireEvent.press(screen.getByRole("button", { name: "Mine" }));
  close();
  expect(onClose).toHaveBeenCalledTimes(1);
  expect(onApply).not.toHaveBeenCalled();
  show(false);
  show(true);
  fireEvent.press(screen.getByRole("button", { name: "Add Road" }));
  expect(screen.queryByRole("button", { name: "Add Road" })).toBeNull();
  close();
  expect(onApply.mock.calls[0][0]).toMatchObject([
    { lexicon_id: 1, priority: 1 },
    { lexicon_id: 7, priority: 2, enabled: true, highlight_enabled: true, review_enabled: false },
  ]);

  // Each opening starts from what is stored.
  show(false);
  // `enabled` still holds only the first lexicon, so Road is on offer again.
  show(true);
  expect(screen.getByRole("button", { name: "Add Road" })).toBeOnTheScreen();
});

test("the sheet stays while its changes are being saved", () => {
  const { onClose, onApply } = open({ saving: true });
  for (const button of screen.getAllByRole("button", { name: "Close" })) fireEvent.press(button);
  expect(onClose).not.toHaveBeenCalled();
  expect(onApply).not.toHaveBeenCalled();
});
