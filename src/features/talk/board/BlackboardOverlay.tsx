import { useRef } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { inLearningLanguage } from "@/features/words/learningLanguage";
import { useTheme } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { Markdown } from "@/ui/controls/Markdown";
import { Text } from "@/ui/controls/Text";
import { type BoardSplit, boardLook } from "./boardLook";
import type { Blackboard } from "./boardStore";
import { QuestionCard } from "./QuestionCard";
import type { AnswerBoard } from "./useBoardAnswer";

interface BlackboardOverlayProps {
  board: Blackboard | null;
  onAnswer?: AnswerBoard;
  /** A slide fills the page of its deck; a card stands free. */
  variant?: "card" | "slide";
  /** The theme's without it. */
  darkSurface?: boolean;
  split?: BoardSplit;
}

/** What the tutor has put on one board. */
export function BlackboardOverlay({
  board,
  onAnswer,
  variant = "card",
  darkSurface,
  split,
}: BlackboardOverlayProps) {
  const { isDark } = useTheme();
  const look = boardLook(darkSurface ?? isDark, split);
  const scroll = useRef<ScrollView>(null);
  const height = useRef(0);
  if (!board?.visible) return null;

  /** A verdict below the edge would go unseen. */
  const showEnd = (bottom: number) =>
    scroll.current?.scrollTo({ y: Math.max(0, bottom + spacing.sm - height.current), animated: true });

  return (
    <View
      style={variant === "slide" ? styles.slide : [styles.card, { backgroundColor: look.colors.surface }]}
    >
      {board.title ? (
        <Text
          {...inLearningLanguage(board.title)}
          role="heading"
          style={[look.title, styles.title, { borderBottomColor: look.rule }]}
        >
          {board.title}
        </Text>
      ) : null}
      <ScrollView
        ref={scroll}
        style={styles.scroll}
        contentContainerStyle={styles.content}
        keyboardShouldPersistTaps="handled"
        nestedScrollEnabled
        onLayout={({ nativeEvent }) => {
          height.current = nativeEvent.layout.height;
        }}
      >
        {board.blocks?.map((block, index) => {
          if (block.type === "question" && block.question) {
            const { questionId } = block.question;
            const answering = { onAnswer, darkSurface, split, onGrow: showEnd };
            return <QuestionCard key={`q-${questionId}`} question={block.question} {...answering} />;
          }
          if (block.type !== "text" || !block.markdown) return null;
          const text = { text: block.markdown, spoken: inLearningLanguage, look: look.markdown };
          // biome-ignore lint/suspicious/noArrayIndexKey: a text has only its place on the board.
          return <Markdown key={index} plain {...text} />;
        })}
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  slide: { flex: 1 },
  card: { maxWidth: 320, maxHeight: 360, borderRadius: radius.lg, overflow: "hidden" },
  title: {
    marginHorizontal: spacing.md,
    paddingTop: 12,
    paddingBottom: 10,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  scroll: { flexShrink: 1 },
  content: { gap: 10, paddingHorizontal: spacing.md, paddingTop: 10, paddingBottom: 14 },
});
