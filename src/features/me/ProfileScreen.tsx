/*
 * Shows the user's own page: a coloured head with the inbox and settings buttons and the profile
 * card, then a guide strip for those invited, and the shortcuts. Without a login there is only a
 * notice. The user info that the query brings is copied into the user store, which is where the
 * profile card reads from. The screen owns the open state of the inbox and the unread count; the
 * head gets a flag and a callback, and the inbox reports new counts back.
 */
import { useNavigation } from "@react-navigation/native";
import Mail from "lucide-react-native/icons/mail";
import Settings from "lucide-react-native/icons/settings";
import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { useAuthStore } from "@/data/authStore";
import { useUserStore } from "@/data/userStore";
import { InboxModal } from "@/features/me/inbox/InboxModal";
import { useUnreadCount } from "@/features/me/inbox/useUnreadCount";
import { useUserInfo } from "@/features/progress/queries";
import { GuideEntryStrip } from "@/features/today/GuideEntryStrip";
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
import { ProfileCard } from "./ProfileCard";
import { Shortcuts } from "./Shortcuts";
import { useGuideInvitation } from "./useGuideInvitation";

export function ProfileScreen() {
  const { t } = useMobileCoreI18n();
  const { navigate } = useNavigation();
  const isLoggedIn = useAuthStore((state) => state.isLoggedIn);
  const { data, refetch, isStale } = useUserInfo();
  // The setter goes to the inbox as onUnreadCountChange, so the dot in the head follows what
  // happens there through this one count.
  const [unreadCount, setUnreadCount] = useUnreadCount(isLoggedIn);
  const [isInboxOpen, setIsInboxOpen] = useState(false);
  const isInvitedToGuide = useGuideInvitation(isLoggedIn);
  const info = data?.info;
  useRefetchOnFocus(refetch, true, isStale);
  // Runs again when the query gives another info object. Until there is one nothing is written,
  // and the store keeps what it held. Going through getState() writes to the store without making
  // this screen listen to it.
  useEffect(() => {
    if (info) useUserStore.getState().setUserProfile(info);
  }, [info]);

  // Stands after the hooks on purpose: React needs the same hooks in the same order on each
  // render, and a return above them would break that when the login changes while the screen is
  // mounted.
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
  // The top is in the bleed here, unlike in the notice above, because Hero pads itself by the top
  // inset. The inbox is a sibling of the scrolling screen and stays mounted; only `visible` opens
  // and closes it.
  return (
    <>
      <Screen scroll bleed={["top", "bottom"]} contentStyle={{ paddingBottom: spacing.lg }}>
        <Hero hasMessages={unreadCount > 0} onOpenInbox={() => setIsInboxOpen(true)} />
        <PageContainer inset style={{ gap: spacing.md }}>
          {isInvitedToGuide ? (
            <GuideEntryStrip
              form="taskCard"
              variant="meet"
              flush
              onOpen={() => navigate("Guide")}
              onSkip={() => {}}
            />
          ) : null}
          <Shortcuts />
        </PageContainer>
      </Screen>
      <InboxModal
        visible={isInboxOpen}
        onClose={() => setIsInboxOpen(false)}
        onUnreadCountChange={setUnreadCount}
      />
    </>
  );
}

/**
 * The head learns whether there are messages, not how many: 1 and 40 unread both arrive as true
 * and show the same dot.
 */
interface HeroProps {
  hasMessages: boolean;
  onOpenInbox: () => void;
}

function Hero({ hasMessages, onOpenInbox }: HeroProps) {
  const { t } = useMobileCoreI18n();
  const { navigate } = useNavigation();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const insets = useSafeAreaInsets();

  // The top padding depends on the insets of the device, so it is added here and not in the style
  // sheet. HeroFade comes first among the children so that the buttons and the card are painted
  // over it.
  return (
    <View style={[styles.hero, { paddingTop: topInsetPadding(insets.top) }]}>
      <HeroFade from={colors.homeHeroBg} to={colors.homeHeroBgDeep} />
      <PageContainer inset>
        <View style={styles.bar}>
          <IconTouchTarget
            accessibilityLabel={t("inbox_bell_tooltip")}
            onPress={onOpenInbox}
            style={styles.round}
          >
            <Mail size={20} color={colors.homeHeroChipText} />
            {hasMessages ? <View style={styles.unread} /> : null}
          </IconTouchTarget>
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

/**
 * The bottom padding of the hero counts the height of the sheet lip on top of the usual gap. The
 * unread dot is placed absolutely, so its coming and going does not move the icon.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    hero: {
      marginBottom: spacing.sm,
      paddingBottom: spacing.lg + SHEET_LIP_HEIGHT,
      backgroundColor: colors.homeHeroBg,
    },
    bar: { flexDirection: "row", justifyContent: "flex-end", gap: 12, marginBottom: spacing.sm },
    round: { backgroundColor: colors.homeHeroRoundBtn },
    unread: {
      position: "absolute",
      top: 4,
      right: 4,
      width: 10,
      height: 10,
      borderRadius: 5,
      backgroundColor: colors.danger,
    },
  });
