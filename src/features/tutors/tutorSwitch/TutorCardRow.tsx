/*
 * Draws one tutor as a card with portrait, name, tags and a mark for the choice. The card keeps
 * nothing itself: a press on the header or on the menu button goes to the owner, who hands back
 * the new choice as a prop. The chosen card and the learner's present tutor are two separate
 * things, shown by the mark and border on one side and by a tag on the other.
 */
import Check from "lucide-react-native/icons/check";
import Ellipsis from "lucide-react-native/icons/ellipsis";
import { type LayoutChangeEvent, StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { PersonaAvatarImage } from "@/features/tutors/PersonaAvatarImage";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import type { TutorCard } from "./tutorCards";

interface TutorCardRowProps {
  card: TutorCard;
  /**
   * The card picked in the list, which need not be the tutor in use.
   */
  isChosen: boolean;
  /** the learner's tutor */
  isCurrent: boolean;
  /**
   * Two cards share a row.
   */
  isHalfWide: boolean;
  onSelect: () => void;
  /**
   * Can only be called from a card that is both chosen and custom, as no other shows the button.
   */
  onMore: () => void;
  /**
   * Comes from the outermost view, so it gives the place and size of the whole card within its
   * parent.
   */
  onLayout: (event: LayoutChangeEvent) => void;
}

export function TutorCardRow({
  card,
  isChosen,
  isCurrent,
  isHalfWide,
  onSelect,
  onMore,
  onLayout,
}: TutorCardRowProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  // The tags call the same style factory, so card and tags follow the theme together.
  const styles = useThemedStyles(createStyles);
  // The menu button lies beside the header and not inside it, so pressing it does not select the
  // card as well. For a screen reader the header's own label stands in for the texts within, which
  // is why the present tutor has to be named there a second time.
  return (
    <View onLayout={onLayout} style={[styles.card, isHalfWide && styles.half, isChosen && styles.chosen]}>
      <AnalyticsPressable
        accessibilityRole="button"
        accessibilityLabel={isCurrent ? `${card.name}，${t("voice_coach_current")}` : card.name}
        accessibilityState={{ expanded: isChosen, selected: isChosen }}
        onPress={onSelect}
        style={styles.header}
      >
        <PersonaAvatarImage source={card.source} transition={200} showLoading style={styles.portrait} />
        <View style={styles.texts}>
          <View style={styles.line}>
            <ControlText numberOfLines={1} style={styles.name}>
              {card.name}
            </ControlText>
            {card.accent ? <Tag text={card.accent} /> : null}
            {card.custom ? <Tag text={t("core_voice_custom_badge")} /> : null}
            {isCurrent ? <Tag current text={t("voice_coach_current")} /> : null}
            {card.soon ? <Tag text={t("landing_tutor_demo_soon")} /> : null}
          </View>
          {card.tagline ? <ControlText style={styles.tagline}>{card.tagline}</ControlText> : null}
        </View>
      </AnalyticsPressable>
      {isChosen && card.custom ? (
        <AnalyticsPressable
          accessibilityRole="button"
          accessibilityLabel={t("core_more_actions")}
          hitSlop={8}
          onPress={onMore}
          style={dimsWhenPressed(styles.more)}
        >
          <Ellipsis size={18} color={colors.textPrimary} />
        </AnalyticsPressable>
      ) : null}
      <View style={[styles.mark, isChosen && styles.markOn]}>
        {isChosen ? <Check size={14} strokeWidth={3} color={colors.onAccent} /> : null}
      </View>
    </View>
  );
}

/**
 * A small rounded label. `current` only changes the colours and weight, so the tag for the present
 * tutor stands out among the others.
 */
function Tag({ text, current = false }: { text: string; current?: boolean }) {
  const styles = useThemedStyles(createStyles);
  return (
    <View style={[styles.tag, current && styles.tagCurrent]}>
      <ControlText numberOfLines={1} style={[styles.tagText, current && styles.tagTextCurrent]}>
        {text}
      </ControlText>
    </View>
  );
}

/**
 * The border is 1 wide whether or not the card is chosen, so choosing changes colours and moves
 * nothing. Two halves of 49.3 % leave 1.4 % of the row for the gap between them. The portrait with
 * its padding and the borders comes to 48 + 20 + 2 = 70, so with short texts the minimum of 72
 * sets the height; tags that wrap onto a new line can make the card taller. The mark keeps its 24
 * when its border goes, as its size is fixed.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: {
      flexDirection: "row",
      alignItems: "center",
      gap: 10,
      width: "100%",
      minHeight: 72,
      paddingRight: 12,
      borderWidth: 1,
      borderRadius: radius.lg,
      borderColor: colors.border,
      backgroundColor: colors.surface,
    },
    half: { width: "49.3%" },
    chosen: { borderColor: colors.accent, backgroundColor: colors.accentFaint },
    header: { flex: 1, flexDirection: "row", alignItems: "center", gap: 10, padding: 10, paddingRight: 0 },
    portrait: { width: 48, height: 48, borderRadius: 24 },
    texts: { flex: 1, gap: 2 },
    line: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", columnGap: 5, rowGap: 3 },
    name: { fontSize: 16, lineHeight: 21, fontWeight: "600", color: colors.textPrimary },
    tagline: { fontSize: 13, lineHeight: 18, color: colors.gray500 },
    tag: {
      paddingHorizontal: 5.5,
      paddingVertical: 2,
      borderRadius: radius.full,
      backgroundColor: colors.gray100,
    },
    tagCurrent: { backgroundColor: colors.accentSubtle },
    tagText: { fontSize: 10.5, lineHeight: 14, color: colors.gray500 },
    tagTextCurrent: { fontWeight: "700", color: colors.accentDark },
    more: {
      width: 32,
      height: 32,
      borderRadius: 16,
      alignItems: "center",
      justifyContent: "center",
      backgroundColor: colors.surface,
    },
    mark: {
      width: 24,
      height: 24,
      borderRadius: 12,
      borderWidth: 1.5,
      borderColor: colors.border,
      alignItems: "center",
      justifyContent: "center",
    },
    markOn: { borderWidth: 0, backgroundColor: colors.accent },
  });
