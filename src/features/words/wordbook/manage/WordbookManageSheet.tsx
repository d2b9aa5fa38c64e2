/*
 * Holds the sheet in which the learner orders, sets up and adds wordbooks. All edits go as steps
 * through `act` to the manageSheetAfter reducer, and the rows are drawn from the state it returns,
 * so the props are not touched while the sheet is open. Closing is the one moment when anything
 * leaves: handleClose tells the owner to hide the sheet and, if something was changed, passes on
 * updates for all rows. Each opening starts again from `enabled`.
 */
import Plus from "lucide-react-native/icons/plus";
import { useReducer, useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { UserLexiconConfig, UserLexiconUpdate } from "@/features/words/lexiconTypes";
import { LexiconDot } from "@/features/words/wordbook/LexiconDot";
import { LexiconCard, LexiconRow } from "@/features/words/wordbook/LexiconRow";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useDeviceClass } from "@/theme/deviceClass";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { animateLayout } from "@/ui/animateLayout";
import { CloseButton } from "@/ui/controls/CloseButton";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { SectionTitle } from "@/ui/controls/SectionTitle";
import { Text } from "@/ui/controls/Text";
import { useAnimatedValue } from "@/ui/motion";
import { BottomSheet } from "@/ui/sheets/BottomSheet";
import { SheetScroll } from "@/ui/sheets/SheetScroll";
import { ManageRow } from "./ManageRow";
import { type AvailableLexicon, buildWordbookLexiconUpdates, dropPlace } from "./manageRow";
import { type ManageSheetStep, manageSheetAfter, openedWith } from "./manageSheet";

interface WordbookManageSheetProps {
  visible: boolean;
  locale: string;
  /** The learner's lexicons, the most important first. */
  enabled: UserLexiconConfig[];
  /**
   * May still list a lexicon that was added in this opening; the sheet filters it out itself.
   */
  available: AvailableLexicon[];
  /** What was changed is being saved: the sheet cannot close. */
  saving: boolean;
  onClose: () => void;
  onApply: (updates: UserLexiconUpdate[]) => void;
}

/**
 * Both the space between the rows and a part of the drag step, so the two cannot drift apart.
 */
const GAP = 8;
/**
 * Stands in for the height of a row until the first one has been measured.
 */
const USUAL_HEIGHT = 56;

