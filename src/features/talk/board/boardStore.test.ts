import { type Blackboard, useBlackboardStore } from "./boardStore";

const { applyBoardUpdate, clear } = useBlackboardStore.getState();
const show = (board: Partial<Blackboard>) => applyBoardUpdate({ board: { visible: true, ...board } });
const shown = () => {
  const { board, slides, newSlideEpoch } = useBlackboardStore.getState();
  return [board?.title, slides.map(({ title }) => title), newSlideEpoch];
};
beforeEach(clear);

test("a board that comes again takes its old place, and a retracted one stays as it was", () => {
  show({ boardId: "1", title: "One" });
  show({ title: "Two" });
  show({ boardId: "1", title: "One, judged" });
  expect(shown()).toEqual(["One, judged", ["One, judged", "Two"], 2]);
  applyBoardUpdate({ board: { visible: false, boardId: "1", title: "Gone" } });
  expect(shown()).toEqual([undefined, ["One, judged", "Two"], 2]);
  show({ title: "Two" });
  expect(shown()).toEqual(["Two", ["One, judged", "Two"], 2]);
});

test("the newest twenty stay", () => {
  for (let id = 1; id <= 21; id += 1) show({ boardId: String(id), title: String(id) });
  const { slides, newSlideEpoch } = useBlackboardStore.getState();
  expect([slides.length, slides[0]?.title, newSlideEpoch]).toEqual([20, "2", 21]);
});

test.each([null, "board", {}, { board: null }, { board: { visible: "true" } }])(
  "%j is no board",
  (payload) => {
    show({ title: "One" });
    applyBoardUpdate(payload);
    expect(shown()).toEqual(["One", ["One"], 1]);
  },
);

test("an odd board can still be drawn", () => {
  const question = {
    questionId: "1",
    stem: null,
    options: [null, { id: "A", text: "tea" }],
    correctOptionIds: null,
  };
  const blocks = [null, { type: "question", question }, { type: "text", markdown: { odd: true } }];
  applyBoardUpdate({ board: { visible: true, title: { odd: true }, blocks } });
  expect(useBlackboardStore.getState().board).toEqual({
    visible: true,
    title: "",
    blocks: [
      { type: "question", question: { questionId: "1", stem: "", options: [{ id: "A", text: "tea" }] } },
      { type: "text", markdown: "" },
    ],
  });
});
