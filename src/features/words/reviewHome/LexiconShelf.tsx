import Plus from "lucide-react-native/icons/plus";
import { ScrollView, StyleSheet, View } from "react-native";
import Svg, { LinearGradient, Rect, Stop } from "react-native-svg";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { MY_WORDBOOK_CODE } from "@/features/words/lexiconKind";
import type { ThemeColors } from "@/theme/colors";
import { useSideMargin } from "@/theme/deviceClass";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { coverLines, MY_COVER_BG, markFontSize, markLineHeight, type ShelfLexicon } from "./coverMark";

interface LexiconShelfProps {
  lexicons: ShelfLexicon[];
  selectedId: number | null;
  onSelect: (lexicon: ShelfLexicon) => void;
  onAdd: () => void;
  myWordbookCode?: string;
  addLabel: string;
}

/** The learner's wordbooks as a row of covers, and a place for one more. */
export function LexiconShelf({
  lexicons,
  selectedId,
  onSelect,
  onAdd,
  myWordbookCode = MY_WORDBOOK_CODE,
  addLabel,
}: LexiconShelfProps) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const sideMargin = useSideMargin();
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      contentContainerStyle={[styles.row, { paddingHorizontal: sideMargin }]}
    >
      {lexicons.map((lexicon) => {
        const isSelected = Number(lexicon.lexiconId) === selectedId;
        const color = lexicon.code === myWordbookCode ? MY_COVER_BG : lexicon.color;
        return (
          <AnalyticsPressable
            key={lexicon.lexiconId}
            accessibilityRole="button"
            accessibilityLabel={lexicon.name}
            accessibilityState={{ selected: isSelected }}
            onPress={() => onSelect(lexicon)}
            style={dimsWhenPressed([styles.cover, isSelected && styles.selected], 0.88)}
          >
            <View style={[styles.art, { backgroundColor: color }]}>
              <CoverGradient name={`cover-${lexicon.lexiconId}`} />
              <CoverMark lines={coverLines(lexicon, myWordbookCode)} />
              <BandChip band={lexicon.cefrBand} />
            </View>
          </AnalyticsPressable>
        );
      })}
      <AnalyticsPressable
        accessibilityRole="button"
        accessibilityLabel={addLabel}
        onPress={onAdd}
        style={dimsWhenPressed([styles.cover, styles.add], 0.88)}
      >
        <View style={styles.plus}>
          <Plus size={18} color={colors.accent} />
        </View>
        <ControlText numberOfLines={2} adjustsFontSizeToFit minimumFontScale={0.8} style={styles.addLabel}>
          {addLabel}
        </ControlText>
      </AnalyticsPressable>
    </ScrollView>
  );
}

/** Light falls on the cover from above. Each on a page has its own name. */
export const CoverGradient = ({ name }: { name: string }) => (
  <View style={{ ...StyleSheet.absoluteFill, pointerEvents: "none" }}>
    <Svg width="100%" height="100%">
      <LinearGradient id={name} x1="0" y1="0" x2="1" y2="1">
        <Stop offset="0" stopColor="#FFFFFF" stopOpacity={0.26} />
        <Stop offset="1" stopColor="#000000" stopOpacity={0.16} />
      </LinearGradient>
      <Rect width="100%" height="100%" fill={`url(#${name})`} />
    </Svg>
  </View>
);

function CoverMark({ lines }: { lines: string[] }) {
  const styles = useThemedStyles(createStyles);
  const fontSize = markFontSize(lines);
  return (
    <View style={styles.mark}>
      {lines.map((line, place) => (
        <ControlText
          // biome-ignore lint/suspicious/noArrayIndexKey: the same word may stand in both lines
          key={place}
          numberOfLines={1}
          style={[styles.markText, { fontSize, lineHeight: markLineHeight(fontSize) }]}
        >
          {line}
        </ControlText>
      ))}
    </View>
  );
}

function BandChip({ band = "" }: { band?: string }) {
  const styles = useThemedStyles(createStyles);
  const label = band.trim().toUpperCase();
  return label ? (
    <View style={styles.band}>
      <ControlText style={styles.bandText}>{label}</ControlText>
    </View>
  ) : null;
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    row: { gap: 10, paddingVertical: 2 },
    cover: {
      width: 88,
      height: 70,
      padding: 2,
      borderWidth: 2,
      borderColor: "transparent",
      borderRadius: radius.lg,
    },
    selected: { borderColor: colors.accent },
    art: { height: 62, borderRadius: radius.md, overflow: "hidden" },
    mark: { position: "absolute", top: 6, left: 7, right: 7 },
    markText: { fontWeight: typography.fontWeight.bold, letterSpacing: -0.3, color: "#FFFFFF" },
    band: {
      position: "absolute",
      left: 6,
      bottom: 4,
      paddingHorizontal: 5,
      paddingVertical: 1,
      borderRadius: 5,
      backgroundColor: "rgba(0,0,0,0.24)",
    },
    bandText: {
      fontSize: 8.5,
      lineHeight: 11,
      fontWeight: typography.fontWeight.bold,
      letterSpacing: 0.3,
      color: "#FFFFFF",
    },
    add: {
      alignItems: "center",
      justifyContent: "center",
      gap: 2,
      borderWidth: 1.5,
      borderStyle: "dashed",
      borderColor: colors.border,
      backgroundColor: colors.surface,
    },
    plus: {
      width: 30,
      height: 30,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: 15,
      backgroundColor: colors.gray100,
    },
    addLabel: {
      fontSize: typography.fontSize.xs,
      fontWeight: typography.fontWeight.semibold,
      color: colors.textSecondary,
      textAlign: "center",
    },
  });
