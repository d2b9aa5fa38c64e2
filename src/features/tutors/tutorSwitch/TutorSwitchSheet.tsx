/*
 * Lays out a stage for the chosen tutor and, below or beside it, the cards of all tutors with a
 * footer to confirm or create. Choosing a card changes only local state, from which the palette,
 * the voice and the stage follow; the switch itself starts when the footer calls mode.onConfirm.
 * Sound is stopped before a step that leaves the chosen tutor or the sheet. Deleting passes
 * through three stages in order: the action menu, its closing, and then a confirming dialog.
 */
import { useEffect, useRef, useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { isLearningEnglish, shortTutorTagline } from "@/features/tutors/audition/auditionRules";
import { darkPalette, lightPalette, MAX_POSTER_H, TEACHER_TOP } from "@/features/tutors/audition/kit/palette";
import { Backdrop } from "@/features/tutors/audition/kit/StageGradients";
import { StageHeader } from "@/features/tutors/audition/kit/StageHeader";
import { createStyles as createStageStyles } from "@/features/tutors/audition/kit/stageStyles";
import { isShowcaseTutorId } from "@/features/tutors/audition/showcase";
import { TutorOnStage } from "@/features/tutors/audition/stage/TutorOnStage";
import type { CustomPersona } from "@/features/tutors/personasApi";
import type { TutorSwitchMode } from "@/features/tutors/sheetMode";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useWindowDeviceClass } from "@/theme/deviceClass";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { Text } from "@/ui/controls/Text";
import { ConfirmDialog } from "@/ui/sheets/ConfirmDialog";
import { showToast } from "@/ui/Toast";
import { type PersonaAction, PersonaActionSheet } from "./PersonaActionSheet";
import { StageAuditionDock } from "./StageAuditionDock";
import { StageCaption } from "./StageCaption";
import { SwitchFooter } from "./SwitchFooter";
import { TutorCardRow } from "./TutorCardRow";
import { type TutorCard, tutorCards } from "./tutorCards";
import { useCardReveal } from "./useCardReveal";
import { useTutorVoice } from "./useTutorVoice";

/** For the list of the tutors and the buttons below it. */
const LEAST_ROOM_BELOW = 190;

interface TutorSwitchSheetProps {
  /**
   * Supplies the lists, the limit and the callbacks that change data; this component sends no
   * request itself.
   */
  mode: TutorSwitchMode;
  onClose: () => void;
  /** told whose card is chosen */
  onTutorChange?: (key: string) => void;
}

