import { Image } from "expo-image";
import { StyleSheet, View } from "react-native";
import type { GamificationInvite } from "@/features/progress/profileApi";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { AppCard } from "@/ui/controls/AppCard";
import { ControlText } from "@/ui/controls/ControlText";
import { SectionTitle } from "@/ui/controls/SectionTitle";
import { Text } from "@/ui/controls/Text";

const PICTURE_SIZE = 40;

/** Whose invite code the learner entered when they signed up. */
export function InviterCard({ invite }: { invite: GamificationInvite }) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const { bound, boundInviteCode, inviterAvatar, milestoneProgress, milestoneTarget } = invite;
  const name = invite.inviterName || t("user_inviter_label");
  return (
    <AppCard>
      <SectionTitle style={{ marginBottom: 12 }}>{t("user_inviter_label")}</SectionTitle>
      {bound ? (
        <>
          <View style={styles.strip}>
            {inviterAvatar ? (
              <Image source={inviterAvatar} style={styles.picture} contentFit="cover" />
            ) : (
              <View style={[styles.picture, styles.initialDisc]}>
                <Text weight="bold" color="accentDark">
                  {[...name][0]?.toUpperCase()}
                </Text>
              </View>
            )}
            <View style={styles.texts}>
              <Text weight="semibold" numberOfLines={1}>
                {name}
              </Text>
              <Text size="xs" color="gray500">
                {t("user_invite_binding_locked")}
              </Text>
            </View>
            <ControlText style={styles.badge}>{t("user_bound")}</ControlText>
          </View>
          <View style={styles.details}>
            <Detail
              label={t("user_bound_invite_code")}
              value={boundInviteCode.toUpperCase() || t("user_unavailable")}
            />
            <Detail label={t("user_milestone_progress")} value={`${milestoneProgress}/${milestoneTarget}`} />
          </View>
        </>
      ) : (
        <View style={styles.unbound}>
          <Text size="sm" color="gray500" lineFactor={1.45}>
            {t("user_invite_not_bound")}
          </Text>
        </View>
      )}
    </AppCard>
  );
}

function Detail({ label, value }: { label: string; value: string }) {
  const styles = useThemedStyles(createStyles);
  return (
    <View style={styles.detail}>
      <Text size="xs" color="gray500">
        {label}
      </Text>
      <Text weight="semibold" style={{ fontVariant: ["tabular-nums"] }}>
        {value}
      </Text>
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    strip: { flexDirection: "row", alignItems: "center", gap: 12 },
    picture: { width: PICTURE_SIZE, height: PICTURE_SIZE, borderRadius: PICTURE_SIZE / 2 },
    initialDisc: { alignItems: "center", justifyContent: "center", backgroundColor: colors.accentSubtle },
    texts: { flex: 1, gap: 2 },
    badge: {
      overflow: "hidden",
      paddingVertical: 4,
      paddingHorizontal: 10,
      borderRadius: radius.full,
      backgroundColor: colors.successSubtle,
      fontSize: typography.fontSize.xs,
      fontWeight: typography.fontWeight.semibold,
      color: colors.successText,
    },
    details: { flexDirection: "row", gap: spacing.sm, marginTop: 12 },
    detail: {
      flex: 1,
      justifyContent: "space-between",
      gap: spacing.xs,
      padding: 12,
      borderRadius: radius.md,
      backgroundColor: colors.surfaceSunken,
    },
    unbound: { padding: 12, borderRadius: radius.md, backgroundColor: colors.surfaceSunken },
  });