/** Arranges the learner's wordbooks. Whatever was changed is handed over when the sheet closes. */
export function WordbookManageSheet({
  visible,
  locale,
  enabled,
  available,
  saving,
  onClose,
  onApply,
}: WordbookManageSheetProps) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const { t } = useMobileCoreI18n(locale);
  const { isPhone } = useDeviceClass();
  // `enabled` seeds the state on mounting only; later openings load it with the "open" step below.
  const [state, dispatch] = useReducer(manageSheetAfter, enabled, openedWith);
  // While `draggedId` is set the list does not scroll, so the finger moves the row and not the
  // page.
  const { rows, addedIds, expandedId, swatchesId, draggedId } = state;
  // One value serves all rows, as only one can be dragged at a time.
  const dragOffset = useAnimatedValue(0);
  // A ref, because the height is needed only when a row is dropped and a new one need not draw the
  // sheet again.
  const rowHeight = useRef(USUAL_HEIGHT);

  // Compares with the last render to catch the moment of opening. Setting state during render
  // makes React start over before anything is shown, so the rows of the last opening do not flash
  // up; `wasVisible` then matches and the loop ends. Nothing is reset on hiding, so the rows stay
  // in place while the sheet goes away.
  const [wasVisible, setWasVisible] = useState(visible);
  if (visible !== wasVisible) {
    setWasVisible(visible);
    if (visible) dispatch({ do: "open", enabled });
  }

  // Switches and typed amounts arrive as "patch" and are applied without a layout animation, which
  // would otherwise start at every key press. Other steps can move, open or fold rows, and the
  // animation has to be set up before the state changes.
  function act(step: ManageSheetStep) {
    if (step.do !== "patch") animateLayout();
    dispatch(step);
  }

  // Turns the distance dragged into a place. With a height of 56 and a gap of 8 a step is 64, so
  // the first of four rows let go 100 points down moves 1.56 steps, rounded to 2, and ends up
  // third.
  const handleDrop = (from: number, distance: number) =>
    act({ do: "move", from, to: dropPlace(from, distance, rowHeight.current + GAP, rows.length) });

  // Only the row at index 0 is given this, so its height stands for every row. After a move that
  // may be another row.
  function handleHeight(height: number) {
    rowHeight.current = height;
  }

  // Every way of closing the sheet ends up here, so this one check holds it open while saving.
  function handleClose() {
    if (saving) return;
    // Clears the mark of change, so that a second close before the next opening does not hand the
    // same rows over again.
    dispatch({ do: "handOver" });
    onClose();
    // `state` and `rows` are still those of this render: the dispatch above does not alter them,
    // so the change is seen here. All rows are sent, as the priority of each depends on its place.
    if (state.isChanged) onApply(buildWordbookLexiconUpdates(rows));
  }

  // `available` does not change while the sheet is open, so without this an added lexicon could be
  // added twice.
  const addable = available.filter(({ id }) => !addedIds.includes(id));
  return (
    <BottomSheet
      visible={visible}
      onClose={handleClose}
      label={t("core_wb_manage_title")}
      maxHeightRatio={isPhone ? 0.8 : 0.7}
      avoidKeyboard
    >
      <View style={styles.header}>
        <Text size="lg" weight="bold" accessibilityRole="header" style={styles.title}>
          {t("core_wb_manage_title")}
        </Text>
        <CloseButton
          size={36}
          iconSize={18}
          fill="surface"
          disabled={saving}
          onPress={handleClose}
          style={saving && styles.waiting}
        />
      </View>
      <SheetScroll
        scrollEnabled={draggedId === null}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.content}
      >
        <Text size="sm" color="textSecondary" lineFactor={1.4} style={styles.hint}>
          {t("core_wb_reorder_hint")}
        </Text>
        {rows.map((row, index) => (
          <ManageRow
            key={row.lexiconId}
            row={row}
            index={index}
            count={rows.length}
            isExpanded={row.lexiconId === expandedId}
            showsSwatches={row.lexiconId === swatchesId}
            isDragged={row.lexiconId === draggedId}
            dragOffset={dragOffset}
            act={act}
            onDrop={handleDrop}
            onHeight={index === 0 ? handleHeight : undefined}
            t={t}
          />
        ))}
        {addable.length > 0 ? (
          <View>
            <SectionTitle style={styles.heading}>{t("core_add_more_wordbooks")}</SectionTitle>
            <LexiconCard>
              {addable.map((lexicon, index) => (
                <LexiconRow
                  key={lexicon.id}
                  name={lexicon.name}
                  mark={<LexiconDot color={lexicon.color} />}
                  isFirst={index === 0}
                  pressedOpacity={0.7}
                  end={
                    <AnalyticsPressable
                      accessibilityRole="button"
                      accessibilityLabel={`${t("wordbook_add")} ${lexicon.name}`}
                      hitSlop={6}
                      onPress={() => act({ do: "add", lexicon })}
                      style={dimsWhenPressed(styles.add)}
                    >
                      <Plus size={16} color={colors.accent} />
                      <ControlText style={styles.addText}>{t("wordbook_add")}</ControlText>
                    </AnalyticsPressable>
                  }
                />
              ))}
            </LexiconCard>
          </View>
        ) : null}
      </SheetScroll>
    </BottomSheet>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    header: {
      flexDirection: "row",
      alignItems: "center",
      gap: spacing.md,
      paddingTop: spacing.md,
      paddingBottom: spacing.sm,
      paddingHorizontal: spacing.md,
    },
    title: { flex: 1, marginLeft: 4 },
    waiting: { opacity: 0.45 },
    content: { gap: GAP, paddingHorizontal: spacing.md },
    hint: { marginHorizontal: 4, marginBottom: 4 },
    heading: { marginTop: spacing.md, marginBottom: spacing.sm, marginHorizontal: 4 },
    add: {
      minHeight: 34,
      flexDirection: "row",
      alignItems: "center",
      gap: 4,
      paddingHorizontal: 14,
      borderRadius: radius.full,
      backgroundColor: colors.accentSubtle,
    },
    addText: {
      fontSize: typography.fontSize.sm,
      fontWeight: typography.fontWeight.bold,
      color: colors.accentDark,
    },
  });
