/*
 * Shows the texts made so far, a few at first and the rest on demand, each in a row that opens on
 * a press and offers deletion on a swipe. The parent owns the data and the requests; the list
 * itself remembers just whether it is unfolded. A deletion runs from the swipe action through a
 * question to `onDelete`, and comes back as `deletingId`, which locks the row concerned.
 */
import ChevronDown from "lucide-react-native/icons/chevron-down";
import ChevronRight from "lucide-react-native/icons/chevron-right";
import ChevronUp from "lucide-react-native/icons/chevron-up";
import Trash2 from "lucide-react-native/icons/trash-2";
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { type AlertButton, showAlert } from "@/platform/alerts";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { AppCard } from "@/ui/controls/AppCard";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { SectionTitle } from "@/ui/controls/SectionTitle";
import { SwipeRow } from "@/ui/controls/SwipeRow";
import { Text } from "@/ui/controls/Text";
import { ErrorState } from "@/ui/ErrorState";
import { useNow } from "@/ui/useNow";
import type { ExpressMaterial } from "./api";
import { buildMeta } from "./history";
import { LoadingState } from "./LoadingState";
import { sourceLook } from "./sources";

type MaterialId = ExpressMaterial["id"];

interface HistoryListProps {
  materials: ExpressMaterial[];
  /** on the server */
  total: number;
  /**
   * The spinner needs this and an empty list, so rows that are already there are not replaced by
   * it.
   */
  loading: boolean;
  /**
   * Shown as a banner above the rows, which stay usable below it.
   */
  errorMessage?: string;
  onRetry: () => void;
  deletingId?: MaterialId;
  onDelete: (id: MaterialId) => void;
  onPress: (id: MaterialId) => void;
}

/**
 * Also decides whether there is a toggle: 5 texts are all shown without one, while 6 show 5 rows
 * and the button.
 */
const SHOWN_AT_FIRST = 5;

/**
 * `materials` may be just a part of `total`. With 20 loaded of 57, the folded list shows 5 rows
 * and a button that counts min(20, 57) = 20, as that is what unfolding can show. Unfolded, it
 * shows the 20 rows and a note that there are more on the web.
 */
export function HistoryList(props: HistoryListProps) {
  const { materials, total, loading, errorMessage, onRetry, deletingId, onDelete, onPress } = props;
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  // Read once here and handed to every row, so that all ages are measured from the same moment.
  const now = useNow();
  const [expanded, setExpanded] = useState(false);
  // Nothing to show, nothing to wait for and nothing to report: the heading goes too. This has to
  // stay below the hooks, which React needs in the same order at each render.
  if (!loading && !errorMessage && materials.length === 0) return null;

  const Chevron = expanded ? ChevronUp : ChevronDown;
  return (
    <View style={styles.list}>
      <SectionTitle>{t("express_history_title")}</SectionTitle>
      {errorMessage ? (
        <ErrorState mode="banner" title={errorMessage} retryLabel={t("core_retry")} onRetry={onRetry} />
      ) : null}
      {loading && materials.length === 0 ? (
        <View style={styles.loading}>
          <LoadingState mode="inline" message={t("core_loading")} />
        </View>
      ) : null}
      {materials.slice(0, expanded ? undefined : SHOWN_AT_FIRST).map((material) => (
        <HistoryRow
          key={material.id}
          material={material}
          now={now}
          deleting={material.id === deletingId}
          onDelete={onDelete}
          onPress={onPress}
        />
      ))}
      {expanded && total > materials.length ? (
        <Text size="xs" color="textSecondary" align="center">
          {t("express_more_in_web")}
        </Text>
      ) : null}
      {materials.length > SHOWN_AT_FIRST ? (
        <AnalyticsPressable
          accessibilityRole="button"
          accessibilityState={{ expanded }}
          onPress={() => setExpanded(!expanded)}
          style={dimsWhenPressed(styles.toggle)}
        >
          <ControlText style={styles.toggleLabel}>
            {expanded
              ? t("express_collapse")
              : t("express_view_all", { count: Math.min(materials.length, total) })}
          </ControlText>
          <Chevron size={16} color={colors.accentDark} />
        </AnalyticsPressable>
      ) : null}
    </View>
  );
}

interface HistoryRowProps extends Pick<HistoryListProps, "onDelete" | "onPress"> {
  material: ExpressMaterial;
  /**
   * The moment that `buildMeta` is given for the facts of the row.
   */
  now: number;
  /**
   * Takes away the swipe action and disables the press, so a text on its way out can be neither
   * deleted again nor opened.
   */
  deleting: boolean;
}

