import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { BadgeLine } from "@/features/progress/badges";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { spacing, typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { BadgeImage } from "./BadgeImage";
import { badgeImageSource, badgeName, clampPercent, hasBegun, resolveLocalizedText } from "./catalogue";
import { HiddenBadgeBubble } from "./HiddenBadgeBubble";
import { RevealedBadge } from "./RevealedBadge";

/** Of what is still to be won. */
const UNWON_OPACITY = 0.4;

interface BadgeTileProps {
  line: BadgeLine;
  /** Its picture could not be loaded. */
  hasFailed: boolean;
  onFail: () => void;
  onOpen: () => void;
}

interface GrowthTileProps extends BadgeTileProps {
  /** Among the first three, while the wall is folded. */
  isPreview: boolean;
}

export function GrowthTile({ line, hasFailed, onFail, isPreview, onOpen }: GrowthTileProps) {
  const { locale } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const progress = `${line.currentValue.toLocaleString()}/${line.currentTarget.toLocaleString()}`;
  return (
    <Tile
      name={badgeName(line, locale)}
      isWon={hasBegun(line)}
      onPress={line.maxTier > 1 ? onOpen : undefined}
      picture={
        <RevealedBadge
          source={badgeImageSource(line.imageUrl, hasFailed)}
          badgeKey={isPreview ? `${line.badgeCode}-preview` : line.badgeCode}
          percent={clampPercent(line.progressPercent)}
          opacity={UNWON_OPACITY}
          onError={onFail}
          style={styles.revealed}
        />
      }
    >
      <ControlText numberOfLines={isPreview ? 1 : undefined} style={styles.value}>
        {progress}
      </ControlText>
    </Tile>
  );
}

interface HiddenTileProps extends BadgeTileProps {
  place: number;
}

export function HiddenTile({ line, hasFailed, onFail, place, onOpen }: HiddenTileProps) {
  const styles = useThemedStyles(createStyles);
  const unlockedName = useUnlockedName(line);
  if (line.currentTier <= 0) {
    return (
      <Tile
        name="???"
        isWon={false}
        picture={
          <View style={styles.hidden}>
            <HiddenBadgeBubble progress={line.progressPercent} delayIndex={place} uid={line.badgeCode} />
          </View>
        }
      />
    );
  }
  return (
    <Tile
      name={unlockedName}
      isWon
      onPress={onOpen}
      picture={
        <View style={styles.hidden}>
          <BadgeImage
            source={badgeImageSource(line.imageUrl, hasFailed)}
            badgeKey={`${line.badgeCode}-hidden`}
            contentFit="contain"
            onError={onFail}
            style={styles.bleeding}
          />
        </View>
      }
    />
  );
}

/** Of an event or a season. */
export function EventTile({ line, hasFailed, onFail }: Omit<BadgeTileProps, "onOpen">) {
  const { locale } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const unlockedName = useUnlockedName(line);
  const isWon = line.currentTier > 0 || line.progressPercent >= 100;
  return (
    <Tile
      name={isWon ? unlockedName : badgeName(line, locale)}
      isWon={isWon}
      picture={
        <RevealedBadge
          source={badgeImageSource(line.imageUrl, hasFailed)}
          badgeKey={line.badgeCode}
          percent={isWon ? 100 : clampPercent(line.progressPercent)}
          opacity={UNWON_OPACITY}
          onError={onFail}
          style={styles.revealed}
        />
      }
    />
  );
}

function useUnlockedName(line: BadgeLine): string {
  const { locale } = useMobileCoreI18n();
  return (
    resolveLocalizedText(line.unlockedBadgeNameI18n, locale, line.unlockedBadgeName) ||
    badgeName(line, locale)
  );
}

interface TileProps {
  name: string;
  isWon: boolean;
  picture: ReactNode;
  /** under the name */
  children?: ReactNode;
  onPress?: () => void;
}

function Tile({ name, isWon, picture, children, onPress }: TileProps) {
  const styles = useThemedStyles(createStyles);
  const content = (
    <>
      {picture}
      <ControlText numberOfLines={2} style={[styles.name, !isWon && styles.unwonName]}>
        {name}
      </ControlText>
      {children}
    </>
  );
  return onPress ? (
    <AnalyticsPressable accessibilityRole="button" onPress={onPress} style={dimsWhenPressed(styles.card)}>
      {content}
    </AnalyticsPressable>
  ) : (
    <View style={styles.card}>{content}</View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: {
      flexGrow: 1,
      alignItems: "center",
      gap: 4,
      paddingHorizontal: spacing.sm,
      paddingVertical: spacing.md,
      borderWidth: StyleSheet.hairlineWidth,
      borderRadius: 18,
      borderColor: colors.border,
      backgroundColor: colors.surface,
    },
    // Of the card's whole width, of which its padding takes 16.
    revealed: { width: "86%" },
    hidden: { width: "100%", aspectRatio: 1 },
    bleeding: { position: "absolute", top: "-9%", left: "-9%", width: "118%", height: "118%" },
    name: {
      // A shield's tip reaches down to it.
      zIndex: 1,
      fontSize: typography.fontSize.sm,
      fontWeight: typography.fontWeight.semibold,
      textAlign: "center",
      color: colors.textPrimary,
    },
    unwonName: { color: colors.textSecondary },
    value: { marginTop: "auto", fontSize: 11, color: colors.textTertiary },
  });
