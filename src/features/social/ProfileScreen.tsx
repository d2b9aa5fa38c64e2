import { useNavigation } from "@react-navigation/native";
import AudioLines from "lucide-react-native/icons/audio-lines";
import FlaskConical from "lucide-react-native/icons/flask-conical";
import GraduationCap from "lucide-react-native/icons/graduation-cap";
import Library from "lucide-react-native/icons/library";
import Settings from "lucide-react-native/icons/settings";
import UserPlus from "lucide-react-native/icons/user-plus";
import { useEffect } from "react";
import { StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import Svg, { LinearGradient, Rect, Stop } from "react-native-svg";
import { useAuthStore } from "@/data/authStore";
import { useUserStore } from "@/data/userStore";
import { useUserInfo } from "@/features/progress/queries";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { SHEET_LIP_HEIGHT, SHEET_LIP_RADIUS, spacing, topInsetPadding } from "@/theme/tokens";
import { EmptyState } from "@/ui/EmptyState";
import { IconTouchTarget } from "@/ui/IconTouchTarget";
import { PageContainer } from "@/ui/PageContainer";
import { Screen } from "@/ui/Screen";
import { useRefetchOnFocus } from "@/ui/useRefetchOnFocus";
import { GridTile } from "./GridTile";
import { ProfileCard } from "./ProfileCard";

export function ProfileScreen() {
  const { t } = useMobileCoreI18n();
  const isLoggedIn = useAuthStore((state) => state.isLoggedIn);
  const { data, refetch, isStale } = useUserInfo();
  const info = data?.info;
  useRefetchOnFocus(refetch, true, isStale);
  useEffect(() => {
    if (info) useUserStore.getState().setUserProfile(info);
  }, [info]);

  if (!isLoggedIn) {
    return (
      <Screen bleed={["bottom"]}>
        <EmptyState
          mood="warm"
          title={t("user_profile_title")}
          description={t("user_profile_login_required")}
        />
      </Screen>
    );
  }
  return (
    <Screen scroll bleed={["top", "bottom"]} contentStyle={{ paddingBottom: spacing.lg }}>
      <Hero />
      <PageContainer inset>
        <Shortcuts />
      </PageContainer>
    </Screen>
  );
}

function Hero() {
  const { t } = useMobileCoreI18n();
  const { navigate } = useNavigation();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const insets = useSafeAreaInsets();

  return (
    <View style={[styles.hero, { paddingTop: topInsetPadding(insets.top) }]}>
      <View style={styles.fade}>
        <Svg width="100%" height="100%">
          <LinearGradient id="hero-fade" x1="0" y1="0" x2="0" y2="1">
            <Stop offset="0" stopColor={colors.homeHeroBg} />
            <Stop offset="1" stopColor={colors.homeHeroBgDeep} />
          </LinearGradient>
          <Rect width="100%" height="100%" fill="url(#hero-fade)" />
        </Svg>
      </View>
      <PageContainer inset>
        <View style={styles.bar}>
          <IconTouchTarget
            accessibilityLabel={t("user_tab_settings")}
            onPress={() => navigate("MeSettings")}
            style={styles.round}
          >
            <Settings size={20} color={colors.homeHeroChipText} />
          </IconTouchTarget>
        </View>
        <ProfileCard />
      </PageContainer>
      <View style={styles.lip} />
    </View>
  );
}

function Shortcuts() {
  const { t } = useMobileCoreI18n();
  const { navigate } = useNavigation();
  const { colors } = useTheme();
  const accent = { iconBg: colors.accentSubtle, iconColor: colors.accentDark };
  const tiles = [
    { route: "Wordbook", title: "nav_wordbook", icon: Library, ...accent },
    {
      route: "VoiceHistory",
      title: "me_voice_history",
      icon: AudioLines,
      iconBg: colors.infoSubtle,
      iconColor: colors.info,
    },
    {
      route: "InviteFriends",
      title: "user_tab_invite",
      icon: UserPlus,
      iconBg: colors.warningSubtle,
      iconColor: colors.warning,
    },
    {
      route: "Lab",
      title: "search_lab_title",
      icon: FlaskConical,
      iconBg: colors.successSubtle,
      iconColor: colors.success,
    },
    { route: "AboutMe", title: "settings_about_me", icon: GraduationCap, ...accent },
  ] as const;

  return (
    <View style={gridStyles.grid}>
      {tiles.map(({ route, title, ...look }) => (
        <View key={route} style={gridStyles.cell}>
          <GridTile {...look} title={t(title)} onPress={() => navigate(route)} />
        </View>
      ))}
    </View>
  );
}

const gridStyles = StyleSheet.create({
  grid: { flexDirection: "row", flexWrap: "wrap", margin: -spacing.xs },
  cell: { width: "33.333%", padding: spacing.xs },
});

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    hero: { backgroundColor: colors.homeHeroBg, marginBottom: spacing.sm },
    fade: { position: "absolute", right: 0, bottom: 0, left: 0, height: 56 },
    bar: { flexDirection: "row", justifyContent: "flex-end", marginBottom: spacing.sm },
    round: { backgroundColor: colors.homeHeroRoundBtn },
    lip: {
      height: SHEET_LIP_HEIGHT,
      marginTop: spacing.lg,
      borderTopLeftRadius: SHEET_LIP_RADIUS,
      borderTopRightRadius: SHEET_LIP_RADIUS,
      backgroundColor: colors.background,
    },
  });
