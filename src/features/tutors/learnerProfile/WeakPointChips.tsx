/*
 * Lets the learner choose up to three points, from translated presets or in their own words. The
 * list belongs to the parent: each change passes a whole new list to onChange and shows once it
 * comes back as value. The component itself remembers only whether the field is open and which
 * entry of the list came from it. That entry is replaced as the learner types, and becomes an
 * ordinary chip when the field closes.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { MessageKey } from "@/i18n/messages";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import { TextInput } from "@/ui/controls/TextInput";
import { ChoiceChip } from "./ChoiceChip";

/**
 * Only the translated texts of these keys go into the value, never the keys themselves.
 */
export const WEAK_POINT_KEYS = [
  "guide_weak_1",
  "guide_weak_2",
  "guide_weak_3",
  "guide_weak_4",
  "guide_weak_5",
  "guide_weak_6",
  "guide_weak_7",
] as const satisfies MessageKey[];
export const WEAK_POINTS_MAX = 3;
/** Of one that the learner words. */
export const WEAK_POINT_MAX_LEN = 30;

interface WeakPointChipsProps {
  /** Texts as they were shown when they were chosen, or as the learner wrote them. */
  value: string[];
  /**
   * Gets the complete list, not the difference. The parent has to pass it back as value, or the
   * chips stay as they were.
   */
  onChange: (value: string[]) => void;
  titleKey?: MessageKey;
  hintKey?: MessageKey;
}

/** What holds a learner's speaking back: up to three things, offered or in their own words. */
export default function WeakPointChips({
  value,
  onChange,
  titleKey = "guide_weak_title",
  hintKey = "guide_weak_hint",
}: WeakPointChipsProps) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const [isWriting, setIsWriting] = useState(false);
  /** What the field has added so far: on phones a tap on "Save" does not leave it, so what is typed counts at once. */
  const [written, setWritten] = useState("");
  // Presets are recognised by their text in the current language. A point that was chosen in
  // another language matches none of them and is shown as one of the learner's own.
  const presets = WEAK_POINT_KEYS.map((key) => t(key));
  // The entry being typed is left out, or it would appear as a chip beside the field that still
  // holds it.
  const own = value.filter((point) => !presets.includes(point) && point !== written);
  // Counts the entry being typed as well. With two points chosen, the first letter makes the list
  // full, yet the field stays, because isWriting is asked before isFull where it is drawn.
  const isFull = value.length >= WEAK_POINTS_MAX;

  function toggle(point: string) {
    // Taking back works even when the list is full; only adding is stopped by the limit.
    if (value.includes(point)) onChange(value.filter((other) => other !== point));
    else if (!isFull) onChange([...value, point]);
  }

  // Runs on each change of the field and swaps the former entry for the new one. With "Small talk"
  // chosen, typing "Jo" and then "Jok" gives ["Small talk", "Jo"] and then ["Small talk", "Jok"],
  // not three entries.
  function write(text: string) {
    const others = value.filter((point) => point !== written);
    const typed = text.trim().slice(0, WEAK_POINT_MAX_LEN);
    // An empty point means that the field adds nothing for now. With "Small talk" chosen, typing
    // "Small talks" passes through that very text: the entry "Small tal" is taken out at "Small
    // talk", and "Small talks" comes in with the last letter.
    const point = others.includes(typed) || others.length >= WEAK_POINTS_MAX ? "" : typed;
    // A trailing space after "Jokes" is trimmed away and leaves the same point, so the parent is
    // not told of a change.
    if (point === written) return;
    // Has to go along with onChange: by this text the next change finds the entry it replaces.
    setWritten(point);
    onChange(point ? [...others, point] : others);
  }

  // The text is in the value already, so closing the field only lets go of it, and it then shows
  // as a chip. The enter key and the loss of focus may both call this; the second call changes
  // nothing.
  function endWriting() {
    setIsWriting(false);
    setWritten("");
  }

  return (
    <View style={styles.box}>
      <Text weight="semibold">{t(titleKey)}</Text>
      <Text size="xs" color="gray500" lineFactor={1.4}>
        {t(hintKey)}
      </Text>
      <View style={styles.chips}>
        {presets.map((point) => {
          // A chosen chip stays enabled when the list is full, so that there is a way to make
          // room.
          const isChosen = value.includes(point);
          return (
            <ChoiceChip
              key={point}
              many
              label={point}
              isChosen={isChosen}
              disabled={!isChosen && isFull}
              onPress={() => toggle(point)}
            />
          );
        })}
        {[...new Set(own)].map((point) => (
          <ChoiceChip
            key={point}
            many
            isChosen
            label={`${point} ✕`}
            spokenLabel={point}
            onPress={() => toggle(point)}
          />
        ))}
        {isWriting ? (
          <TextInput
            autoFocus
            maxLength={WEAK_POINT_MAX_LEN}
            placeholder={t("guide_weak_custom_placeholder")}
            accessibilityLabel={t("guide_weak_custom_placeholder")}
            returnKeyType="done"
            onChangeText={write}
            onSubmitEditing={endWriting}
            onBlur={endWriting}
            style={[styles.own, styles.field]}
          />
        ) : isFull ? null : (
          <AnalyticsPressable
            accessibilityRole="button"
            hitSlop={4}
            onPress={() => setIsWriting(true)}
            style={dimsWhenPressed([styles.own, styles.write])}
          >
            <ControlText style={styles.writeText}>{t("guide_weak_custom")}</ControlText>
          </AnalyticsPressable>
        )}
      </View>
      {isFull ? (
        <Text size="xs" color="gray500" accessibilityLiveRegion="polite">
          {t("guide_weak_limit")}
        </Text>
      ) : null}
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    box: {
      gap: spacing.xs,
      padding: spacing.md,
      borderWidth: 1,
      borderColor: colors.accentLight,
      borderRadius: radius.lg,
      borderCurve: "continuous",
      backgroundColor: colors.accentFaint,
    },
    chips: { flexDirection: "row", flexWrap: "wrap", gap: spacing.sm, marginVertical: spacing.sm },
    own: {
      minHeight: 38,
      justifyContent: "center",
      paddingHorizontal: 14,
      borderWidth: 1,
      borderRadius: radius.full,
    },
    write: { borderStyle: "dashed", borderColor: colors.gray400 },
    writeText: { fontSize: typography.fontSize.sm, color: colors.gray500 },
    field: {
      minWidth: 200,
      flexGrow: 1,
      borderColor: colors.accent,
      fontSize: typography.fontSize.sm,
      backgroundColor: colors.surface,
    },
  });
