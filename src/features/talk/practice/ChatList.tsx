/*
 * Renders the rounds of a session as a scrolling list in which only a window of rows is mounted,
 * with spacers in place of the rest. Scrolling, changes of size and new rounds are reported to a
 * follower, which is made once and answers through callbacks: scroll to the end, load older
 * rounds, tell the unread count. Those callbacks go through a ref to the latest values, since the
 * follower outlives the render it was made in. The round under way is drawn apart, below the rows,
 * and is left out of them meanwhile.
 */
import { type ReactNode, type Ref, useEffect, useImperativeHandle, useRef, useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { logVoiceDebug } from "@/audio/voiceLog";
import type { Round } from "@/features/talk/conversation/round";
import type { PracticeSessionHandle } from "@/features/talk/practiceSession/practiceHandle";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { systemClock } from "@/platform/clock";
import { ArrowWalk } from "@/platform/touch/ArrowWalk";
import { useKeptPlace } from "@/platform/touch/keptPlace";
import { dismissKeyboard } from "@/platform/touch/keyboard";
import { LAYOUT_MAX_WIDTHS, useDeviceClass } from "@/theme/deviceClass";
import { spacing } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { Spinner } from "@/ui/controls/Spinner";
import { useLatest } from "@/ui/useLatest";
import type { Speaker } from "./Bubbles";
import { ChatHistorySkeleton } from "./ChatHistorySkeleton";
import { SummaryButton, TimeDivider } from "./ChatMarks";
import { type ChatFollower, createChatFollower } from "./chatFollower";
import { LiveSlot } from "./LiveSlot";
import { hasAudio, RoundBubble } from "./RoundBubble";
import { getRoundPlaybackKey, getRoundStableKey, isRoundInLiveSlot } from "./roundKeys";
import { formatTimeDividerLabel, shouldShowTimeDivider } from "./timeDivider";
import type { useGreetingReveal } from "./useGreetingReveal";
import { useRowWindow } from "./useRowWindow";

export type ChatListHandle = Pick<ChatFollower, "goToLatest" | "returned">;

interface ChatListProps {
  session: PracticeSessionHandle;
  tutor: Speaker;
  learningSet: ReadonlySet<string>;
  greeting: ReturnType<typeof useGreetingReveal>;
  /** Above a greeting that nobody has answered yet. */
  welcome?: ReactNode;
  onUnread: (count: number) => void;
  onWordPress: (word: string, context: string) => void;
  onOpenSummary: (id: number) => void;
  ref?: Ref<ChatListHandle>;
}

/** The conversation, the newest round at the bottom and the one under way below it. */
export function ChatList(props: ChatListProps) {
  const { session, tutor, learningSet, greeting, welcome, onWordPress, onOpenSummary, ref } = props;
  const { t, locale } = useMobileCoreI18n();
  const { isPhone } = useDeviceClass();
  const { rounds, showLiveTurn, isLoadingHistory, bootstrapping, historyHasMore, historyLoadingMore } =
    session;
  const { playingRoundKey, loadingRoundKey } = session;
  const scroll = useRef<ScrollView>(null);
  // One key for each round, in the same order, so `keys[place]` further down belongs to
  // `rounds[place]`. The window measures its rows by these keys as well.
  const keys = rounds.map(getRoundStableKey);
  const rows = useRowWindow(keys);
  const keptPlace = useKeptPlace(scroll, !greeting.isAlone);
  const canLoadOlder = historyHasMore && !historyLoadingMore && rounds.length > 0;

  function loadOlder() {
    // History is asked for by the `id` of the oldest round, which only stored rounds have. If the
    // first round was made on the device, nothing is loaded.
    const oldest = rounds[0]?.id;
    if (canLoadOlder && oldest) session.loadHistory(oldest).catch(() => {});
  }

  // `loadOlder` judges by the `rounds` and `canLoadOlder` of its own render. Called from the
  // render that made the follower, it would go by the list as it was then.
  const latest = useLatest({ loadOlder, onUnread: props.onUnread, showNewest: rows.showNewest });
  const [follower] = useState(() =>
    createChatFollower({
      scrollToEnd(animated) {
        // The newest rows may lie outside the window, so they are asked for before the jump;
        // otherwise it could end at the empty spacer.
        latest.current.showNewest();
        scroll.current?.scrollToEnd({ animated });
      },
      nextFrame(work) {
        const frame = requestAnimationFrame(work);
        return () => cancelAnimationFrame(frame);
      },
      after: systemClock.after,
      loadOlder: () => latest.current.loadOlder(),
      showUnread: (count) => latest.current.onUnread(count),
      log: logVoiceDebug,
    }),
  );
  useImperativeHandle(ref, () => follower, [follower]);
  useEffect(() => follower.roundsChanged(rounds), [follower, rounds]);
  useEffect(() => follower.liveTurnShown(showLiveTurn), [follower, showLiveTurn]);
  // `stop` is handed over as the cleanup, not called here: it runs when the list goes, and without
  // a `this`.
  useEffect(() => follower.stop, [follower]);

  function replay(round: Round) {
    greeting.finish();
    const { audioBase64, audioUrl, audioFrames } = round;
    void session.playRoundAudio(getRoundPlaybackKey(round), audioBase64, audioUrl, audioFrames);
  }

  // Loading counts too, so the tap area behind the greeting is gone while the sound is still on
  // its way, not just once it plays.
  const isReplaying = Boolean(playingRoundKey || loadingRoundKey);
  // A tap beside the greeting plays the last round, unless a call, a recording, a message being
  // sent, another sound or the loading of the history is in its way. A round without sound leaves
  // the tap without effect.
  function hearGreeting() {
    const last = rounds.at(-1);
    const isBusy =
      session.isPracticeActive ||
      session.isPracticeConnecting ||
      session.isRecording ||
      showLiveTurn ||
      session.textSending ||
      session.isTtsPlaying ||
      isLoadingHistory;
    if (last && !isBusy && hasAudio(last)) replay(last);
  }

  // The placeholder stands in only while there is nothing to show: a first round or a live turn
  // displaces it, even if the history is still loading.
  const isWaiting = (isLoadingHistory || bootstrapping) && rounds.length === 0 && !showLiveTurn;
  const column = isPhone ? undefined : styles.column;
  // `end` is exclusive: with 40 rounds, `first` 12 and `end` 20, the places 12 to 19 are drawn,
  // and the spacers stand for 0 to 11 and 20 to 39.
  const { first, end } = rows.span;
  return (
    <ArrowWalk fills>
      <ScrollView
        ref={scroll}
        {...keptPlace}
        style={styles.list}
        contentContainerStyle={styles.content}
        keyboardShouldPersistTaps="handled"
        scrollEventThrottle={16}
        onContentSizeChange={follower.contentResized}
        // The dock and the keyboard take room, and give it back.
        onLayout={follower.contentResized}
        onScroll={({ nativeEvent: { contentOffset, contentSize, layoutMeasurement } }) => {
          const offset = contentOffset.y;
          rows.scrolled(offset, layoutMeasurement.height);
          follower.scrolled(
            { offset, contentHeight: contentSize.height, layoutHeight: layoutMeasurement.height },
            canLoadOlder,
          );
        }}
      >
        <View style={[isWaiting && styles.waiting, column]}>
          {isWaiting ? <ChatHistorySkeleton label={t("voice_session_loading_history")} /> : null}
          {historyHasMore && !isLoadingHistory && rounds.length > 0 ? (
            <View style={styles.more}>
              {historyLoadingMore ? (
                <Spinner />
              ) : (
                <AppButton
                  title={t("core_voice_load_more")}
                  variant="ghost"
                  disabled={historyLoadingMore}
                  // Scrolling up to it loads already, which would take the focus out of sight.
                  tabIndex={-1}
                  onPress={loadOlder}
                />
              )}
            </View>
          ) : null}
        </View>
        {greeting.isAlone ? welcome : null}
        <View style={{ height: rows.above }} />
        {rounds.slice(first, end).map((round, index) => {
          // `index` counts from the start of the window, but the key, the round before and the
          // test for the last round need the place in the whole list. With `first` 12, the third
          // row drawn has place 14.
          const place = first + index;
          const key = keys[place] ?? "";
          // The live slot shows this round already; a row here would show it twice.
          if (isRoundInLiveSlot(round, session.liveTurnId, showLiveTurn, session.isTtsPlaying)) return null;
          // Compared with undefined, not tested for truth, so that a `roundSeq` of 0 is looked up
          // too.
          const summary =
            round.roundSeq === undefined ? undefined : session.roundSeqToSummaryMap.get(round.roundSeq);
          // Only the last round of the whole list can appear bit by bit, and only if it holds no
          // words of the learner.
          const isRevealed = greeting.reveals && place === rounds.length - 1 && !round.userText;
          const when = { locale, yesterday: t("core_date_yesterday") };
          return (
            <View
              key={key}
              onLayout={({ nativeEvent }) => rows.measure(key, nativeEvent.layout.height)}
              style={[styles.row, column]}
            >
              {shouldShowTimeDivider(rounds[place - 1], round) ? (
                <TimeDivider label={formatTimeDividerLabel(round.createdAt, when) || "···"} />
              ) : null}
              <RoundBubble
                round={round}
                tutor={tutor}
                learningSet={learningSet}
                cooldownTip={t("voice_cooldown_tip")}
                playingRoundKey={playingRoundKey}
                loadingRoundKey={loadingRoundKey}
                onReplay={replay}
                onWordPress={onWordPress}
                revealsGreeting={isRevealed}
                onGreetingComplete={greeting.finish}
              />
              {summary ? (
                <SummaryButton
                  label={t("core_voice_view_summary")}
                  onPress={() => {
                    dismissKeyboard();
                    onOpenSummary(summary.id);
                  }}
                />
              ) : null}
            </View>
          );
        })}
        <View style={{ height: rows.below }} />
        {showLiveTurn ? (
          <View style={[styles.row, column]}>
            <LiveSlot session={session} tutor={tutor} learningSet={learningSet} />
          </View>
        ) : null}
        {greeting.isAlone && !isReplaying ? (
          <AnalyticsPressable aria-hidden tabIndex={-1} onPress={hearGreeting} style={styles.behind} />
        ) : null}
      </ScrollView>
    </ArrowWalk>
  );
}

/**
 * `flexGrow` with `flex-end` keeps a short conversation at the bottom and has no effect once the
 * content is taller than the view. Two rows meet with 6 + 6 = 12 between them, as much as the gap
 * within a row. `behind` lies under the content, so that bubbles and buttons get their own taps
 * first.
 */
const styles = StyleSheet.create({
  list: { flex: 1 },
  content: { flexGrow: 1, justifyContent: "flex-end", paddingVertical: 12, paddingHorizontal: spacing.md },
  column: { width: "100%", maxWidth: LAYOUT_MAX_WIDTHS.voiceChat, alignSelf: "center" },
  waiting: { flexGrow: 1, justifyContent: "center" },
  more: { minHeight: 52, justifyContent: "center", alignItems: "center" },
  // The distance belongs to the row, so that its height is all that it takes.
  row: { gap: 12, paddingVertical: 6 },
  behind: { ...StyleSheet.absoluteFill, zIndex: -1 },
});
