/*
 * Draws a call card over the app with the caller's picture, a title, a text and two answers, and
 * hands the answer to its owner through callbacks. The owner decides how long it rings: the card
 * is mounted while visible is true, and neither answer hides it from in here. Each mount starts
 * the motion afresh and chooses once where the card is drawn, in a modal if a dialog is open and
 * the platform has no top layer, otherwise in TopLayer.
 */
import Headphones from "lucide-react-native/icons/headphones";
import PhoneOff from "lucide-react-native/icons/phone-off";
import Sparkles from "lucide-react-native/icons/sparkles";
import { useEffect, useState } from "react";
import { Animated, type ImageSourcePropType, StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { AnalyticsModal, isAnalyticsOverlayBlocked } from "@/analytics/AnalyticsModal";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { HAS_TOP_LAYER, TopLayer } from "@/platform/modal/TopLayer";
import type { ThemeColors } from "@/theme/colors";
import { LAYOUT_MAX_WIDTHS } from "@/theme/deviceClass";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { spacing, typography } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { spring, timing, useAnimatedValue } from "@/ui/motion";

/**
 * The least height, not a fixed one. A picture of 56 with 14 above and below makes 84, so a card
 * in one row is stretched to 100; with the buttons below, 56 + 10 + 52 + 28 makes 146 and the card
 * grows.
 */
const CARD_HEIGHT = 100;
/** Beside a caller who has less room than this, the buttons go below. */
const CALLER_WIDTH = 198;

interface Props {
  /**
   * False unmounts the banner, so the next ring begins with fresh state: a picture that failed is
   * tried again.
   */
  visible: boolean;
  /**
   * A missing, empty or blank title gives way to the translated one; the same holds for body.
   */
  title?: string;
  body?: string;
  avatarSource?: ImageSourcePropType;
  onAccept: () => void;
  /**
   * Also called when the system asks the modal to close, as the back button of Android does.
   */
  onDismiss: () => void;
}

/** The tutor rings while the learner is in the app. */
export const IncomingVoiceInviteBanner = (props: Props) => (props.visible ? <Banner {...props} /> : null);

function Banner({ title, body, avatarSource, onAccept, onDismiss }: Props) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  // The layer covers the whole screen, so it has to keep the card clear of the status bar or notch
  // itself.
  const insets = useSafeAreaInsets();
  const { offset, glow } = useBannerMotion();
  // Asked once, when the banner mounts, and kept for the whole ring. Another answer halfway would
  // move the card to a different parent, which mounts it anew and starts the motion over.
  const [isDialogOpen] = useState(() => isAnalyticsOverlayBlocked(null));

  // The same tree serves both hosts. Layer and column are "box-none" and the glow is "none", so of
  // all this only the card takes touches, although the layer fills the screen.
  const banner = (
    <View style={[styles.layer, { paddingTop: insets.top }]} pointerEvents="box-none">
      <View style={styles.column} pointerEvents="box-none">
        <Animated.View
          pointerEvents="none"
          style={[
            styles.glow,
            {
              opacity: glow.interpolate({ inputRange: [0, 1], outputRange: [0.2, 0.5] }),
              transform: [{ scale: glow.interpolate({ inputRange: [0, 1], outputRange: [0.94, 1] }) }],
            },
          ]}
        />
        <Animated.View
          accessibilityRole="alert"
          style={[styles.card, { transform: [{ translateY: offset }] }]}
        >
          <View style={styles.caller}>
            <CallerAvatar source={avatarSource} />
            <View style={styles.texts}>
              <Text numberOfLines={2} style={styles.title}>
                {title?.trim() || t("core_voice_invite_title")}
              </Text>
              <Text numberOfLines={2} style={styles.body}>
                {body?.trim() || t("core_voice_invite_body")}
              </Text>
            </View>
          </View>
          <View style={styles.answers}>
            <CallButton
              color={colors.danger}
              label={t("core_voice_invite_dismiss_label")}
              onPress={onDismiss}
            >
              <PhoneOff size={22} color={colors.textInverse} />
            </CallButton>
            <CallButton color={colors.success} label={t("core_voice_invite_accept_label")} onPress={onAccept}>
              <Headphones size={22} color={colors.textInverse} />
            </CallButton>
          </View>
        </Animated.View>
      </View>
    </View>
  );
  // Dialogs lie above the whole app, and above them only another one, or what lies over everything.
  return isDialogOpen && !HAS_TOP_LAYER ? (
    <AnalyticsModal transparent statusBarTranslucent aria-label={title} onRequestClose={onDismiss}>
      {banner}
    </AnalyticsModal>
  ) : (
    <TopLayer isModal>{banner}</TopLayer>
  );
}

/**
 * Its content is only an icon, so the label is all that a screen reader can say about it.
 */
function CallButton(props: { color: string; label: string; onPress: () => void; children: React.ReactNode }) {
  const styles = useThemedStyles(createStyles);
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityLabel={props.label}
      onPress={props.onPress}
      style={({ pressed }: { pressed: boolean }) => [
        styles.button,
        { backgroundColor: props.color, transform: [{ scale: pressed ? 0.94 : 1 }] },
      ]}
    >
      {props.children}
    </AnalyticsPressable>
  );
}

