/*
 * Shows the learner's invite code in large type beside a picture, with one button for the code and
 * one for the link. Both buttons go the same way: they hand their text, a translated name for it
 * and the translator to copyOrShare. The card keeps no state.
 */
import Copy from "lucide-react-native/icons/copy";
import Link from "lucide-react-native/icons/link";
import { StyleSheet, View } from "react-native";
import type { GamificationInvite } from "@/features/progress/profileApi";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing, typography } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { AppCard } from "@/ui/controls/AppCard";
import { SectionTitle } from "@/ui/controls/SectionTitle";
import { Text } from "@/ui/controls/Text";
import { OrvoPicture } from "@/ui/drawings/OrvoPicture";
import { copyOrShare } from "./copyOrShare";

/** What a friend enters when they sign up. */
export function InviteCodeCard({ invite: { code, link } }: { invite: GamificationInvite }) {
  // Handed on to copyOrShare as well, since a hook cannot be called from within a press handler.
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  // The dash for an empty code stands on the card only; the buttons pass on code and link as they
  // came. A long code shrinks to stay on its one line.
  return (
    <AppCard>
      <View style={styles.postman}>
        <OrvoPicture name="letter" size={104} />
      </View>
      <SectionTitle>{t("user_invite_code_section_title")}</SectionTitle>
      <Text selectable adjustsFontSizeToFit numberOfLines={1} style={styles.code}>
        {code || "-"}
      </Text>
      <View style={styles.buttons}>
        <AppButton
          title={t("user_copy_invite_code")}
          leftIcon={<Copy size={16} color={colors.textInverse} />}
          onPress={() => copyOrShare(code, t("user_invite_code_label"), t)}
          style={styles.button}
          containerStyle={styles.body}
          textStyle={styles.label}
        />
        <AppButton
          title={t("user_copy_invite_link")}
          variant="secondary"
          leftIcon={<Link size={16} color={colors.accent} />}
          onPress={() => copyOrShare(link, t("user_invite_link_label"), t)}
          style={styles.button}
          containerStyle={styles.body}
          textStyle={styles.label}
        />
      </View>
    </AppCard>
  );
}

/**
 * The picture is positioned absolutely, so the code does not make way for it by itself: its right
 * margin of 112 keeps it clear of the picture's 104. Change the two together. The buttons share
 * the row equally, however long their labels are.
 */
const styles = StyleSheet.create({
  postman: { position: "absolute", top: 4, right: 12 },
  code: {
    marginTop: spacing.md,
    marginBottom: spacing.lg,
    marginRight: 112,
    fontSize: 30,
    fontWeight: typography.fontWeight.extrabold,
    letterSpacing: 1.5,
  },
  buttons: { flexDirection: "row", gap: spacing.sm },
  button: { flex: 1 },
  body: { flexGrow: 1, minHeight: 48, paddingHorizontal: spacing.sm },
  label: { fontSize: typography.fontSize.sm },
});
