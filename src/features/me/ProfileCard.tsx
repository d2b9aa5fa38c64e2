/*
 * Draws the signed-in user's picture, nickname and account id. The card reads the avatar and uid
 * from the user store and hands the uid on to the id row, while the nickname row takes its state
 * and its actions from useNickname. That row has two faces: the name with a pencil while there is
 * no draft, and a field with cancel and confirm while there is one. A press on the id copies it
 * and tells the outcome in an alert.
 */
import Check from "lucide-react-native/icons/check";
import Copy from "lucide-react-native/icons/copy";
import Pencil from "lucide-react-native/icons/pencil";
import X from "lucide-react-native/icons/x";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable, type AnalyticsPressableProps } from "@/analytics/AnalyticsPressable";
import { useUserStore } from "@/data/userStore";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { showAlert } from "@/platform/alerts";
import { copyText } from "@/platform/outside/clipboard";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import { TextInput } from "@/ui/controls/TextInput";
import { PersonPicture } from "@/ui/drawings/PersonPicture";
import { useNickname } from "./useNickname";

/**
 * Handed to the picture as its size. The ring has no width or height of its own: it wraps the
 * picture and adds its border of 3 on each side.
 */
const AVATAR_SIZE = 64;

/** Who is signed in: picture, name and account id. */
export function ProfileCard() {
  const styles = useThemedStyles(createStyles);
  const { avatar, uid } = useUserStore();
  return (
    <View style={styles.card}>
      <View style={styles.ring}>
        <PersonPicture avatar={avatar} seed={uid} size={AVATAR_SIZE} />
      </View>
      <View style={styles.texts}>
        <Nickname />
        <AccountId uid={uid} />
      </View>
    </View>
  );
}

function Nickname() {
  const styles = useThemedStyles(createStyles);
  const { colors } = useTheme();
  const { t } = useMobileCoreI18n();
  const { name, draft, isSaving, edit, type, cancel, confirm } = useNickname();

  // The test is for null, not for an empty value: a user who deletes the last letter has the draft
  // "", and a plain `!draft` would close the field at that moment.
  if (draft === null) {
    return (
      <View style={styles.line}>
        <Text size="lg" weight="bold" color="homeHeroText" numberOfLines={1} style={styles.name}>
          {name}
        </Text>
        <SmallButton accessibilityLabel={t("user_edit")} onPress={edit}>
          <Pencil size={16} color={colors.homeHeroTextSub} />
        </SmallButton>
      </View>
    );
  }
  // While a save runs the field and both buttons are locked, so neither a second confirm nor a
  // cancel can start from here. With submitBehavior "submit" the return key confirms without
  // taking the focus from the field.
  return (
    <View style={styles.line}>
      <TextInput
        autoFocus
        value={draft}
        onChangeText={type}
        onSubmitEditing={confirm}
        submitBehavior="submit"
        editable={!isSaving}
        placeholder={t("user_nickname_placeholder")}
        accessibilityLabel={t("user_nickname_placeholder")}
        returnKeyType="done"
        style={styles.field}
      />
      <SmallButton accessibilityLabel={t("core_cancel")} disabled={isSaving} onPress={cancel}>
        <X size={20} color={colors.homeHeroTextSub} />
      </SmallButton>
      <SmallButton accessibilityLabel={t("common_confirm")} disabled={isSaving} onPress={confirm}>
        <Check size={20} color={colors.homeHeroText} />
      </SmallButton>
    </View>
  );
}

/**
 * The caller's props are spread last, so they win over the role, hitSlop and style set here. The
 * box of 32 and a hitSlop of 6 on each side make a touch area of 44.
 */
function SmallButton(button: AnalyticsPressableProps) {
  const styles = useThemedStyles(createStyles);
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      hitSlop={6}
      style={dimsWhenPressed(styles.smallButton)}
      {...button}
    />
  );
}

function AccountId({ uid }: { uid: string }) {
  const styles = useThemedStyles(createStyles);
  const { colors } = useTheme();
  const { t } = useMobileCoreI18n();

  async function copy() {
    // Without a uid the row shows "-", and a press does nothing: no copy and no alert.
    if (!uid) return;
    try {
      // Awaited, so that a rejected copy lands in the catch and the success alert comes only after
      // the copy is done.
      await copyText(uid);
      showAlert(t("core_success"), t("user_copy_success", { label: "ID" }));
    } catch {
      showAlert(t("core_action_failed"), t("user_copy_failed", { label: "ID" }));
    }
  }

  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityLabel={t("user_copy_uid")}
      hitSlop={{ top: 8, left: 8, bottom: 14, right: 24 }}
      onPress={copy}
      style={dimsWhenPressed(styles.id)}
    >
      <ControlText numberOfLines={1} style={styles.idText}>
        {t("user_uid_label", { uid: uid || "-" })}
      </ControlText>
      <Copy size={14} color={colors.homeHeroTextSub} />
    </AnalyticsPressable>
  );
}

/**
 * The minHeight of a line equals the height of the field, 36, so opening the field does not by
 * itself make the row taller.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: { flexDirection: "row", alignItems: "center", gap: spacing.md },
    ring: { borderWidth: 3, borderColor: "#FFFFFF", borderRadius: radius.full },
    texts: { flex: 1, gap: spacing.xs },
    line: { minHeight: 36, flexDirection: "row", alignItems: "center", gap: spacing.xs },
    name: { flexShrink: 1 },
    smallButton: { width: 32, height: 32, alignItems: "center", justifyContent: "center" },
    field: {
      flex: 1,
      minWidth: 0,
      height: 36,
      paddingHorizontal: 10,
      borderRadius: radius.sm,
      backgroundColor: colors.surface,
    },
    id: { flexDirection: "row", alignItems: "center", alignSelf: "flex-start", gap: 6 },
    idText: { flexShrink: 1, fontSize: 13, color: colors.homeHeroTextSub },
  });
