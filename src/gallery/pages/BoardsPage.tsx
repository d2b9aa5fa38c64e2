/*
 * Plays a tutor who writes on the blackboard. The page puts notes and a question into the
 * blackboard store, `useBoardDeck` gives them back as slides, and an answer goes to `judge`, which
 * sends the question again with its verdict.
 */
import { useEffect } from "react";
import { View } from "react-native";
import { BlackboardCarouselBar } from "@/features/talk/board/BlackboardCarouselBar";
import { BlackboardOverlay } from "@/features/talk/board/BlackboardOverlay";
import { type BoardQuestion, useBlackboardStore } from "@/features/talk/board/boardStore";
import { useBoardDeck } from "@/features/talk/board/useBoardDeck";
import { AppButton } from "@/ui/controls/AppButton";
import { ExamplePage, Examples } from "../Examples";

/**
 * Has one of each kind of markup: heading, bold, code, list, emphasis and quote.
 */
const NOTES = `# Ordering politely
Say **could I have** or **I'd like**, and end with \`please\`.

- Could I have *a tea*, please?
- I'd like the soup.

> "Give me" is for friends.`;

const question: BoardQuestion = {
  questionId: "waiter",
  questionType: "single_choice",
  stem: "You want a coffee. What do you say?",
  options: [
    { id: "A", text: "Can I have a coffee, please?" },
    { id: "B", text: "Give me coffee." },
    { id: "C", text: "Hey! Coffee!" },
  ],
};

/**
 * Taken from the store without subscribing, so the helpers below can call them outside a
 * component.
 */
const { applyBoardUpdate, clear } = useBlackboardStore.getState();

const show = (boardId: string, title: string, block: object) =>
  applyBoardUpdate({ board: { visible: true, boardId, title, blocks: [block] } });

/**
 * Without `judged` the question goes out unanswered. With it the verdict is laid over the same
 * question under the same board id.
 */
function ask(judged?: Partial<BoardQuestion>) {
  const block = { type: "question", question: { ...question, ...judged } };
  show("question", "Which one makes the waiter smile?", block);
}

/** The tutor takes a second. */
async function judge(_questionId: string, selectedOptionIds: string[]) {
  // There is a single choice, so the first id decides. An empty selection counts as wrong.
  const correct = selectedOptionIds[0] === "A";
  const explanation = "A question with **please** is always right.";
  setTimeout(
    () => ask({ revealed: true, selectedOptionIds, correctOptionIds: ["A"], correct, explanation }),
    1000,
  );
  // Returned at once; the verdict follows by way of the store.
  return true;
}

export function BoardsPage() {
  // On the first render the effect has not run yet, so there may be no slide; the overlay then
  // gets null.
  const deck = useBoardDeck();
  useEffect(() => {
    show("notes", "Café English", { type: "text", markdown: NOTES });
    ask();
    // The store outlives the page, so what was written has to be cleared on leaving.
    return clear;
  }, []);
  return (
    <ExamplePage>
      <BlackboardCarouselBar deck={deck} onAnswer={judge} />
      <AppButton title="Ask again" variant="secondary" onPress={() => ask()} />
      <Examples title="Beside a standing tutor">
        <View style={{ height: 300, borderRadius: 16, backgroundColor: "#1E3B33" }}>
          <BlackboardOverlay
            variant="slide"
            darkSurface
            split={{ scale: 1.1, accent: "#34D399" }}
            board={deck.slides[0] ?? null}
          />
        </View>
      </Examples>
    </ExamplePage>
  );
}
