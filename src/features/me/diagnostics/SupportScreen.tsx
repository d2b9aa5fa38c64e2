/*
 * Offers the ways to get help: two cards that start an email, one that leads to the diagnostics,
 * then notes with the address written out, and links to two legal documents. The address is chosen
 * by region and serves the mail, the alert shown when no mail could be opened, and the notes. Both
 * mail cards go through the same runner from useOneAtATime and differ in their subject. The cards,
 * notes and links are small components that hold no state; what a press does is decided by the
 * screen.
 */
import { useNavigation } from "@react-navigation/native";
import type { LucideIcon } from "lucide-react-native";
import ChevronRight from "lucide-react-native/icons/chevron-right";
import FileText from "lucide-react-native/icons/file-text";
import Mail from "lucide-react-native/icons/mail";
import ShieldCheck from "lucide-react-native/icons/shield-check";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { showAlert } from "@/platform/alerts";
import { buildSettings } from "@/platform/environment";
import { openMail } from "@/platform/outside/links";
import { getRegion } from "@/services/region";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { AppCard } from "@/ui/controls/AppCard";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import { Screen } from "@/ui/Screen";
import { useOneAtATime } from "@/ui/useOneAtATime";

/**
 * A function and not a constant, so the region is asked at each render and not once when the
 * module loads. The parentheses matter: without them `??` would belong to the global address
 * alone, and a missing address for "cn" would come out undefined. A missing address becomes empty
 * text; the other region's address is not used in its place.
 */
const supportAddress = () =>
  (getRegion() === "cn" ? buildSettings.supportEmailCn : buildSettings.supportEmailGlobal) ?? "";

export function SupportScreen() {
  const { t } = useMobileCoreI18n();
  // isFocused is a function here, unlike the value that the useIsFocused hook gives. openEmail
  // needs the answer after its await, and a value from the render would still tell how things
  // stood when the card was pressed.
  const { navigate, isFocused } = useNavigation();
  const styles = useThemedStyles(createStyles);
  // The first item of the pair is skipped; the cards look the same while a mail is being opened.
  const [, run] = useOneAtATime();
  // Read once per render, so the mail, the alert and the notes name the same address.
  const address = supportAddress();

  // In browsers it takes a while to be known that no mail app opens.
  const openEmail = (subject: string) =>
    run(async () => {
      try {
        // The await is what brings a rejection into the catch below; without it the promise would
        // fail unnoticed and the alert would not come.
        await openMail(address, subject);
      } catch {
        // The failure may arrive after the user has moved on, and the alert would then appear over
        // a screen it has nothing to do with.
        if (!isFocused()) return;
        // Gives the address in the text, so that the user can still write from elsewhere.
        showAlert(t("support_email_fallback_title"), t("support_email_open_failed", { email: address }));
      }
    });

  // The subjects are fixed texts while the titles go through `t`: the mail carries the same
  // subject whatever language the app is in. The address in the notes is selectable, for copying
  // it by hand.
  return (
    <Screen scroll column contentStyle={styles.page}>
      <View style={styles.introduction}>
        <Text size="xl" weight="bold" accessibilityRole="header">
          {t("support_heading")}
        </Text>
        <Text color="textSecondary" lineFactor={1.5}>
          {t("support_description")}
        </Text>
      </View>

      <HelpCard
        icon={Mail}
        title={t("support_general_title")}
        description={t("support_general_desc")}
        action={t("support_general_action")}
        onPress={() => openEmail("Selvano Support")}
      />
      <HelpCard
        icon={ShieldCheck}
        title={t("support_privacy_title")}
        description={t("support_privacy_desc")}
        action={t("support_privacy_action")}
        onPress={() => openEmail("Selvano Privacy Request")}
      />
      <HelpCard
        icon={FileText}
        title={t("diagnostics_support_title")}
        description={t("diagnostics_support_desc")}
        action={t("diagnostics_support_action")}
        onPress={() => navigate("Diagnostics")}
      />

      <AppCard style={styles.notes}>
        <Text weight="semibold" accessibilityRole="header">
          {t("support_before_email_title")}
        </Text>
        <Note>{t("support_before_email_1")}</Note>
        <Note>{t("support_before_email_3")}</Note>
        <Text size="sm" weight="medium" selectable>
          Email: {address}
        </Text>
      </AppCard>

      <View style={styles.links}>
        <DocumentLink
          title={t("support_privacy_policy")}
          onPress={() => navigate("LegalDoc", { doc: "privacy-policy" })}
        />
        <View style={styles.linkDivider} />
        <DocumentLink
          title={t("support_terms")}
          onPress={() => navigate("LegalDoc", { doc: "user-policy" })}
        />
      </View>
    </Screen>
  );
}

