/*
 * Turns the debug data of one turn into a row of chips and up to two cards. The segments are split
 * by the prefix of their key: ordinary prompt pieces become rows that unfold to their text, powers
 * become rows with four state badges. Everything comes in through props, and the only state is
 * whether a piece is unfolded. A card without rows is left out together with its title.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { text as readText } from "@/data/answer";
import type { ThemeColors } from "@/theme/colors";
import { useTheme } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { AppCard } from "@/ui/controls/AppCard";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Section } from "@/ui/controls/Section";
import { Text } from "@/ui/controls/Text";
import type { PromptDebugInfo, PromptSegment } from "./api";

/**
 * Used both to recognise a power and to cut the prefix from its name, so the two cannot drift
 * apart.
 */
const POWER = "power:";
const isPower = ({ key }: PromptSegment) => key.startsWith(POWER);

interface PromptTurnProps {
  sessionId: string;
  turn: number;
  /**
   * Without it both lists are empty, and what remains is the chips.
   */
  prompt?: PromptDebugInfo;
}

/** One turn's prompt: where each piece of it came from, and what the tutor could do besides talking. */
export function PromptTurn({ sessionId, turn, prompt }: PromptTurnProps) {
  const segments = prompt?.segments ?? [];
  // The same test, once negated, puts each segment in exactly one list and keeps the order in
  // which they came.
  const pieces = segments.filter((segment) => !isPower(segment));
  const powers = segments.filter(isPower);
  // A zero token count hides its chip; the ternary returns null, whereas && would leave a bare 0
  // outside any Text, which React Native rejects. The rows are numbered after the split, so the
  // first of each card goes without a line even when it was not the first segment. The id is cut
  // to 8 characters for display only.
  return (
    <>
      <View style={styles.chips}>
        <Chip label={`Session · ${sessionId.slice(0, 8)}…`} />
        <Chip fill="accentSubtle" ink="accentDark" label={`turn #${turn}`} />
        {prompt?.model ? <Chip label={prompt.model} /> : null}
        {prompt?.systemTokens ? <Chip label={`${prompt.systemTokens} tok`} /> : null}
        {prompt?.promptComplete ? (
          <Chip fill="warningSubtle" ink="warningText" label="⏱ 复用缓存快照" />
        ) : (
          <Chip fill="successSubtle" ink="successText" label="✓ 首轮实时组装" />
        )}
      </View>
      {pieces.length > 0 ? (
        <Section title="提示词段落">
          <AppCard style={styles.rows}>
            {pieces.map((segment, index) => (
              <SegmentItem
                key={segment.key}
                segment={segment}
                content={readText(prompt?.sectionContent[segment.key])}
                isFirst={index === 0}
              />
            ))}
          </AppCard>
        </Section>
      ) : null}
      {powers.length > 0 ? (
        <Section title={`Power Catalog · ${powers.filter(({ matched }) => matched).length} matched`}>
          <AppCard style={styles.rows}>
            {powers.map((power, index) => (
              <PowerItem key={power.key} power={power} isFirst={index === 0} />
            ))}
          </AppCard>
        </Section>
      ) : null}
    </>
  );
}

interface ChipProps {
  /**
   * Names of theme colours, looked up while rendering, so a chip follows a change between light
   * and dark.
   */
  fill?: keyof ThemeColors;
  ink?: keyof ThemeColors;
  label: string;
}

function Chip({ fill = "border", ink = "textSecondary", label }: ChipProps) {
  const { colors } = useTheme();
  return (
    <View style={[styles.chip, { backgroundColor: colors[fill] }]}>
      <ControlText style={[styles.chipText, { color: colors[ink] }]}>{label}</ControlText>
    </View>
  );
}

interface SegmentItemProps {
  segment: PromptSegment;
  /**
   * The full text of the piece. When it is empty the row cannot be pressed, as there would be
   * nothing to unfold.
   */
  content: string;
  isFirst: boolean;
}

