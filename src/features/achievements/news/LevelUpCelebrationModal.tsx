/*
 * Shows a dialog about a newly reached level, or nothing while there is no data. The step from the
 * previous level decides the headline, and the new level's own data gives the stars, rank, title
 * and slogan. Slogan, reward and clue appear only when there is something to say. No card clock is
 * provided here, so light and confetti stand still from the start.
 */
import Ticket from "lucide-react-native/icons/ticket";
import { ScrollView, StyleSheet, View } from "react-native";
import { resolveLocalizedText } from "@/features/achievements/badges/catalogue";
import { LevelMedallion } from "@/features/achievements/LevelMedallion";
import { LEVEL_STAR_MAX, levelStarCount, levelTier } from "@/features/achievements/levels";
import type { BadgeLine } from "@/features/progress/badges";
import type { GamificationLevel } from "@/features/progress/profileApi";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { DialogWindow } from "@/ui/sheets/DialogCard";
import { ConfettiStrip } from "./ConfettiStrip";
import { ContinueButton } from "./ContinueButton";
import { createCardStyles, pictureMiddle } from "./cardStyles";
import { LightDisc, LightPlace, LightRays } from "./Light";
import { UnfoldedClue } from "./UnfoldedClue";

export interface LevelUp {
  /** the level that the learner saw last */
  prevLevel: number;
  /**
   * Brings titles, slogan and reward of the level now reached; its number is compared with
   * `prevLevel` for the headline.
   */
  level: GamificationLevel;
}

interface LevelUpCelebrationModalProps {
  /**
   * Null keeps the dialog away. The card is then not mounted, and its state goes with it.
   */
  data: LevelUp | null;
  /** The hidden badge whose clue the chart shows from now on. */
  clueLine: BadgeLine | null;
  /**
   * Called by the button as well as by the window's own ways of closing, so the owner has to clear
   * `data` in response.
   */
  onClose: () => void;
}

/** Tells of a new level. */
export function LevelUpCelebrationModal({ data, ...modal }: LevelUpCelebrationModalProps) {
  return data && <LevelUpCard {...data} {...modal} />;
}

/**
 * Sizes the medallion and also places the middle of the light behind it.
 */
const MEDALLION_SIZE = 104;

/**
 * Chooses the translation key of the headline, which serves as the window's title as well.
 */
function newsOf(prevLevel: number, level: number) {
  // Comes first, because a higher tier outweighs the number of stars: from 2 to 7 is a new rank
  // although level 7 has one star.
  if (levelTier(level) > levelTier(prevLevel)) return "user_levelup_new_rank";
  // Within a tier, 5 to 6 fills the last star and is gold, while 4 to 5 is silver.
  return levelStarCount(level) === LEVEL_STAR_MAX ? "user_levelup_star_gold" : "user_levelup_star_silver";
}

function LevelUpCard({
  prevLevel,
  level,
  clueLine,
  onClose,
}: LevelUp & Omit<LevelUpCelebrationModalProps, "data">) {
  const { t, locale } = useMobileCoreI18n();
  const { colors } = useTheme();
  const cardStyles = useThemedStyles(createCardStyles);
  const styles = useThemedStyles(createStyles);
  const { currentLevel, currentTitleI18n, currentTitleName, breakthroughSloganI18n } = level;
  // Stars and blanks add up to `LEVEL_STAR_MAX`: two of three gives ★★☆. The count must stay
  // within 0 and that maximum, since `repeat` throws on a negative number.
  const stars = levelStarCount(currentLevel);
  const news = t(newsOf(prevLevel, currentLevel));
  // `levelTier` counts from 0 and learners from 1, so level 5 is shown as tier 2.
  const tier = t("user_levelup_tier", { tier: levelTier(currentLevel) + 1 });
  // The English title stands here in every language, while the heading uses the learner's own.
  // Without an English title the filter drops the gap, leaving "Tier 2" with no separator before
  // it.
  const rank = [currentTitleI18n?.en, tier].filter(Boolean).join(" · ");
  const slogan = resolveLocalizedText(breakthroughSloganI18n, locale);
  // Compared with 0 below, not just tested for truth, because a bare 0 would be rendered as text
  // outside a `Text`, which React Native rejects.
  const reward = level.currentLevelRepairCardReward;
  // `clueLine` may be null, so it is checked along with the text before the clue is shown. The key
  // on `UnfoldedClue` is the level, which folds the clue up again when the next level arrives in
  // the same dialog.
  const clue = resolveLocalizedText(clueLine?.clueI18n, locale);

  return (
    <DialogWindow title={news} onClose={onClose} closesOutside edge={spacing.md}>
      <View style={cardStyles.card}>
        <LightPlace middle={pictureMiddle(MEDALLION_SIZE)}>
          <LightDisc kind="level" />
          <LightRays kind="level" />
        </LightPlace>
        <ConfettiStrip />
        <ScrollView
          bounces={false}
          showsVerticalScrollIndicator={false}
          style={cardStyles.scroller}
          contentContainerStyle={cardStyles.content}
        >
          <Text color="warning" style={cardStyles.kicker}>
            {`⚓ ${news}`}
          </Text>
          <View style={cardStyles.picture}>
            <LevelMedallion level={currentLevel} size={MEDALLION_SIZE} />
          </View>
          <Text size="sm" color="textTertiary" style={{ fontVariant: ["tabular-nums"] }}>
            {`Lv.${prevLevel}  →  Lv.${currentLevel}`}
          </Text>
          <Text accessibilityRole="header" numberOfLines={2} style={cardStyles.title}>
            {resolveLocalizedText(currentTitleI18n, locale, currentTitleName)}
          </Text>
          <Text size="xs" color="textTertiary" align="center" style={{ marginTop: 6 }}>
            {`${rank} · `}
            <Text size="xs" color="warning">
              {"★".repeat(stars) + "☆".repeat(LEVEL_STAR_MAX - stars)}
            </Text>
          </Text>
          {slogan !== "" && (
            <Text size="sm" color="textSecondary" align="center" lineFactor={1.5} style={styles.slogan}>
              {slogan}
            </Text>
          )}
          {reward > 0 && (
            <View style={styles.reward}>
              <Ticket size={14} strokeWidth={2.4} color={colors.warningText} />
              <Text size="xs" weight="semibold" color="warningText">
                {t("user_levelup_repair_reward", { count: reward })}
              </Text>
            </View>
          )}
          {clueLine && clue !== "" && <UnfoldedClue key={currentLevel} line={clueLine} clue={clue} />}
        </ScrollView>
        <ContinueButton onPress={onClose} />
      </View>
    </DialogWindow>
  );
}

/**
 * The reward's background depends on the theme, which is why these styles are a function of the
 * colours.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    slogan: { maxWidth: 300, marginTop: 12, fontStyle: "italic" },
    reward: {
      flexDirection: "row",
      alignItems: "center",
      gap: 6,
      marginTop: 14,
      paddingVertical: 6,
      paddingHorizontal: 12,
      borderRadius: radius.full,
      backgroundColor: colors.warningSubtle,
    },
  });
