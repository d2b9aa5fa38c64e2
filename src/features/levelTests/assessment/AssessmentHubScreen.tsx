import { useNavigation } from "@react-navigation/native";
import BookOpen from "lucide-react-native/icons/book-open";
import Headphones from "lucide-react-native/icons/headphones";
import Mic from "lucide-react-native/icons/mic";
import SpellCheck from "lucide-react-native/icons/spell-check";
import { StyleSheet, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useDeviceClass } from "@/theme/deviceClass";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { hitSlopForSize } from "@/theme/touch";
import { AppButton } from "@/ui/controls/AppButton";
import { AppCard } from "@/ui/controls/AppCard";
import { ControlText } from "@/ui/controls/ControlText";
import { Skeleton } from "@/ui/controls/Skeleton";
import { Text } from "@/ui/controls/Text";
import { Screen } from "@/ui/Screen";
import { useRefetchOnFocus } from "@/ui/useRefetchOnFocus";
import { bandLabel } from "./bands";
import { PeepingOrvo } from "./PeepingOrvo";
import { useAssessmentOverview } from "./queries";

const TESTS = [
  { kind: "vocab", icon: SpellCheck, route: "AssessmentVocab" },
  { kind: "reading", icon: BookOpen, route: "AssessmentReading" },
  { kind: "speaking", icon: Mic, route: "AssessmentSpeaking" },
  { kind: "listening", icon: Headphones, route: "AssessmentListening" },
] as const;

const BUTTON = { width: 64, height: 34 };

/** The four level tests, with the levels that they have found. */
export function AssessmentHubScreen() {
  const { t } = useMobileCoreI18n();
  const { isPhone } = useDeviceClass();
  const styles = useThemedStyles(createStyles);
  const { data, isLoading, refetch } = useAssessmentOverview();
  useRefetchOnFocus(refetch);

  return (
    <Screen scroll column contentStyle={styles.page}>
      <View style={styles.top}>
        <Text
          weight="semibold"
          lineFactor={1.45}
          accessibilityRole="header"
          style={[styles.headline, { fontSize: isPhone ? 18 : 22, lineHeight: isPhone ? 26 : 32 }]}
        >
          {t("assessment_subtitle")}
        </Text>
        <PeepingOrvo size={isPhone ? 148 : 168} style={isPhone ? styles.orvo : styles.orvoOnTablet} />
      </View>
      <AppCard style={styles.card}>
        {TESTS.map((test, place) => (
          <TestEntry
            key={test.kind}
            test={test}
            isFirst={place === 0}
            isLoading={isLoading}
            band={data?.cooldowns[test.kind]?.band ?? ""}
          />
        ))}
      </AppCard>
      <Text size="sm" color="textSecondary" align="center" lineFactor={1.5} style={styles.footnote}>
        {t("assessment_footer_note")}
      </Text>
    </Screen>
  );
}

interface TestEntryProps {
  test: (typeof TESTS)[number];
  isFirst: boolean;
  isLoading: boolean;
  /** empty until the learner is tested */
  band: string;
}

function TestEntry({ test, isFirst, isLoading, band }: TestEntryProps) {
  const { kind, icon: Icon, route } = test;
  const { t } = useMobileCoreI18n();
  const { navigate } = useNavigation();
  const { isPhone } = useDeviceClass();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const title = t(`assessment_${kind}_title`);
  const action = t(band ? "assessment_retest" : "assessment_start");

  return (
    <View style={[styles.entry, { paddingVertical: isPhone ? 18 : 24 }, !isFirst && styles.divider]}>
      <View style={styles.disc}>
        <Icon size={20} color={colors.gray600} />
      </View>
      <View style={styles.texts}>
        <View style={styles.titleRow}>
          <Text weight="semibold">{title}</Text>
          {band ? (
            <View style={styles.badge}>
              <ControlText style={styles.badgeText}>
                {t("assessment_tested_badge", { band: bandLabel(band) })}
              </ControlText>
            </View>
          ) : null}
        </View>
        <Text size="sm" color="textSecondary" numberOfLines={2} lineFactor={1.4}>
          {t(`assessment_${kind}_meta`)}
        </Text>
      </View>
      {isLoading ? (
        <Skeleton {...BUTTON} borderRadius={BUTTON.height / 2} />
      ) : (
        <AppButton
          title={action}
          accessibilityLabel={`${action}: ${title}`}
          variant="secondary"
          hitSlop={hitSlopForSize(BUTTON.height)}
          onPress={() => navigate(route)}
          containerStyle={styles.button}
          textStyle={styles.buttonText}
        />
      )}
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    page: { paddingTop: spacing.lg, paddingBottom: spacing.lg },
    top: { flexDirection: "row", alignItems: "flex-end", gap: spacing.sm, paddingLeft: spacing.xs },
    headline: { flex: 1, alignSelf: "center", paddingBottom: spacing.md },
    // There is air at his sides.
    orvo: { marginLeft: -32 },
    orvoOnTablet: { marginRight: 72 },
    card: { paddingVertical: 4 },
    entry: { flexDirection: "row", alignItems: "center", gap: 12 },
    divider: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.border },
    disc: {
      width: 40,
      height: 40,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: radius.full,
      backgroundColor: colors.controlFill,
    },
    texts: { flex: 1, gap: 2 },
    titleRow: {
      flexDirection: "row",
      flexWrap: "wrap",
      alignItems: "center",
      columnGap: spacing.sm,
      rowGap: 2,
    },
    badge: {
      paddingHorizontal: spacing.sm,
      paddingVertical: 2,
      borderRadius: radius.full,
      backgroundColor: colors.successSubtle,
    },
    badgeText: {
      fontSize: typography.fontSize.xs,
      fontWeight: typography.fontWeight.semibold,
      color: colors.successText,
    },
    button: {
      minWidth: BUTTON.width,
      minHeight: BUTTON.height,
      paddingVertical: 4,
      borderRadius: radius.full,
    },
    buttonText: { fontSize: typography.fontSize.sm },
    footnote: { alignSelf: "center", maxWidth: 320, marginTop: spacing.md },
  });
