/*
 * Lays out a line of an episode with its translation, either as a line of a script or as a
 * paragraph. The parts are stacked on phones and become columns on tablets. Both rows use up
 * `line` and `showsTranslation` themselves and pass the remaining props on to `TokenizedText`,
 * which gets the text from the line.
 */
import { StyleSheet, View } from "react-native";
import type { ThemeColors } from "@/theme/colors";
import { useDeviceClass } from "@/theme/deviceClass";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import type { EpisodeLine } from "./lines";
import { speakerTint } from "./speakerTint";
import { TokenizedText } from "./TokenizedText";

/**
 * Derived from the parameters of `TokenizedText`, so a prop required there is required here too.
 * `text` is left out because the rows fill it in.
 */
interface LineRowProps extends Omit<Parameters<typeof TokenizedText>[0], "text"> {
  line: EpisodeLine;
  showsTranslation: boolean;
}

/** A line of a script. On tablets speaker, line and translation stand side by side. */
export function DialogueLineRow({ line, showsTranslation, ...text }: LineRowProps) {
  const styles = useThemedStyles(createStyles);
  const { isTabletUp } = useDeviceClass();
  const { speaker } = line;
  // On tablets the column of 112 is drawn even when nobody speaks, so that the texts of all rows
  // start at the same edge. On phones an empty one would only add the card's gap of 4, so it is
  // left out.
  return (
    <View style={[styles.card, !speaker && styles.direction, isTabletUp && styles.columns]}>
      {speaker || isTabletUp ? (
        <View style={isTabletUp && styles.speaker}>{speaker ? <Speaker name={speaker} /> : null}</View>
      ) : null}
      <View style={isTabletUp && styles.text}>
        <TokenizedText text={line.text} {...text} />
      </View>
      {showsTranslation ? <Translation text={line.translation} style={isTabletUp && styles.beside} /> : null}
    </View>
  );
}

/** A paragraph of a book. */
export function ProseParaRow({ line, showsTranslation, ...text }: LineRowProps) {
  const styles = useThemedStyles(createStyles);
  const { isTabletUp } = useDeviceClass();
  // `page` comes after `columns`, so its gap of 32 wins over 20, while the side padding of 18
  // stays.
  return (
    <View style={[styles.card, isTabletUp && [styles.columns, styles.page]]}>
      <View style={isTabletUp && styles.text}>
        <TokenizedText text={line.text} {...text} />
      </View>
      {showsTranslation ? (
        <Translation text={line.translation} style={isTabletUp && styles.besideParagraph} />
      ) : null}
    </View>
  );
}

function Speaker({ name }: { name: string }) {
  const styles = useThemedStyles(createStyles);
  const tint = speakerTint(name);
  // Destructuring takes a whole code point, where `name[0]` could cut a surrogate pair in two.
  const [initial = ""] = name;
  return (
    <View style={styles.head}>
      <View style={[styles.avatar, { backgroundColor: tint.background }]}>
        <Text size="xs" weight="bold" style={{ color: tint.text }}>
          {initial.toUpperCase()}
        </Text>
      </View>
      <Text size="sm" weight="semibold" color="textSecondary" numberOfLines={1} style={styles.name}>
        {name}
      </Text>
    </View>
  );
}

function Translation({ text, style }: { text: string | undefined; style: object | false }) {
  const { colors } = useTheme();
  // `style` also tells whether there is a column. Without one, a missing translation draws
  // nothing; with one, the empty column stays and keeps the text as wide as in its neighbours.
  if (!text && !style) return null;
  return (
    <View style={style}>
      <Text style={{ fontSize: 14, lineHeight: 22, color: colors.textSecondary }}>{text}</Text>
    </View>
  );
}

/**
 * `direction` changes colours and keeps the border's width, so both kinds of card have the same
 * measures.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: {
      gap: 4,
      paddingVertical: 12,
      paddingHorizontal: 14,
      borderWidth: 1,
      borderColor: colors.surface,
      borderRadius: radius.lg,
      borderCurve: "continuous",
      backgroundColor: colors.surface,
    },
    /** Nobody speaks: the line tells what happens. */
    direction: { borderColor: colors.border, backgroundColor: "transparent" },
    columns: { flexDirection: "row", gap: 20, paddingHorizontal: 18 },
    page: { gap: 32, paddingVertical: 16 },
    speaker: { width: 112 },
    text: { flex: 1 },
    beside: { width: 300, paddingTop: 2 },
    besideParagraph: { width: 340, paddingTop: 2 },
    head: { minHeight: 26, flexDirection: "row", alignItems: "center", gap: 8 },
    avatar: { width: 24, height: 24, alignItems: "center", justifyContent: "center", borderRadius: 7 },
    name: { flexShrink: 1 },
  });
