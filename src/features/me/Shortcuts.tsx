/*
 * Lays out the shortcut tiles three to a row from a fixed table. The table is built once, when the
 * module loads, so it holds message keys and colour names; each render turns these into texts and
 * colours of the current language and theme. Only the invite tile can carry a badge, counted from
 * the gamification profile.
 */
import { useNavigation } from "@react-navigation/native";
import type { LucideIcon } from "lucide-react-native";
import AudioLines from "lucide-react-native/icons/audio-lines";
import ChartColumn from "lucide-react-native/icons/chart-column";
import FlaskConical from "lucide-react-native/icons/flask-conical";
import GraduationCap from "lucide-react-native/icons/graduation-cap";
import Library from "lucide-react-native/icons/library";
import UserPlus from "lucide-react-native/icons/user-plus";
import { StyleSheet, View } from "react-native";
import { WEEKLY_REPORT_ENABLED } from "@/features/progress/celebrations/rules";
import { useGamificationProfile } from "@/features/progress/queries";
import type { MessageKey } from "@/i18n/messages";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { useRefetchOnFocus } from "@/ui/useRefetchOnFocus";
import { GridTile } from "./GridTile";

interface Shortcut {
  /**
   * Serves as the target of navigate and as the React key of the cell, so a route may stand in the
   * table only once.
   */
  route: "Wordbook" | "VoiceHistory" | "WeeklyReport" | "InviteFriends" | "Lab" | "AboutMe";
  title: MessageKey;
  icon: LucideIcon;
  background: keyof ThemeColors;
  color: keyof ThemeColors;
}

/**
 * Without `as const` both values would widen to string and no longer fit `keyof ThemeColors` when
 * spread into the table.
 */
const accent = { background: "accentSubtle", color: "accentDark" } as const;

/**
 * Kept apart because it joins the table only when WEEKLY_REPORT_ENABLED is set. With it six tiles
 * fill two rows; without it the second row has two.
 */
const WEEKLY_REPORT: Shortcut = {
  route: "WeeklyReport",
  title: "me_weekly_report",
  icon: ChartColumn,
  background: "purpleSubtle",
  color: "purple",
};

const SHORTCUTS: Shortcut[] = [
  { route: "Wordbook", title: "nav_wordbook", icon: Library, ...accent },
  {
    route: "VoiceHistory",
    title: "me_voice_history",
    icon: AudioLines,
    background: "infoSubtle",
    color: "info",
  },
  ...(WEEKLY_REPORT_ENABLED ? [WEEKLY_REPORT] : []),
  {
    route: "InviteFriends",
    title: "user_tab_invite",
    icon: UserPlus,
    background: "warningSubtle",
    color: "warning",
  },
  {
    route: "Lab",
    title: "search_lab_title",
    icon: FlaskConical,
    background: "successSubtle",
    color: "success",
  },
  { route: "AboutMe", title: "settings_about_me", icon: GraduationCap, ...accent },
];

/** The ways from the learner to everything that is theirs. */
export function Shortcuts() {
  const { t } = useMobileCoreI18n();
  const { navigate } = useNavigation();
  const { colors } = useTheme();
  const { data, refetch, isStale } = useGamificationProfile();
  useRefetchOnFocus(refetch, true, isStale);
  // Pending invitations count too: 2 invited and 3 pending give 5. Until the data is there the sum
  // is 0, which shows no badge.
  const friends = data ? data.invite.invitedCount + data.invite.pendingCount : 0;
  // Badge and label go together, since the label GridTile falls back on is the bare title and
  // would leave the number out. For the other tiles the spread gets `false`, which adds no props.
  const badged = {
    badge: String(friends),
    accessibilityLabel: [t("user_tab_invite"), t("user_invited"), friends].join(" "),
  };

  return (
    <View style={styles.grid}>
      {SHORTCUTS.map(({ route, title, icon, background, color }) => (
        <View key={route} style={styles.cell}>
          <GridTile
            icon={icon}
            iconBg={colors[background]}
            iconColor={colors[color]}
            title={t(title)}
            {...(route === "InviteFriends" && friends > 0 && badged)}
            onPress={() => navigate(route)}
          />
        </View>
      ))}
    </View>
  );
}

/**
 * The negative margin takes back the padding of the outer cells: the tiles keep a gap of twice
 * spacing.xs between them, yet the grid ends flush with its surroundings. Three cells come to
 * 99.999%, just short of wrapping the third.
 */
const styles = StyleSheet.create({
  grid: { flexDirection: "row", flexWrap: "wrap", margin: -spacing.xs },
  cell: { width: "33.333%", padding: spacing.xs },
});
