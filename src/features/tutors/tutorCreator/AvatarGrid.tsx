/*
 * Shows the avatar catalogue as a group of radio buttons, four to a row, and reports the key of
 * the face that is pressed. It keeps no choice of its own: the parent passes the chosen key back
 * in, and that alone moves the frame and the check mark. When the choice is fixed, all tiles are
 * disabled and the ones not chosen fade.
 */
import Check from "lucide-react-native/icons/check";
import { StyleSheet, View } from "react-native";
import { AVATAR_CATALOG } from "@/features/tutors/avatars";
import { PersonaAvatarImage } from "@/features/tutors/PersonaAvatarImage";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { LAYOUT_MAX_WIDTHS, useWindowDeviceClass } from "@/theme/deviceClass";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, shadows, spacing } from "@/theme/tokens";
import { PressableScale } from "@/ui/controls/PressableScale";

interface AvatarGridProps {
  /**
   * Key of the chosen face; one that is not in the catalogue leaves every tile unmarked.
   */
  value: string;
  /** The choice was made before and stays. */
  isFixed: boolean;
  /**
   * Also called when the chosen face is pressed again.
   */
  onPick: (key: string) => void;
}

/**
 * Has to agree with the 21% basis in the styles: four tiles take 84% and leave room for the gaps,
 * while a fifth would come to 105% and wraps.
 */
const IN_A_ROW = 4;
/**
 * What a row needs besides its tiles: the page padding on both sides, three gaps between four
 * tiles, and a little slack.
 */
const BESIDE_TILES = 2 * spacing.md + 3 * spacing.sm + spacing.xs;

/** The faces among which learners choose one for their tutor. */
export function AvatarGrid({ value, isFixed, onPick }: AvatarGridProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const { width } = useWindowDeviceClass();
  // The widest a tile may get. Tiles grow to fill their row, so without this limit the faces in a
  // last, shorter row would swell. Rounding down keeps four within the row: 330 left for tiles
  // gives 82 each, 328 together.
  const side = Math.floor((Math.min(width, LAYOUT_MAX_WIDTHS.generic) - BESIDE_TILES) / IN_A_ROW);
  return (
    <View
      accessibilityRole="radiogroup"
      accessibilityLabel={t("core_voice_custom_avatar_label")}
      style={styles.grid}
    >
      {AVATAR_CATALOG.map(({ key, url }) => {
        const isChosen = key === value;
        return (
          <PressableScale
            key={key}
            accessibilityRole="radio"
            accessibilityLabel={key.charAt(0).toUpperCase() + key.slice(1)}
            accessibilityState={{ checked: isChosen, disabled: isFixed }}
            disabled={isFixed}
            scaleTo={0.9}
            onPress={() => onPick(key)}
            style={[styles.place, { maxWidth: side }, isFixed && !isChosen && styles.faint]}
            containerStyle={[styles.tile, isChosen && styles.chosen]}
          >
            <PersonaAvatarImage source={url} style={styles.picture} />
            {isChosen ? (
              <View style={styles.badge}>
                <Check size={12} strokeWidth={3.5} color={colors.onAccent} />
              </View>
            ) : null}
          </PressableScale>
        );
      })}
    </View>
  );
}

/**
 * The border is there on every tile, transparent until chosen, so that choosing a face does not
 * shift or resize the picture.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    grid: { flexDirection: "row", flexWrap: "wrap", gap: spacing.sm },
    // Four of them fill a row, however narrow it is.
    place: { flexBasis: "21%", flexGrow: 1 },
    tile: {
      aspectRatio: 1,
      borderWidth: 2.5,
      borderColor: "transparent",
      borderRadius: radius.lg,
      backgroundColor: colors.surface,
    },
    chosen: { borderColor: colors.accent, ...shadows.md },
    picture: { width: "100%", height: "100%", borderRadius: radius.lg - 3 },
    badge: {
      position: "absolute",
      top: 4,
      right: 4,
      width: 20,
      height: 20,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: 10,
      backgroundColor: colors.accent,
    },
    faint: { opacity: 0.4 },
  });