/** Where learners choose whom they talk with: a stage to meet them on, and all of them below. */
export function TutorSwitchSheet({ mode, onClose, onTutorChange }: TutorSwitchSheetProps) {
  const { currentKey, personas, customPersonas, maxCustom, switching } = mode;
  const { t, locale } = useMobileCoreI18n();
  const { colors, isDark } = useTheme();
  const styles = useThemedStyles(createStyles);
  const { isTabletUp, width: windowWidth, height: windowHeight } = useWindowDeviceClass();
  // The tutor being looked at, not yet the learner's. It starts from the current one and does not
  // follow later changes of currentKey.
  const [chosenKey, setChosenKey] = useState(currentKey);
  const [hasMore, setHasMore] = useState(false);
  const [isTranslated, setIsTranslated] = useState(false);
  // Width stays 0 until the first layout, and the backdrop and the tutor are held back until then
  // because both are drawn to measured sizes.
  const [stage, setStage] = useState({ width: 0, height: 0 });
  // Reported by the dock and passed on to the tutor on stage, so the picture knows how much of it
  // the controls hide.
  const [coveredHeight, setCoveredHeight] = useState(0);
  const [isMenuOpen, setIsMenuOpen] = useState(false);
  // Kept after the dialog closes, since the title reads the name from it; isAsking alone decides
  // whether the dialog shows.
  const [toDelete, setToDelete] = useState<CustomPersona | null>(null);
  /** The question still names the tutor while it fades. */
  const [isAsking, setIsAsking] = useState(false);
  /** What has to wait until the menu has left the screen. */
  const afterMenu = useRef<(() => void) | null>(null);
  const { want, listProps, onCardLayout, onSectionLayout } = useCardReveal();

  // Also runs on mount, so the parent hears of the first key without a tap. Only a new key repeats
  // it, not a new callback.
  useEffect(() => onTutorChange?.(chosenKey), [chosenKey]);

  const isEnglishLearner = isLearningEnglish(mode.learningLanguage);
  const cards = tutorCards(personas, customPersonas, t, isEnglishLearner);
  // Undefined when the key belongs to no card, for example while it is empty; the stage then stays
  // bare and the header shows an empty name.
  const chosen = cards.find(({ key }) => key === chosenKey);
  const voice = useTutorVoice(mode, chosen);
  const { player, clipTutor, phase } = voice;

  // In the dark the palette depends on the chosen tutor, so it changes with each choice; in the
  // light it depends on the theme alone.
  const palette = isDark ? darkPalette(chosenKey, colors) : lightPalette(colors);
  const stageStyles = createStageStyles(palette);
  // On a tablet a window 800 high gives 680, and one 1000 high is capped at 760 instead of 850. A
  // phone gets 92 percent without a cap.
  const sheetHeight = isTabletUp ? Math.min(760, Math.round(windowHeight * 0.85)) : windowHeight * 0.92;
  // In a phone that lies on its side the others stand beside the stage; in half a screen it leaves them room.
  const isBeside = windowHeight < 520 && windowWidth >= 600;
  // The smallest of three limits wins. A window 844 high on a phone gives 354, from its 42
  // percent. One 400 high would be raised from 168 to 280, but the sheet of 368 less 190 for the
  // list brings it down to 178.
  const ownHeight = Math.min(
    400,
    Math.max(280, Math.round(windowHeight * 0.42)),
    sheetHeight - LEAST_ROOM_BELOW,
  );
  // Beside the list the stage stretches with the row, so its height is known only from layout;
  // above the list it is fixed in advance.
  const stageHeight = isBeside ? stage.height : ownHeight;
  const { width } = stage;
  // The upper bound is applied last, so it also wins over the minimum of 170.
  const posterHeight = Math.min(MAX_POSTER_H, Math.max(170, stageHeight - TEACHER_TOP - 12));
  // Samples offer no translation, and neither do locales such as en or en-GB, whose readers need
  // none for English lines.
  const canTranslate = clipTutor !== null && !locale.toLowerCase().startsWith("en");

  /** Whatever leaves the stage as it is falls silent first. */
  const silently =
    <Args extends unknown[]>(step: (...args: Args) => void) =>
    (...args: Args) => {
      // Stopping comes before the step, because the step may unmount the sheet or change the tutor
      // that the voice refers to. Wrapping runs nothing yet; the returned function does, and it
      // passes its arguments on.
      voice.stop();
      step(...args);
    };

  const select = (key: string) => {
    // A tap on the card already chosen returns before the voice is stopped, so what is playing
    // goes on. While a switch runs, the choice is frozen.
    if (switching || key === chosenKey) return;
    voice.stop();
    setHasMore(false);
    setChosenKey(key);
    // The scroll follows a frame later, or once the card has been measured.
    want(key);
  };

  function runMenuAction(action: PersonaAction) {
    // The menu carries no key, so its actions apply to whichever card is chosen. A tutor of the
    // house has no custom entry and nothing happens.
    const tutor = chosen?.custom;
    if (!tutor) return;
    // This toggles: while the sample is loading or playing, the same action stops it.
    if (action === "preview") voice.tapSample();
    if (action === "edit") silently(mode.onEditCustom)(tutor);
    if (action === "delete") {
      // Only stored here and run once the menu reports that it has closed, so the dialog does not
      // open over it. The closure holds on to this tutor even if the choice changes meanwhile.
      afterMenu.current = () => {
        // The tutor in use gets a warning in place of the question, so the dialog never opens for
        // it from here.
        if (tutor.id === currentKey) return showToast(t("core_voice_delete_active_mentor_warning"), "warn");
        setToDelete(tutor);
        setIsAsking(true);
      };
    }
  }

  function onMenuClosed() {
    const step = afterMenu.current;
    // Cleared before the step runs, so another closing of the menu without a delete does not ask
    // again.
    afterMenu.current = null;
    if (step) requestAnimationFrame(step);
  }

  const confirmDelete = silently(() => {
    // toDelete outlives the dialog, so isAsking is what rejects a second press while it fades.
    if (!toDelete || !isAsking) return;
    setIsAsking(false);
    // The choice returns to the current tutor before the deletion is requested; otherwise
    // chosenKey would point to a card that is about to disappear.
    if (toDelete.id === chosenKey) setChosenKey(currentKey);
    mode.onDeleteCustom(toDelete.id);
  });

  // The section named in onLayout has to match the container that the card is rendered in, because
  // its measured position is relative to that container.
  const renderCard = (card: TutorCard) => (
    <TutorCardRow
      key={card.key}
      card={card}
      isChosen={card.key === chosenKey}
      isCurrent={card.key === currentKey}
      isHalfWide={isTabletUp && !isBeside}
      onSelect={() => select(card.key)}
      onMore={() => setIsMenuOpen(true)}
      onLayout={onCardLayout(card.key, card.custom ? "custom" : "house")}
    />
  );

  // A tutor still to come shows that badge; only otherwise is a learner's own tutor marked as
  // custom.
  const badge = chosen?.soon ? t("landing_tutor_demo_soon") : chosen?.custom && t("core_voice_custom_badge");
  // The learner's own wording is shown in full, while that of the house is shortened for the
  // header.
  const tagline = chosen?.custom ? chosen.tagline : shortTutorTagline(chosen?.tagline ?? "");
  const customCards = cards.filter(({ custom }) => custom);
  // A negative maximum means no limit. With a maximum of 4, the fourth tutor makes it full; with 0
  // it is full from the start.
  const isFull = maxCustom >= 0 && customPersonas.length >= maxCustom;

  return (
    <View
      style={[
        stageStyles.root,
        isTabletUp ? { height: sheetHeight, flexShrink: 1 } : styles.filling,
        isBeside && styles.row,
      ]}
    >
      <View
        style={[styles.stage, isBeside ? styles.filling : { height: ownHeight }]}
        onLayout={({ nativeEvent }) => setStage(nativeEvent.layout)}
      >
        {width > 0 && chosen ? (
          <>
            <Backdrop palette={palette} width={width} height={stageHeight + 16} stageH={stageHeight} />
            <TutorOnStage
              personaKey={chosenKey}
              name={chosen.name}
              systemTutor={isShowcaseTutorId(chosenKey) ? chosenKey : null}
              source={isShowcaseTutorId(chosenKey) ? null : chosen.source}
              palette={palette}
              clip={voice.clip}
              playbackIdentity={player.playbackIdentity}
              playing={clipTutor !== null && phase === "playing"}
              speakingFallbackPhase={clipTutor ? phase : undefined}
              getAudioPlayedMs={player.getAudioPlayedMs}
              width={width}
              height={stageHeight}
              boxHeight={posterHeight}
              scrimHeight={hasMore ? 220 : phase === "idle" ? 96 : 170}
              coveredHeight={coveredHeight}
              phase={phase}
              getLevel={voice.getLevel}
            />
          </>
        ) : null}
        <StageAuditionDock
          palette={palette}
          caption={
            phase !== "idle" && chosen && (clipTutor || phase === "loading" || phase === "error") ? (
              <StageCaption
                name={chosen.name}
                voice={voice}
                isTranslated={canTranslate && isTranslated}
                palette={palette}
                styles={stageStyles}
              />
            ) : undefined
          }
          primary={voice.primary}
          lines={voice.lines}
          more={hasMore}
          moreLabel={t("tutor_audition_more_lines")}
          onToggleMore={() => setHasMore(!hasMore)}
          translate={
            canTranslate
              ? {
                  on: isTranslated,
                  label: t("landing_tutor_demo_show_tr"),
                  onToggle: () => setIsTranslated(!isTranslated),
                }
              : undefined
          }
          progress={player.progress}
          onHeight={setCoveredHeight}
        />
        <StageHeader
          palette={palette}
          styles={stageStyles}
          name={chosen?.name ?? ""}
          badge={badge}
          subtitle={[chosen?.accent, tagline].filter(Boolean).join(" · ")}
          sound={clipTutor ? player : undefined}
          onClose={silently(onClose)}
        />
      </View>

      <View style={styles.filling}>
        <ScrollView
          {...listProps}
          style={[styles.list, isDark && styles.raised]}
          contentContainerStyle={styles.content}
        >
          <Text accessibilityRole="header" weight="semibold" style={styles.heading}>
            {t("tutor_audition_pick_tutor")}
          </Text>
          {/* Where the cards of each section are is told within it. */}
          <View style={styles.cards} onLayout={onSectionLayout("house")}>
            {cards.filter(({ custom }) => !custom).map(renderCard)}
          </View>
          {customCards.length > 0 ? (
            <>
              <Text accessibilityRole="header" weight="semibold" style={[styles.heading, styles.second]}>
                {t("core_voice_custom_mentors")}
                {isFull ? (
                  <Text size="sm" style={styles.count}>{`  ${customPersonas.length}/${maxCustom}`}</Text>
                ) : null}
              </Text>
              <View style={styles.cards} onLayout={onSectionLayout("custom")}>
                {customCards.map(renderCard)}
              </View>
            </>
          ) : null}
        </ScrollView>

        <SwitchFooter
          chosen={chosen}
          isCurrent={chosenKey === currentKey}
          isFull={isFull}
          switching={switching}
          onCreate={silently(mode.onAddCustom)}
          onConfirm={silently(() => mode.onConfirm(chosenKey))}
        />
      </View>

      <PersonaActionSheet
        visible={isMenuOpen}
        isCustom
        isActive={chosenKey === currentKey}
        onAction={runMenuAction}
        onClose={() => setIsMenuOpen(false)}
        onClosed={onMenuClosed}
      />
      <ConfirmDialog
        visible={isAsking}
        variant="danger"
        title={t("core_voice_delete_mentor_confirm_title", { name: toDelete?.displayName ?? "" })}
        message={t("core_voice_delete_mentor_message")}
        confirmText={t("core_delete")}
        cancelText={t("core_cancel")}
        onConfirm={confirmDelete}
        onClose={() => setIsAsking(false)}
      />
    </View>
  );
}

/**
 * The filling style has several uses: in a row both the stage and the list column take it, which
 * splits the width evenly between them.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    filling: { flex: 1 },
    row: { flexDirection: "row" },
    stage: { overflow: "hidden" },
    list: { flex: 1 },
    // A dark stage has its tutor's colour, the list has not.
    raised: { backgroundColor: colors.surface, borderTopLeftRadius: 16, borderTopRightRadius: 16 },
    content: { paddingHorizontal: 16, paddingTop: 10, paddingBottom: 14 },
    heading: { marginBottom: 10, fontSize: 16 },
    second: { marginTop: 22 },
    count: { color: colors.textTertiary },
    cards: { flexDirection: "row", flexWrap: "wrap", justifyContent: "space-between", rowGap: 8 },
  });