function HistoryRow({ material, now, deleting, onDelete, onPress }: HistoryRowProps) {
  const { t, locale } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const { icon: Icon } = sourceLook(material.source);
  // Source and facts are separate texts, so that just the source is cut when room is short. Each
  // fact brings its own dot in front: "B1" and "2h" become " · B1 · 2h", which also parts the
  // first one from the source, and no facts leave no stray dot.
  const meta = buildMeta(material, now, locale, t);
  // The swipe row hands over `close`, and both answers call it, so the row does not stay open once
  // the question is answered.
  const askToDelete = (close: () => void) => {
    // The row is closed before the parent is told, since the deletion then sets `deleting` and the
    // row loses its actions.
    const confirm = () => {
      close();
      onDelete(material.id);
    };
    const answers: AlertButton[] = [
      { text: t("settings_cancel"), style: "cancel", onPress: close },
      { text: t("express_delete"), style: "destructive", onPress: confirm },
    ];
    showAlert(t("express_delete_confirm"), undefined, answers, { cancelable: true });
  };
  // The action's own ground is transparent because the red is painted by the view inside it, which
  // has rounded corners and is a little smaller than the slot: 86 by 60 in 88 by 64.
  const remove = {
    label: t("express_delete"),
    color: "transparent",
    icon: (
      <View style={styles.delete}>
        <Trash2 size={20} color={colors.onAccent} />
        <ControlText style={styles.deleteLabel}>{t("express_delete")}</ControlText>
      </View>
    ),
    staysOpen: true,
    onPress: askToDelete,
  };
  return (
    <SwipeRow
      actions={deleting ? [] : [remove]}
      actionWidth={88}
      actionHeight={ROW_HEIGHT}
      friction={2}
      threshold={40}
      style={styles.swipe}
    >
      <AnalyticsPressable
        accessibilityRole="button"
        disabled={deleting}
        onPress={() => onPress(material.id)}
        style={dimsWhenPressed(undefined, 0.85)}
      >
        <AppCard style={styles.row}>
          <View style={styles.tile}>
            <Icon size={20} color={colors.accent} />
          </View>
          <View style={styles.texts}>
            <Text weight="semibold" numberOfLines={1}>
              {material.title || t("nav_express")}
            </Text>
            <View style={styles.meta}>
              <Text size="xs" color="gray500" numberOfLines={1} style={styles.source}>
                {meta.source}
              </Text>
              <Text size="xs" color="gray500" style={styles.facts}>
                {meta.facts.map((fact) => `\u00a0· ${fact}`).join("")}
              </Text>
            </View>
          </View>
          <ChevronRight size={20} color={colors.textTertiary} />
        </AppCard>
      </AnalyticsPressable>
    </SwipeRow>
  );
}

/**
 * Shared by the card, the swipe action and the red button, so they stay in step; the button takes
 * 4 off. HistoryRow above may use it because it is read at render time, when the whole module has
 * run.
 */
const ROW_HEIGHT = 64;

/**
 * One set of styles for the list and its rows, built from the theme's colours. In a row, `texts`
 * takes the width that tile and chevron leave, and a `numberOfLines` of 1 keeps a long title from
 * making the card higher.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    list: { gap: spacing.sm },
    loading: { minHeight: 72, justifyContent: "center" },
    swipe: { borderRadius: radius.lg },
    row: {
      minHeight: ROW_HEIGHT,
      flexDirection: "row",
      alignItems: "center",
      gap: 12,
      paddingVertical: 10,
      paddingHorizontal: 14,
    },
    tile: {
      width: 36,
      height: 36,
      borderRadius: 10,
      alignItems: "center",
      justifyContent: "center",
      backgroundColor: colors.accentSubtle,
    },
    texts: { flex: 1, gap: 2 },
    // A long source makes room: level and time stay.
    meta: { flexDirection: "row" },
    source: { flexShrink: 1 },
    facts: { flexShrink: 0 },
    // A little smaller than the line, or its corners would show a red edge.
    delete: {
      width: 86,
      height: ROW_HEIGHT - 4,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: radius.lg,
      backgroundColor: colors.danger,
    },
    deleteLabel: {
      marginTop: 2,
      fontSize: typography.fontSize.xs,
      fontWeight: typography.fontWeight.semibold,
      color: colors.onAccent,
    },
    toggle: {
      minHeight: 44,
      flexDirection: "row",
      alignItems: "center",
      justifyContent: "center",
      gap: spacing.xs,
    },
    toggleLabel: {
      fontSize: typography.fontSize.sm,
      fontWeight: typography.fontWeight.semibold,
      color: colors.accentDark,
    },
  });
