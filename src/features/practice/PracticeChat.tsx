/*
 * Puts together the chat screen: the tutor's hero, the blackboard, the list of rounds, the dock
 * and the dialogs. The session handle comes from the caller and is shared by the list, the dock,
 * the board and the error banner, while this component keeps only what concerns the view, such as
 * measured heights, unread count and open dialogs. Leaving and starting a voice call both end the
 * session first, and coming back to the screen resumes it. The space kept free under the list
 * follows the dock, the recording hint and the keyboard.
 */
import { useFocusEffect, useNavigation } from "@react-navigation/native";
import { useCallback, useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { captureProductEvent } from "@/analytics/session";
import { useMicrophonePermission } from "@/audio/recorder/useMicrophonePermission";
import { BlackboardCarouselBar } from "@/features/board/BlackboardCarouselBar";
import { useLearningSpaceId } from "@/features/learningSpaces/learningSpaceId";
import { useBlackboardStore } from "@/features/practiceSession/boardStore";
import type { PracticeSessionHandle } from "@/features/practiceSession/practiceHandle";
import { resolvePersonaAvatar, resolvePersonaFigure } from "@/features/tutors/avatars";
import { useCustomPersonas } from "@/features/tutors/queries";
import { tutorAir } from "@/features/tutors/tutorAir";
import { SummaryDetailDrawer } from "@/features/voiceFeedback/SummaryDetailDrawer";
import { TranslationModal } from "@/features/words/TranslationModal";
import { useTappedWord } from "@/features/words/useTappedWord";
import { LAYOUT_MAX_WIDTHS, useDeviceClass } from "@/theme/deviceClass";
import { useTheme } from "@/theme/ThemeProvider";
import { SHEET_LIP_RADIUS, spacing } from "@/theme/tokens";
import { HeroFade } from "@/ui/HeroFade";
import { useKeyboardHeight } from "@/ui/useKeyboardHeight";
import { useLatest } from "@/ui/useLatest";
import { ChatList, type ChatListHandle } from "./ChatList";
import { FirstMeeting } from "./FirstMeeting";
import { MicPermissionDialog } from "./MicPermissionDialog";
import { PracticeDock } from "./PracticeDock";
import { PracticeErrorBanner } from "./PracticeErrorBanner";
import { PracticeHeader } from "./PracticeHeader";
import { TutorInHero } from "./TutorInHero";
import { UnreadPill } from "./UnreadPill";
import { useGreetingReveal } from "./useGreetingReveal";
import { useLearningWordSet } from "./useLearningWordSet";

/** Until the dock has been measured. */
const DOCK_HEIGHT = 60;
/** The hint to release stands above it. */
const HINT_HEIGHT = 32;

interface PracticeChatProps {
  session: PracticeSessionHandle;
  personaKey: string;
}

/** All that one sees of a chat with a tutor. */
export function PracticeChat({ session, personaKey }: PracticeChatProps) {
  const navigation = useNavigation();
  const { data: customPersonas } = useCustomPersonas();
  const learningSpaceId = useLearningSpaceId();
  const microphone = useMicrophonePermission();
  const learningSet = useLearningWordSet();
  const words = useTappedWord({ title: "Voice Practice", knownWords: learningSet });
  const greeting = useGreetingReveal(personaKey, session.rounds);
  // Used to move the list from outside: the unread pill goes to the latest round, and useReturn
  // tells it that the learner is back.
  const list = useRef<ChatListHandle>(null);
  const keyboardHeight = useKeyboardHeight();
  const insets = useSafeAreaInsets();
  // Replaced by the height the dock reports. A difference of up to 1 is ignored, so 60 stays at 61
  // but gives way to 62; this keeps rounding from causing render after render.
  const [dockHeight, setDockHeight] = useState(DOCK_HEIGHT);
  const [unread, setUnread] = useState(0);
  // While an id is set, the summary drawer takes the place of the dock; undefined brings the dock
  // back.
  const [summaryId, setSummaryId] = useState<number>();
  const [isMicDialogOpen, setIsMicDialogOpen] = useState(false);
  useReturn(session, learningSpaceId, list);

  function leave() {
    // Going back does not wait for the session to end, and a failure to end it is ignored, so
    // nobody is held on the screen.
    session.endSession().catch(() => {});
    navigation.goBack();
  }

  async function call() {
    // A blocked microphone is caught before the session is touched: the chat goes on behind the
    // dialog.
    if (microphone.isBlocked) {
      captureProductEvent({ name: "voice_session_start_result", properties: { result: "mic_denied" } });
      setIsMicDialogOpen(true);
      return;
    }
    // Unlike leave, this waits, so that the chat session has settled before the voice screen
    // opens. A failure does not stop the call.
    await session.endSession().catch(() => {});
    // A second touch, or somebody who has left meanwhile, starts no call.
    if (!navigation.isFocused()) return;
    captureProductEvent({ name: "ui_click", properties: { target: "voice_entry" } });
    navigation.navigate("VoiceRealtime", { personaKey, startImmersive: true });
  }

  const { isDark } = useTheme();
  const air = tutorAir(personaKey, customPersonas, isDark);
  const avatar = resolvePersonaAvatar(personaKey, customPersonas);
  const figure = resolvePersonaFigure(personaKey, customPersonas);
  // The large welcome figure and the small one in the hero exclude each other: the hero gets its
  // figure only when this is false and there are rounds.
  const isMeeting = greeting.isAlone && !session.showLiveTurn;
  const hintRoom = session.isRecording ? HINT_HEIGHT : 0;
  // The free space under the list, which also sets where the unread pill stands. With a dock of 60
  // it is 60 at rest and 92 while recording; with a keyboard of 300 and a bottom inset of 34 it is
  // 394.
  const room = dockHeight + hintRoom + (keyboardHeight > 0 ? keyboardHeight + insets.bottom : 0);

  return (
    <View style={[styles.screen, { backgroundColor: isMeeting ? air.page : air.disc }]}>
      <Hero
        air={air}
        personaKey={personaKey}
        onBack={leave}
        figure={session.rounds.length > 0 && !isMeeting ? figure : null}
        isLow={keyboardHeight > 0}
      />
      <Board onAnswer={session.sendBoardAnswer} />
      <View style={[styles.sheet, { backgroundColor: air.page }]}>
        <ChatList
          ref={list}
          session={session}
          avatar={avatar}
          learningSet={learningSet}
          greeting={greeting}
          welcome={
            isMeeting && keyboardHeight === 0 ? <FirstMeeting figure={figure} disc={air.disc} /> : null
          }
          onUnread={setUnread}
          onWordPress={words.lookUp}
          onOpenSummary={setSummaryId}
        />
        <PracticeErrorBanner session={session} onOpenSettings={() => void microphone.openSettings()} />
        <View style={{ height: room, pointerEvents: "none" }} />
      </View>
      <UnreadPill count={unread} bottom={room + 12} onPress={() => list.current?.goToLatest()} />
      {summaryId === undefined ? (
        <PracticeDock
          session={session}
          keyboardHeight={keyboardHeight}
          onMicBlocked={microphone.isBlocked ? () => setIsMicDialogOpen(true) : undefined}
          onVoiceCall={() => void call()}
          onHeight={(height) => setDockHeight((known) => (Math.abs(height - known) <= 1 ? known : height))}
        />
      ) : (
        <SummaryDetailDrawer summaryId={summaryId} figure={figure} onClose={() => setSummaryId(undefined)} />
      )}
      <TranslationModal {...words.card} />
      <MicPermissionDialog
        visible={isMicDialogOpen}
        onClose={() => setIsMicDialogOpen(false)}
        onOpenSettings={() => void microphone.openSettings()}
      />
    </View>
  );
}

/** Whoever comes back finds the conversation going on, and its newest round in view. */
function useReturn(
  session: Pick<PracticeSessionHandle, "resumeSession" | "loadHistory">,
  learningSpaceId: number,
  list: React.RefObject<ChatListHandle | null>,
) {
  // Tells the first focus from later ones. Only a return resumes the session and loads the history
  // again.
  const isBack = useRef(false);
  // Read through a ref so that the focus callback need not depend on session or space. If it did,
  // a changed session object would run the effect again while the screen is in focus, and count as
  // a return.
  const latest = useLatest({ session, learningSpaceId });
  const knownSpace = useRef(0);
  useFocusEffect(
    useCallback(() => {
      const { session: chat, learningSpaceId: space } = latest.current;
      // The blackboard store outlives this screen's focus, so slides of another learning space are
      // cleared. The starting value 0 means that no space is known yet, so the first focus clears
      // nothing.
      if (knownSpace.current && knownSpace.current !== space) useBlackboardStore.getState().clear();
      knownSpace.current = space;
      // The list is told first; resuming and loading then run side by side, and a failure of one
      // does not hold up the other.
      if (isBack.current) {
        list.current?.returned();
        chat.resumeSession().catch(() => {});
        chat.loadHistory().catch(() => {});
      }
      isBack.current = true;
    }, [latest, list]),
  );
}

interface HeroProps extends Pick<Parameters<typeof PracticeHeader>[0], "personaKey" | "onBack"> {
  air: ReturnType<typeof tutorAir>;
  /**
   * Null while there are no rounds or the tutor still stands in the welcome picture.
   */
  figure: ReturnType<typeof resolvePersonaFigure>;
  /** There is little room: only the buttons stay. */
  isLow: boolean;
}

function Hero({ air, personaKey, onBack, figure, isLow }: HeroProps) {
  const { top } = useSafeAreaInsets();
  const { isPhone } = useDeviceClass();
  // Fixed at the first render. A hero that began without a figure lets the later one come from the
  // front; one that began with a figure shows it without that.
  const [hasStoodLarge] = useState(figure === null);
  // With the keyboard open, only the top inset and 60 remain. Otherwise the inset counts as at
  // least 16: on a phone, an inset of 47 gives 145 and an inset of 0 gives 114.
  const height = isLow ? top + 60 : Math.max(top, 16) + (isPhone ? 98 : 104);
  return (
    <View style={{ height, paddingTop: top + spacing.sm, backgroundColor: air.lift }}>
      <HeroFade name="practice-hero" from={air.lift} to={figure ? air.disc : air.page} height={height} />
      {figure && !isLow ? (
        <TutorInHero figure={figure} size={isPhone ? 118 : 140} comesFromFront={hasStoodLarge} />
      ) : null}
      <PracticeHeader personaKey={personaKey} onBack={onBack} />
    </View>
  );
}

/**
 * Subscribes to the blackboard store here and not in PracticeChat, so a new slide renders this
 * part again without the whole chat.
 */
function Board({ onAnswer }: { onAnswer: PracticeSessionHandle["sendBoardAnswer"] }) {
  const { board, slides, newSlideEpoch } = useBlackboardStore();
  return (
    <View style={styles.board}>
      <BlackboardCarouselBar
        slides={slides}
        newSlideEpoch={newSlideEpoch}
        currentBoardVisible={board !== null}
        onAnswer={onAnswer}
      />
    </View>
  );
}

/**
 * The sheet hides what overflows, so the list is cut along its rounded upper corners and the
 * hero's colour shows beside them.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, overflow: "hidden" },
  board: {
    width: "100%",
    maxWidth: LAYOUT_MAX_WIDTHS.voiceChat + 24,
    alignSelf: "center",
    paddingHorizontal: 12,
  },
  sheet: {
    flex: 1,
    borderTopLeftRadius: SHEET_LIP_RADIUS,
    borderTopRightRadius: SHEET_LIP_RADIUS,
    overflow: "hidden",
  },
});
