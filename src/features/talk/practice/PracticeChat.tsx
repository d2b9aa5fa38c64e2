/*
 * Assembles the chat screen for one tutor and works out, from session, board, keyboard and window
 * size, what shows where. The session arrives as a prop and is handed on to the list, dock and
 * error banner; the state kept here is about the screen. The dock floats over the chat, so it
 * reports its height back and an empty spacer of that size keeps the list clear of it. Flags
 * derived on each render send the tutor's figure to the hero or to the board, never to both. A
 * local hook picks the conversation up again on return.
 */
import { useFocusEffect, useNavigation } from "@react-navigation/native";
import { useCallback, useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import { captureProductEvent } from "@/analytics/session";
import { useMicrophonePermission } from "@/audio/recorder/useMicrophonePermission";
import { useLearningSpaceId } from "@/data/learningSpaceId";
import { type Blackboard, useBlackboardStore } from "@/features/talk/board/boardStore";
import { useBoardDeck } from "@/features/talk/board/useBoardDeck";
import type { PracticeSessionHandle } from "@/features/talk/practiceSession/practiceHandle";
import { SummaryDetailDrawer } from "@/features/talk/voiceFeedback/SummaryDetailDrawer";
import { resolvePersonaAvatar, resolvePersonaFigure } from "@/features/tutors/avatars";
import { useCustomPersonas } from "@/features/tutors/queries";
import { useAgentDisplayName } from "@/features/tutors/tutorFace/useAgentDisplayName";
import { TranslationModal } from "@/features/words/TranslationModal";
import { useTappedWord } from "@/features/words/useTappedWord";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { onAppStateChange } from "@/platform/appState";
import { useWindowSize } from "@/platform/windowSize";
import { isLowWindow, useDeviceClass } from "@/theme/deviceClass";
import { useTheme } from "@/theme/ThemeProvider";
import { SHEET_LIP_RADIUS } from "@/theme/tokens";
import { CLIPPED } from "@/ui/clipped";
import { useKeyboardHeight } from "@/ui/useKeyboardHeight";
import { useLatest } from "@/ui/useLatest";
import { ChatList, type ChatListHandle } from "./ChatList";
import { MicPermissionDialog } from "./MicPermissionDialog";
import { PracticeBoard } from "./PracticeBoard";
import { PracticeDock } from "./PracticeDock";
import { PracticeErrorBanner } from "./PracticeErrorBanner";
import { PracticeHero, useHeroHeight } from "./PracticeHero";
import { FirstMeeting } from "./tutor/FirstMeeting";
import { poseOf } from "./tutor/poseOf";
import { tutorAir } from "./tutor/tutorAir";
import { resolveTutorPoses } from "./tutor/tutorPoses";
import { UnreadPill } from "./UnreadPill";
import { useGreetingReveal } from "./useGreetingReveal";
import { useLearningWordSet } from "./useLearningWordSet";

/** Until the dock has been measured. */
const DOCK_HEIGHT = 60;
/** Nothing but the conversation has room in a lower window. */
const FLAT_WINDOW = 500;
/** The tutor's voice is louder. */
const SILENCE = 0.01;
/** The hint to release stands above it. */
const HINT_HEIGHT = 32;

interface PracticeChatProps {
  session: PracticeSessionHandle;
  personaKey: string;
}

/** All that one sees of a chat with a tutor. */
export function PracticeChat({ session, personaKey }: PracticeChatProps) {
  const navigation = useNavigation();
  const { t } = useMobileCoreI18n();
  const { data: customPersonas } = useCustomPersonas();
  const learningSpaceId = useLearningSpaceId();
  const microphone = useMicrophonePermission();
  const learningSet = useLearningWordSet();
  const words = useTappedWord({ title: "Voice Practice", knownWords: learningSet });
  const greeting = useGreetingReveal(personaKey, session.rounds);
  const list = useRef<ChatListHandle>(null);
  const keyboardHeight = useKeyboardHeight();
  // Height of the dock without the keyboard, which is added separately in dockRoom. Changes of up
  // to one point are ignored, so rounding in layout causes no needless renders: from 60, a report
  // of 61 is dropped and 62 is taken.
  const [dockHeight, setDockHeight] = useState(DOCK_HEIGHT);
  const [unread, setUnread] = useState(0);
  // Undefined means no summary is open. While one is, the drawer takes the dock's place and the
  // dock unmounts; dockHeight keeps its last value, so the list does not jump.
  const [summaryId, setSummaryId] = useState<number>();
  const [isMicDialogOpen, setIsMicDialogOpen] = useState(false);
  useReturn(session, learningSpaceId, list);

  // Goes back without waiting for the session to end, and a failure to end it is swallowed.
  function leave() {
    session.endSession().catch(() => {});
    navigation.goBack();
  }

  async function call() {
    // A blocked microphone ends the attempt here, before the chat's session is touched, so the
    // learner can carry on by text.
    if (microphone.isBlocked) {
      captureProductEvent({ name: "voice_session_start_result", properties: { result: "mic_denied" } });
      setIsMicDialogOpen(true);
      return;
    }
    // Waited for, so that the chat's session has settled before the call screen opens. A failure
    // is swallowed and does not hold the call back.
    await session.endSession().catch(() => {});
    // A second touch, or somebody who has left meanwhile, starts no call.
    if (!navigation.isFocused()) return;
    captureProductEvent({ name: "ui_click", properties: { target: "voice_entry" } });
    navigation.navigate("VoiceRealtime", { personaKey, startImmersive: true });
  }

  const { isDark } = useTheme();
  const { isPhone } = useDeviceClass();
  const { width, height } = useWindowSize();
  const deck = useBoardDeck();
  const air = tutorAir(personaKey, customPersonas, isDark);
  const avatar = resolvePersonaAvatar(personaKey, customPersonas);
  const name = useAgentDisplayName(personaKey) || t("core_voice_your_mentor");
  const poses = resolveTutorPoses(personaKey, customPersonas);
  const isTyping = keyboardHeight > 0;
  const isFlat = height < FLAT_WINDOW;
  // The first meeting lasts while the greeting stands alone: a live turn or an open board ends it.
  const isMeeting = greeting.isAlone && !session.showLiveTurn && !deck.isOpen;
  // Having rounds is not enough, because the greeting can itself be a round. During the meeting
  // this stays false, which keeps the page colour and the standing tutor away.
  const isUnderWay = session.rounds.length > 0 && !isMeeting;
  // Needs an open board, a device that is not a phone, a window at least 500 high and no keyboard.
  // If one fails, the figure goes back to the hero.
  const standsByBoard = deck.isOpen && !isPhone && !isFlat && !isTyping;
  const heroHeight = useHeroHeight(isTyping || isFlat || standsByBoard);
  // In a low window an open board takes the left half and the chat the right, unless the learner
  // is typing.
  const isBeside = isLowWindow(width, height) && deck.isOpen && !isTyping;
  const dockRoom = dockHeight + keyboardHeight;
  // Falsy when the tutor has no poses, no conversation is under way, the keyboard is up or the
  // window is flat. The places that use it turn that into null.
  const tutor = poses &&
    isUnderWay &&
    !isTyping &&
    !isFlat && {
      poses,
      pose: poseOf(session, hasAnsweredRight(deck.slides.at(-1))),
      // A function, so the playback level is read at the moment of asking and not frozen at the
      // last render. A round being replayed counts as heard whatever the level.
      isHeard: () => session.playingRoundKey !== undefined || session.getPlaybackRms() > SILENCE,
    };

  // In a flat window with the keyboard up, the board is hidden with display none instead of being
  // removed, so it stays mounted and keeps its state.
  return (
    <View style={[styles.screen, { backgroundColor: isUnderWay ? air.disc : air.page }]}>
      <PracticeHero
        air={air}
        personaKey={personaKey}
        onBack={leave}
        tutor={tutor && !standsByBoard ? tutor : null}
        height={heroHeight}
        isUnderWay={isUnderWay}
      />
      <View style={[styles.room, isBeside && styles.sideBySide]}>
        <View style={isBeside ? styles.half : isFlat && isTyping && styles.away}>
          <PracticeBoard
            deck={deck}
            onAnswer={session.sendBoardAnswer}
            height={boardHeight(height - heroHeight - dockRoom, isBeside)}
            tutor={tutor && standsByBoard ? tutor : null}
          />
        </View>
        <View style={[styles.sheet, { backgroundColor: air.page }]}>
          <View style={styles.room}>
            <ChatList
              ref={list}
              session={session}
              tutor={{ name, avatar }}
              learningSet={learningSet}
              greeting={greeting}
              welcome={
                isMeeting && poses && !isTyping && !isFlat ? (
                  <FirstMeeting figure={poses.greeting} disc={air.disc} />
                ) : null
              }
              onUnread={setUnread}
              onWordPress={words.lookUp}
              onOpenSummary={setSummaryId}
            />
            <UnreadPill count={unread} onPress={() => list.current?.goToLatest()} />
          </View>
          <PracticeErrorBanner session={session} onOpenSettings={microphone.openSettings} />
          <View style={{ height: dockRoom + (session.isRecording ? HINT_HEIGHT : 0) }} />
        </View>
      </View>
      {summaryId === undefined ? (
        <PracticeDock
          session={session}
          keyboardHeight={keyboardHeight}
          onMicBlocked={microphone.isBlocked ? () => setIsMicDialogOpen(true) : undefined}
          onVoiceCall={() => void call()}
          onHeight={(height) => setDockHeight((known) => (Math.abs(height - known) <= 1 ? known : height))}
        />
      ) : (
        <SummaryDetailDrawer
          summaryId={summaryId}
          figure={resolvePersonaFigure(personaKey, customPersonas)}
          onClose={() => setSummaryId(undefined)}
        />
      )}
      <TranslationModal {...words.card} />
      <MicPermissionDialog
        visible={isMicDialogOpen}
        onClose={() => setIsMicDialogOpen(false)}
        onOpenSettings={microphone.openSettings}
      />
    </View>
  );
}

/** Whoever comes back, from another screen or app, finds the conversation going on, and its newest round in view. */
function useReturn(
  session: Pick<PracticeSessionHandle, "resumeSession" | "loadHistory">,
  learningSpaceId: number,
  list: React.RefObject<ChatListHandle | null>,
) {
  // False until the first focus has passed. Opening the screen therefore resumes nothing; each
  // later focus does.
  const isBack = useRef(false);
  const latest = useLatest({ session, learningSpaceId });
  const knownSpace = useRef(0);
  // The callback must keep its identity: a new one would run the effect again while the screen is
  // focused, and with isBack already true that would resume the session and reload the history.
  // That is why session and space are read through latest and are not dependencies.
  useFocusEffect(
    useCallback(() => {
      // Resuming and loading history start side by side, and either may fail without stopping the
      // other.
      const goOn = () => {
        const { session: chat } = latest.current;
        list.current?.returned();
        chat.resumeSession().catch(() => {});
        chat.loadHistory().catch(() => {});
      };
      // Clears the board when the learning space changed between two focuses: 3 then 5 clears it,
      // 3 then 3 does not. The starting 0 means no space is known yet, so the first focus clears
      // nothing. The new space must be stored after the comparison.
      const { learningSpaceId: space } = latest.current;
      if (knownSpace.current && knownSpace.current !== space) useBlackboardStore.getState().clear();
      knownSpace.current = space;
      if (isBack.current) goOn();
      isBack.current = true;
      // What this returns becomes the focus effect's cleanup, so the listener belongs to the
      // focused time only, and the app becoming active does not resume a chat hidden under another
      // screen.
      return onAppStateChange((state) => {
        if (state === "active") goOn();
      });
    }, [latest, list]),
  );
}

/** The bar and the distances about an open board. */
const BOARD_FRAME = 62;

/** An open board leaves room for what is said about it, above or beside it. */
function boardHeight(free: number, isBeside: boolean): number {
  // Above the chat the board gets 60% of the free height, beside it all of it, then held between
  // 80 and 220. With 300 free, 238 remain after the frame: 143 above, 220 beside. With 150 free,
  // 88 remain and 52.8 is raised to 80. Negative room also ends at 80.
  const share = (free - BOARD_FRAME) * (isBeside ? 1 : 0.6);
  return Math.round(Math.min(220, Math.max(80, share)));
}

/**
 * Is given the deck's last slide, which is undefined for an empty deck; that, or a board without
 * blocks, counts as not answered.
 */
const hasAnsweredRight = (board?: Blackboard) =>
  board?.blocks?.some((block) => block.type === "question" && block.question?.correct === true) ?? false;

const styles = StyleSheet.create({
  screen: { flex: 1, overflow: CLIPPED },
  room: { flex: 1 },
  sideBySide: { flexDirection: "row" },
  half: { flex: 1 },
  away: { display: "none" },
  sheet: {
    flex: 1,
    borderTopLeftRadius: SHEET_LIP_RADIUS,
    borderTopRightRadius: SHEET_LIP_RADIUS,
    overflow: "hidden",
  },
});
