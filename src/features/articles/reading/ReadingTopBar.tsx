/*
 * Draws the bar over the text: back on the left, then a stretching gap, then the actions. An
 * action appears when its prop is given; while the article loads, empty places stand in for the
 * missing ones on the right. BarButton gives them all the same colours, busy state and
 * accessibility.
 */
import type { LucideIcon } from "lucide-react-native";
import ChevronLeft from "lucide-react-native/icons/chevron-left";
import Ellipsis from "lucide-react-native/icons/ellipsis";
import Headphones from "lucide-react-native/icons/headphones";
import Languages from "lucide-react-native/icons/languages";
import Star from "lucide-react-native/icons/star";
import type { ComponentProps } from "react";
import { StyleSheet, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { ICON_BUTTON_SIZE } from "@/theme/touch";
import { IconTouchTarget } from "@/ui/controls/IconTouchTarget";
import { Spinner } from "@/ui/controls/Spinner";

interface ReadingTopBarProps {
  onBack: () => void;
  /** Absent where there is nothing to do it with, as are the others. */
  favorite?: { isCollected: boolean; toggle: () => void };
  /**
   * The button only calls toggle; whether listening is on comes back through listenMode.
   */
  listening?: { listenMode: boolean; isPreparing: boolean; toggle: () => void };
  /**
   * The label comes from outside because it also serves as the spoken name of the button.
   */
  translation?: { label: string; isShown: boolean; isBusy: boolean; handleArticleTranslation: () => void };
  onMore?: () => void;
  /** More buttons may come: their places are kept, so that none moves away under a finger. */
  isLoading: boolean;
}

export function ReadingTopBar(props: ReadingTopBarProps) {
  const { onBack, favorite, listening, translation, onMore, isLoading } = props;
  const { t } = useMobileCoreI18n();
  // One element for up to three slots, null once loading is over, when the missing buttons give up
  // their room. The star needs no place: it stands left of the others, next to the gap, so its
  // coming takes room from the gap and moves none of them.
  const place = isLoading ? <View style={styles.place} /> : null;
  return (
    <View style={styles.bar}>
      <BarButton
        label={t("core_voice_back_label")}
        icon={ChevronLeft}
        size={26}
        color="textPrimary"
        onPress={onBack}
      />
      <View style={styles.gap} />
      {favorite ? (
        <BarButton
          label={t("core_favorites")}
          icon={Star}
          color={favorite.isCollected ? "warning" : "textSecondary"}
          isFilled={favorite.isCollected}
          accessibilityState={{ selected: favorite.isCollected }}
          onPress={favorite.toggle}
        />
      ) : null}
      {listening ? (
        <BarButton
          label={t("reading_enter_listen")}
          icon={Headphones}
          color={listening.listenMode ? "accent" : "textSecondary"}
          isBusy={listening.isPreparing}
          accessibilityState={{ selected: listening.listenMode }}
          onPress={listening.toggle}
        />
      ) : (
        place
      )}
      {translation ? (
        <BarButton
          label={translation.label}
          icon={Languages}
          color={translation.isShown ? "accent" : "textSecondary"}
          isBusy={translation.isBusy}
          onPress={translation.handleArticleTranslation}
        />
      ) : (
        place
      )}
      {onMore ? (
        <BarButton label={t("core_more_actions")} icon={Ellipsis} color="textSecondary" onPress={onMore} />
      ) : (
        place
      )}
    </View>
  );
}

/**
 * Takes the props of the touch target too, so that onPress and accessibilityState can be given
 * directly.
 */
interface BarButtonProps extends ComponentProps<typeof IconTouchTarget> {
  label: string;
  icon: LucideIcon;
  /**
   * A key of the theme and not a colour value; it is looked up at each render and follows a change
   * of theme.
   */
  color: keyof ThemeColors;
  isFilled?: boolean;
  /** Shows a spinner and takes no presses. */
  isBusy?: boolean;
}

/**
 * The state given by the caller is spread first, so busy and disabled from here win over it, while
 * selected is kept. The remaining props come after disabled, which means that a disabled passed in
 * would replace the one from isBusy. Filled icons use one colour for line and inside, the others
 * have no fill.
 */
function BarButton({
  label,
  icon: Icon,
  size = 22,
  color,
  isFilled = false,
  isBusy = false,
  accessibilityState,
  ...pressable
}: BarButtonProps) {
  const { colors } = useTheme();
  return (
    <IconTouchTarget
      accessibilityLabel={label}
      accessibilityState={{ ...accessibilityState, disabled: isBusy, busy: isBusy }}
      disabled={isBusy}
      {...pressable}
    >
      {isBusy ? (
        <Spinner size="small" color="textSecondary" />
      ) : (
        <Icon size={size} color={colors[color]} fill={isFilled ? colors[color] : "none"} />
      )}
    </IconTouchTarget>
  );
}

/**
 * An empty place is as wide as a button, so a button that replaces it shifts nothing. The gap
 * takes all free width and pushes the actions to the right edge.
 */
const styles = StyleSheet.create({
  bar: { flexDirection: "row", alignItems: "center", paddingHorizontal: spacing.sm, paddingVertical: 2 },
  gap: { flex: 1 },
  place: { width: ICON_BUTTON_SIZE },
});