function SegmentItem({ segment, content, isFirst }: SegmentItemProps) {
  const { colors } = useTheme();
  // Kept in each row, so several pieces can be open side by side for comparison. The row is keyed
  // by the segment's key, and stays open through new data as long as that key stays in the list.
  const [isOpen, setIsOpen] = useState(false);
  const { key, tokenEstimate, sourceFn, sourceFile, dataSource } = segment;
  // The estimate is shown only when above zero: 120 reads "~120 tok", 0 reads "~? tok". The
  // disabled state is given twice, once to stop the press and once for screen readers. The text is
  // not rendered at all while folded, which keeps long prompts out of the layout.
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityState={{ expanded: isOpen, disabled: !content }}
      disabled={!content}
      onPress={() => setIsOpen(!isOpen)}
      style={dimsWhenPressed([styles.item, !isFirst && [styles.divider, { borderTopColor: colors.border }]])}
    >
      <View style={styles.head}>
        <Text size="sm" weight="bold" style={styles.key}>
          {key}
        </Text>
        <Text size="xs" color="textTertiary">
          ~{tokenEstimate > 0 ? tokenEstimate : "?"} tok
        </Text>
      </View>
      <Text size="xs" color="textTertiary">
        {sourceFn} · {sourceFile}
      </Text>
      {dataSource ? (
        <Text size="xs" color="textSecondary">
          ← {dataSource}
        </Text>
      ) : null}
      {isOpen ? (
        <Text
          size="xs"
          color="textSecondary"
          lineFactor={1.5}
          style={[styles.content, { backgroundColor: colors.background }]}
        >
          {content}
        </Text>
      ) : null}
    </AnalyticsPressable>
  );
}

/**
 * Expects a key that has passed isPower, because the prefix is cut by length and not tested again:
 * "power:quiz" becomes "quiz".
 */
function PowerItem({ power, isFirst }: { power: PromptSegment; isFirst: boolean }) {
  const { colors } = useTheme();
  // The bundle badge alone can show a failure. Any bundleErr other than undefined counts, even an
  // empty string; the other three have only yes and not yes.
  return (
    <View style={[styles.item, !isFirst && [styles.divider, { borderTopColor: colors.border }]]}>
      <View style={styles.head}>
        <Text size="sm" weight="bold" style={styles.key}>
          {power.key.slice(POWER.length)}
        </Text>
        <StateBadge label="match" isGood={power.matched} />
        <StateBadge label="bundle" isGood={power.bundleOk} hasError={power.bundleErr !== undefined} />
        <StateBadge label="guide" isGood={power.guideOk} />
        <StateBadge label="info" isGood={power.infoOk} />
      </View>
      {power.dataSource ? (
        <Text size="xs" color="textSecondary">
          {power.dataSource}
        </Text>
      ) : null}
    </View>
  );
}

interface StateBadgeProps {
  label: string;
  isGood: boolean;
  /**
   * Matters only when isGood is false, and counts as false when left out.
   */
  hasError?: boolean;
}

function StateBadge({ label, isGood, hasError = false }: StateBadgeProps) {
  const { colors } = useTheme();
  // isGood is asked first and wins over an error. So good gives ✓ on purple, not good with an
  // error ✗ on red, and not good without one – on the neutral border colour.
  const [mark, fill] = isGood
    ? ["✓", colors.purpleSubtle]
    : hasError
      ? ["✗", colors.dangerSubtle]
      : ["–", colors.border];
  const text = `${label} ${mark}`;
  return (
    <View style={[styles.state, { backgroundColor: fill }]}>
      <ControlText style={[styles.stateText, { color: colors.textSecondary }]}>{text}</ControlText>
    </View>
  );
}

/**
 * The key takes all the width that is left in the head row, which pushes the token count or the
 * badges to the right edge.
 */
const styles = StyleSheet.create({
  chips: { flexDirection: "row", flexWrap: "wrap", gap: 6 },
  chip: { paddingVertical: 4, paddingHorizontal: 10, borderRadius: radius.full },
  chipText: { fontSize: typography.fontSize.xs, fontWeight: typography.fontWeight.semibold },
  rows: { paddingVertical: spacing.xs },
  item: { gap: 3, paddingVertical: 12 },
  divider: { borderTopWidth: StyleSheet.hairlineWidth },
  head: { flexDirection: "row", alignItems: "center", gap: 6 },
  key: { flex: 1 },
  content: { marginTop: spacing.xs, padding: spacing.sm, borderRadius: radius.sm, overflow: "hidden" },
  state: { paddingVertical: 2, paddingHorizontal: 5, borderRadius: radius.xs },
  stateText: { fontSize: 9, fontWeight: typography.fontWeight.bold },
});
