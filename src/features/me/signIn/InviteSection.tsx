/*
 * Shows the optional invite code in one of three forms: a card with the inviter once a preview is
 * there, a small pill while collapsed, or else a text field. The code, its mode and its preview
 * belong to `invite`; pressing the pill and typing call back into it, and the form drawn follows
 * from what it then holds. Dismissing the card is left to the caller. The one piece of state here
 * remembers whether the field was opened by a press on the pill.
 */
import Gift from "lucide-react-native/icons/gift";
import { useState } from "react";
import { Image, StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { hitSlopForSize } from "@/theme/touch";
import { CloseButton } from "@/ui/controls/CloseButton";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import { AuthField } from "./AuthField";
import type { InvitePreview } from "./signInApi";
import type { InviteCode } from "./useInviteCode";

interface InviteSectionProps {
  invite: InviteCode;
  /**
   * Locks whichever of the three forms is showing while a request runs.
   */
  busy: boolean;
  onFieldFocus: () => void;
  onDismiss: () => void;
}

export function InviteSection({ invite, busy, onFieldFocus, onDismiss }: InviteSectionProps) {
  const { colors } = useTheme();
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  // A field that stands open already, as after a change of the view, does not ask for the focus.
  const [isOpenedHere, setIsOpenedHere] = useState(false);

  // A found inviter comes before the mode, so the card shows even if the section is still
  // collapsed. The hooks stand above this return because they must run in the same order on every
  // render.
  if (invite.preview) return <Inviter preview={invite.preview} busy={busy} onDismiss={onDismiss} />;

  if (invite.mode === "collapsed") {
    return (
      <AnalyticsPressable
        accessibilityRole="button"
        disabled={busy}
        hitSlop={hitSlopForSize(34)}
        onPress={() => {
          // Set together with opening, so that the field already mounts with `autoFocus` on. That
          // prop counts only at mounting; switching it on afterwards would not bring up the
          // keyboard.
          setIsOpenedHere(true);
          invite.open();
        }}
        style={dimsWhenPressed(styles.pill)}
      >
        <Gift size={15} color={colors.accentDark} />
        <ControlText style={styles.pillText}>{t("auth_have_invite_code")}</ControlText>
      </AnalyticsPressable>
    );
  }

  // `preview` has two empty values here. `null` shows the error for an invalid code, while
  // `undefined` shows none, so the comparison must stay strict: a loose one would mark an
  // untouched field as wrong.
  return (
    <AuthField
      value={invite.typed}
      onChangeText={invite.changeText}
      placeholder={t("auth_invite_code_optional")}
      autoCapitalize="characters"
      autoCorrect={false}
      autoFocus={isOpenedHere}
      editable={!busy}
      onFocus={onFieldFocus}
      errorText={invite.preview === null ? t("auth_invite_code_invalid") : undefined}
      helperText={t("auth_invited_by_subtitle")}
    />
  );
}

interface InviterProps {
  preview: InvitePreview;
  busy: boolean;
  onDismiss: () => void;
}

/**
 * Shows who sent the invite, with the picture if there is one and otherwise a badge with the first
 * letter of the name.
 */
function Inviter({ preview: { inviterName, inviterAvatar }, busy, onDismiss }: InviterProps) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  // An empty name falls back to the general label too, which `??` would not do.
  const name = inviterName || t("user_inviter_label");
  // Takes the first character by iterating the string, so an emoji made of a surrogate pair stays
  // whole where `name[0]` would cut it in half. "mia" gives "m", shown as "M"; an empty string
  // gives the default "".
  const [initial = ""] = name;
  return (
    <View style={styles.inviter}>
      {inviterAvatar ? (
        <Image source={{ uri: inviterAvatar }} style={styles.avatar} />
      ) : (
        <View style={[styles.avatar, styles.badge]}>
          <ControlText style={styles.initial}>{initial.toUpperCase()}</ControlText>
        </View>
      )}
      <View style={styles.inviterText}>
        <Text size="sm" weight="semibold" numberOfLines={1}>
          {t("auth_invited_by_title", { name })}
        </Text>
        <Text size="xs" color="textSecondary" lineFactor={1.35}>
          {t("auth_invited_by_subtitle")}
        </Text>
      </View>
      <CloseButton label={t("auth_invite_dismiss")} iconSize={18} disabled={busy} onPress={onDismiss} />
    </View>
  );
}

/**
 * `inviterText` takes the room left between the avatar and the cross, so a long name is cut to its
 * one line and does not push the cross away. The avatar and the badge share one size, 32 with a
 * radius of 16, so the card keeps its shape with or without a picture. The pill's `minHeight` of
 * 34 is the number given to `hitSlopForSize` above.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    pill: {
      minHeight: 34,
      flexDirection: "row",
      alignItems: "center",
      alignSelf: "center",
      gap: 6,
      paddingHorizontal: 14,
      borderRadius: radius.full,
      backgroundColor: colors.accentSubtle,
    },
    pillText: {
      fontSize: 13,
      fontWeight: typography.fontWeight.medium,
      color: colors.accentDark,
    },
    inviter: {
      flexDirection: "row",
      alignItems: "center",
      gap: 12,
      paddingVertical: spacing.sm,
      paddingLeft: 14,
      paddingRight: 4,
      borderRadius: 14,
      borderCurve: "continuous",
      backgroundColor: colors.accentSubtle,
    },
    avatar: { width: 32, height: 32, borderRadius: 16 },
    badge: { alignItems: "center", justifyContent: "center", backgroundColor: colors.accent },
    initial: { fontSize: 14, fontWeight: typography.fontWeight.bold, color: colors.onAccent },
    inviterText: { flex: 1, gap: 1 },
  });
