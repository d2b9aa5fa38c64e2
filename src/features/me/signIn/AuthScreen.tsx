import { useIsFocused } from "@react-navigation/native";
import ChevronLeft from "lucide-react-native/icons/chevron-left";
import { useState } from "react";
import { LayoutAnimation, ScrollView, StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { IS_DEBUG_ENABLED } from "@/platform/environment";
import { useBackButton } from "@/platform/touch/backButton";
import type { ThemeColors } from "@/theme/colors";
import { useDeviceClass } from "@/theme/deviceClass";
import { useReduceMotion } from "@/theme/reduceMotion";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { SCREEN_PADDING_H, spacing } from "@/theme/tokens";
import { hitSlopForSize } from "@/theme/touch";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { keepFocus } from "@/ui/controls/keepFocus";
import { Moving } from "@/ui/moving/Moving";
import { PageContainer } from "@/ui/PageContainer";
import { AmbientGlow } from "./AmbientGlow";
import { AuthHero } from "./AuthHero";
import { CodeSignInForm } from "./CodeSignInForm";
import { ConsentDialog } from "./ConsentDialog";
import { ConsentLine } from "./ConsentLine";
import { InviteSection } from "./InviteSection";
import { RegionPill } from "./RegionPill";
import { SignInMethods } from "./SignInMethods";
import { useEmailSignIn } from "./useEmailSignIn";
import { useGoogleSignIn, useSignInLinks } from "./useGoogleSignIn";
import { usePhoneSignIn } from "./usePhoneSignIn";
import { useSignIn } from "./useSignIn";
import { useWechatSignIn } from "./useWechatSignIn";

type AuthView = "default" | "email" | "phone";

const SHORT_WINDOW = 720;

const motionTo = (compact: boolean) => (compact ? 210 : 170);

export function AuthScreen() {
  const signIn = useSignIn();
  const email = useEmailSignIn(signIn);
  const phone = usePhoneSignIn(signIn);
  const { handleGoogleLogin } = useGoogleSignIn(signIn);
  const { handleWechatLogin, isOffered: isWechatOffered } = useWechatSignIn(signIn);
  useSignInLinks(signIn);
  const { t, busy, region, consent, invite } = signIn;

  const [view, setView] = useState<AuthView>("default");
  const [isHeroCompact, setIsHeroCompact] = useState(false);
  const reduceMotion = useReduceMotion();
  const isFocused = useIsFocused();
  const { isTabletUp, height } = useDeviceClass();
  const insets = useSafeAreaInsets();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const isShort = height <= SHORT_WINDOW && !isHeroCompact;
  const heroSize = isHeroCompact ? (isTabletUp ? "medium" : "small") : isShort ? "medium" : "full";
  const motion = reduceMotion ? 0 : motionTo(isHeroCompact);

  function animateBrandChange(compact: boolean) {
    if (compact !== isHeroCompact && !reduceMotion) {
      LayoutAnimation.configureNext({
        duration: motionTo(compact),
        update: { type: "easeInEaseOut" },
        delete: { type: "easeOut", property: "opacity" },
      });
    }
    setIsHeroCompact(compact);
  }

  function openForm(next: AuthView) {
    invite.collapseIfBlank();
    animateBrandChange(true);
    setView(next);
  }

  function switchToDefaultAuthView() {
    invite.collapseIfBlank();
    animateBrandChange(false);
    setView("default");
    email.form.reset();
    phone.form.reset();
  }

  useBackButton(view !== "default", () => {
    if (!busy) switchToDefaultAuthView();
  });

  const forms = {
    email: { form: email.form, onSend: email.handleSendEmailCode, onLogin: email.handleEmailLogin },
    phone: { form: phone.form, onSend: phone.handleSendPhoneCode, onLogin: phone.handleLoginWithPhone },
  };
  const makeRoom = () => animateBrandChange(true);
  const inviteSection = (
    <InviteSection
      invite={invite}
      busy={busy}
      onFieldFocus={makeRoom}
      onDismiss={() => {
        invite.dismissInviteCode();
        if (view === "default") animateBrandChange(false);
      }}
    />
  );

  return (
    <View style={styles.screen}>
      <AmbientGlow />
      <ScrollView
        bounces={false}
        showsVerticalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={[
          styles.page,
          { paddingTop: insets.top, paddingBottom: insets.bottom + spacing.sm },
          isHeroCompact && styles.compactPage,
        ]}
      >
        <PageContainer maxWidth={480} style={!isHeroCompact && styles.fullColumn}>
          <View style={[styles.hero, isHeroCompact && styles.compactHero]}>
            <AuthHero size={heroSize} motion={motion} />
          </View>
          <Moving duration={motion} style={styles.section} {...keepFocus}>
            {view === "default" ? (
              <>
                {inviteSection}
                <SignInMethods
                  signIn={signIn}
                  isWechatOffered={isWechatOffered}
                  onPhone={() => consent.pass(() => openForm("phone"))}
                  onWechat={handleWechatLogin}
                  onGoogle={handleGoogleLogin}
                  onEmail={() => consent.pass(() => openForm("email"))}
                />
                <ConsentLine agreed={consent.agreed} onChange={consent.agree} />
              </>
            ) : (
              <CodeSignInForm
                key={view}
                method={view}
                {...forms[view]}
                signIn={signIn}
                onFieldFocus={makeRoom}
              >
                {inviteSection}
              </CodeSignInForm>
            )}
          </Moving>
        </PageContainer>
      </ScrollView>

      {view === "default" ? null : (
        <AnalyticsPressable
          accessibilityRole="button"
          accessibilityLabel={t("core_back_to_login_options")}
          disabled={busy}
          hitSlop={hitSlopForSize(40)}
          onPress={switchToDefaultAuthView}
          style={dimsWhenPressed([styles.back, { top: insets.top + spacing.sm }], 0.6)}
        >
          <ChevronLeft size={26} color={colors.textPrimary} />
        </AnalyticsPressable>
      )}
      {IS_DEBUG_ENABLED ? (
        <RegionPill
          region={region}
          isOverridden={signIn.isRegionOverridden}
          onPress={signIn.cycleRegionOverride}
          style={[styles.region, { top: insets.top + spacing.sm }]}
        />
      ) : null}
      {/* A document that was opened from the dialog is read without it. */}
      {consent.isAsking && isFocused ? (
        <ConsentDialog onAgree={consent.handleConsentAgreeAndContinue} onClose={consent.closeDialog} />
      ) : null}
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    screen: { flex: 1, backgroundColor: colors.background },
    page: { flexGrow: 1 },
    compactPage: { flexGrow: 0 },
    fullColumn: { flexGrow: 1 },
    hero: { flexGrow: 1, justifyContent: "center", paddingTop: spacing.xl, paddingBottom: spacing.xxl },
    compactHero: { flexGrow: 0, paddingTop: spacing.xxl + spacing.sm, paddingBottom: spacing.sm },
    section: { width: "100%", maxWidth: 520, alignSelf: "center", gap: 12, padding: SCREEN_PADDING_H },
    back: {
      position: "absolute",
      left: spacing.sm,
      width: 40,
      height: 40,
      alignItems: "center",
      justifyContent: "center",
    },
    region: { position: "absolute", right: SCREEN_PADDING_H },
  });