interface HelpCardProps {
  icon: LucideIcon;
  title: string;
  description: string;
  /**
   * Seen at the foot of the card and also set as its accessibility label, which stands in for the
   * title and description. It has to make sense on its own.
   */
  action: string;
  onPress: () => void;
}

/**
 * The whole card is the button; the line with the chevron only looks like one and has no press
 * handler. The icon is renamed to Icon because JSX takes a tag in lower case for a built-in
 * element and not for a variable.
 */
function HelpCard({ icon: Icon, title, description, action, onPress }: HelpCardProps) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityLabel={action}
      onPress={onPress}
      style={dimsWhenPressed(styles.card, 0.64)}
    >
      <View style={styles.cardHead}>
        <View style={styles.cardIcon}>
          <Icon size={22} color={colors.accent} />
        </View>
        <Text weight="semibold" style={{ flex: 1 }}>
          {title}
        </Text>
      </View>
      <Text size="sm" color="textSecondary" lineFactor={1.5}>
        {description}
      </Text>
      <View style={styles.cardAction}>
        <ControlText style={styles.actionText}>{action}</ControlText>
        <ChevronRight size={18} color={colors.accent} />
      </View>
    </AnalyticsPressable>
  );
}

/**
 * The text takes the rest of the row with `flex: 1`, so a long note wraps beside its dot and not
 * beneath it.
 */
function Note({ children }: { children: string }) {
  const styles = useThemedStyles(createStyles);
  return (
    <View style={styles.note}>
      <View style={styles.dot} />
      <Text size="sm" color="textSecondary" lineFactor={1.5} style={{ flex: 1 }}>
        {children}
      </Text>
    </View>
  );
}

/**
 * Sets no accessibility label, so a screen reader falls back on the title inside.
 */
function DocumentLink({ title, onPress }: { title: string; onPress: () => void }) {
  const styles = useThemedStyles(createStyles);
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      onPress={onPress}
      style={dimsWhenPressed(styles.link, 0.64)}
    >
      <ControlText style={styles.actionText}>{title}</ControlText>
    </AnalyticsPressable>
  );
}

/**
 * The dot of a note sits at a fixed 8 from the top, which keeps it by the first line when the text
 * wraps; centring would move it down. The divider between the links has 14 above and below: in a
 * row of the least height, 52, it is 24 high.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    page: { paddingVertical: spacing.lg, gap: spacing.md },
    introduction: { gap: spacing.sm, marginBottom: spacing.sm },
    card: {
      padding: spacing.md,
      gap: 12,
      borderRadius: radius.lg,
      borderCurve: "continuous",
      backgroundColor: colors.surface,
    },
    cardHead: { flexDirection: "row", alignItems: "center", gap: 12 },
    cardIcon: {
      width: 48,
      height: 48,
      borderRadius: 14,
      borderCurve: "continuous",
      alignItems: "center",
      justifyContent: "center",
      backgroundColor: colors.accentSubtle,
    },
    cardAction: { flexDirection: "row", alignItems: "center", gap: 2 },
    actionText: { fontSize: 15, fontWeight: "600", color: colors.accent },
    notes: { gap: 12 },
    note: { flexDirection: "row", gap: 10 },
    dot: { width: 5, height: 5, marginTop: 8, borderRadius: 3, backgroundColor: colors.accent },
    links: {
      flexDirection: "row",
      marginTop: spacing.sm,
      borderTopWidth: StyleSheet.hairlineWidth,
      borderTopColor: colors.border,
    },
    // Each takes the room that its name needs: side by side they may be long.
    link: {
      flexGrow: 1,
      flexShrink: 1,
      minHeight: 52,
      alignItems: "center",
      justifyContent: "center",
      paddingHorizontal: spacing.xs,
    },
    linkDivider: { width: StyleSheet.hairlineWidth, marginVertical: 14, backgroundColor: colors.border },
  });
