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
import { useAuthStore } from "@/data/authStore";
import { useUserStore } from "@/data/userStore";
import { useUserInfo } from "@/features/progress/queries";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { SHEET_LIP_HEIGHT, spacing, topInsetPadding } from "@/theme/tokens";
import { IconTouchTarget } from "@/ui/controls/IconTouchTarget";
import { EmptyState } from "@/ui/EmptyState";
import { HeroFade } from "@/ui/HeroFade";
import { PageContainer } from "@/ui/PageContainer";
import { Screen } from "@/ui/Screen";
import { SheetLip } from "@/ui/sheets/SheetLip";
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
      <HeroFade name="profile-hero" from={colors.homeHeroBg} to={colors.homeHeroBgDeep} />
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
      <SheetLip />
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
    hero: {
      marginBottom: spacing.sm,
      paddingBottom: spacing.lg + SHEET_LIP_HEIGHT,
      backgroundColor: colors.homeHeroBg,
    },
    bar: { flexDirection: "row", justifyContent: "flex-end", marginBottom: spacing.sm },
    round: { backgroundColor: colors.homeHeroRoundBtn },
  });