function CallerAvatar({ source }: { source?: ImageSourcePropType }) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  // A source can be a new object with the same content on each render. As text, two of { uri: "a"
  // } are equal, and a bundled picture, which is a number, works as well.
  const identity = source ? JSON.stringify(source) : "missing";
  // Holds which source failed rather than just that one did: a different source no longer matches
  // and gets its own try.
  const [failed, setFailed] = useState<string | null>(null);
  const opacity = useAnimatedValue(0);

  // This return has to stay below the hooks, which must run in the same order on every render.
  if (!source || failed === identity) {
    return (
      <View style={[styles.avatar, styles.avatarMissing]}>
        <View style={styles.sparkles}>
          <Sparkles size={22} color={colors.warning} />
        </View>
      </View>
    );
  }
  // The key gives each source an image of its own, and onError marks the source it was rendered
  // with. The picture stays transparent until it has loaded, so it fades in within the gold ring.
  return (
    <View style={styles.avatar}>
      <Animated.Image
        key={identity}
        source={source}
        style={[styles.picture, { opacity }]}
        onLoad={() => timing(opacity, { toValue: 1, duration: 200 }).start()}
        onError={() => setFailed(identity)}
      />
    </View>
  );
}

/** The banner drops in while a glow behind it breathes, each breath a little different. */
function useBannerMotion() {
  const offset = useAnimatedValue(-30);
  // One value from 0 to 1 drives both opacity and scale of the glow: at 0.5 they are 0.35 and
  // 0.97.
  const glow = useAnimatedValue(0);
  useEffect(() => {
    let ringing = true;
    spring(offset, { toValue: 0, friction: 10, tension: 70 }).start();
    const breathe = () => {
      // Drawn once for each breath and used for both halves. A random 0.5 gives 1500 ms up and
      // 1500 ms down; a whole breath lasts from 2 to just under 4 seconds.
      const duration = 1000 + Math.random() * 1000;
      const to = (toValue: number) => timing(glow, { toValue, duration });
      // Each breath starts the next from its end callback, so that a new duration can be drawn. A
      // stopped animation reports finished as false, which ends the chain.
      Animated.sequence([to(1), to(0)]).start(({ finished }) => finished && ringing && breathe());
    };
    breathe();
    return () => {
      // Cleared before the animations are stopped, because stopping can run the end callback, and
      // that must not start another breath.
      ringing = false;
      glow.stopAnimation();
      offset.stopAnimation();
    };
  }, [offset, glow]);
  return { offset, glow };
}

/**
 * The caller asks for 198, the gap takes 10, the buttons 52 + 8 + 52 and the padding 28: a card
 * narrower than 348 and its hairlines wraps the buttons below, where the auto margin keeps them to
 * the right. At 198 the texts have 132 beside the picture.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    layer: { position: "absolute", inset: 0, zIndex: 999, elevation: 999, alignItems: "center" },
    column: { width: "100%", maxWidth: LAYOUT_MAX_WIDTHS.sheetPopup, padding: spacing.md },
    glow: {
      position: "absolute",
      // As large as the card, so that only its light shows.
      inset: spacing.md,
      borderRadius: 28,
      backgroundColor: colors.gold,
      boxShadow: `0 0 20px 4px ${colors.gold}`,
    },
    card: {
      flexDirection: "row",
      flexWrap: "wrap",
      alignItems: "center",
      alignContent: "center",
      gap: 10,
      minHeight: CARD_HEIGHT,
      padding: 14,
      borderRadius: 24,
      borderWidth: StyleSheet.hairlineWidth,
      borderColor: colors.border,
      backgroundColor: colors.surface,
      shadowColor: "#000000",
      shadowOffset: { width: 0, height: 8 },
      shadowOpacity: 0.14,
      shadowRadius: 20,
      elevation: 8,
    },
    caller: { flexGrow: 1, flexBasis: CALLER_WIDTH, flexDirection: "row", alignItems: "center", gap: 10 },
    answers: { flexDirection: "row", gap: 8, marginLeft: "auto" },
    texts: { flex: 1, gap: 2 },
    title: {
      fontSize: typography.fontSize.md,
      fontWeight: typography.fontWeight.bold,
      color: colors.textPrimary,
    },
    body: { fontSize: typography.fontSize.sm, color: colors.textSecondary },
    avatar: {
      width: 56,
      height: 56,
      borderRadius: 28,
      borderWidth: 2,
      borderColor: colors.gold,
      overflow: "hidden",
    },
    avatarMissing: { alignItems: "center", justifyContent: "center", backgroundColor: colors.warningSubtle },
    sparkles: {
      width: 40,
      height: 40,
      borderRadius: 20,
      alignItems: "center",
      justifyContent: "center",
      backgroundColor: colors.surface,
    },
    picture: { width: "100%", height: "100%" },
    button: {
      width: 52,
      height: 52,
      borderRadius: 16,
      alignItems: "center",
      justifyContent: "center",
      shadowColor: "#000000",
      shadowOffset: { width: 0, height: 2 },
      shadowOpacity: 0.12,
      shadowRadius: 4,
      elevation: 2,
    },
  });
