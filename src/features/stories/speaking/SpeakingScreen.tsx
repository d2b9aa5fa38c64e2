/*
 * Leads the learner from the shows to a show's episodes and on to the work on one episode. A
 * shared browser hook holds the current step, the opened show and episode and the loading state,
 * and calls the services defined here to fetch each level. The screen turns that state into a
 * title, a slide position and one of three step views.
 */
import { useNavigation } from "@react-navigation/native";
import { useLayoutEffect } from "react";
import { StyleSheet, View } from "react-native";
import { humanizeTitle } from "@/features/stories/shows/humanizeTitle";
import { StepSlideView } from "@/features/stories/shows/StepSlideView";
import type { ShowBrowserServices } from "@/features/stories/shows/showBrowser";
import { useShowBrowser } from "@/features/stories/shows/useShowBrowser";
import { type InterfaceTexts, useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { spacing } from "@/theme/tokens";
import { Spinner } from "@/ui/controls/Spinner";
import { ErrorState } from "@/ui/ErrorState";
import { Screen } from "@/ui/Screen";
import {
  fetchSpeakingEpisodes,
  fetchSpeakingExpressions,
  fetchSpeakingShows,
  type SpeakingEpisode,
  type SpeakingShow,
} from "./api";
import { EpisodesStep } from "./EpisodesStep";
import { SessionStep } from "./SessionStep";
import { ShowsStep } from "./ShowsStep";

/**
 * Takes the texts as a function, so the locale is read when an episode is opened and not when the
 * services are built.
 */
const speakingShows = (
  texts: () => InterfaceTexts,
): ShowBrowserServices<SpeakingShow, SpeakingEpisode, SpeakingEpisode> => ({
  loadShows: fetchSpeakingShows,
  // Returns a copy of the show with its episodes filled in; the listed show still has its empty
  // array.
  loadEpisodes: async (show) => ({ ...show, episodes: await fetchSpeakingEpisodes(show.slug) }),
  // Asks with episodeId, the id as the server wrote it, and not with the string id that serves as
  // a key.
  loadEpisode: async (episode) => ({
    ...episode,
    expressions: await fetchSpeakingExpressions(episode.episodeId, texts().locale),
  }),
});

/**
 * Positions from left to right in the slide view; a deeper step needs a higher number.
 */
const STEPS = { shows: 0, episodes: 1, episode: 2 };

/** Expressions of shows: first a list to learn them from, then cards to say them by heart. */
export function SpeakingScreen() {
  const { t } = useMobileCoreI18n();
  const { setOptions } = useNavigation();
  const browser = useShowBrowser(speakingShows);
  const { step, show, episode, isBusy, couldNotOpen } = browser;

  const showTitle = humanizeTitle(show?.title);
  // All three titles are built on every render and the step picks one, so the last makes sense
  // only once an episode is open. Show "Bus" and code "E2" give "Bus · E2".
  const title = {
    shows: t("nav_speaking"),
    episodes: showTitle,
    episode: `${showTitle} · ${episode?.code}`,
  }[step];
  // A layout effect, so the header has its title before the screen is painted. It runs again only
  // when the text changes.
  useLayoutEffect(() => setOptions({ title }), [setOptions, title]);

  // A step is drawn only if its data is there too; otherwise the shows appear. The keys remount a
  // step for another show or episode, so the mode and selection of one episode do not leak into
  // the next.
  return (
    <Screen bleed={["bottom"]} overlay={isBusy ? <Busy /> : null}>
      {couldNotOpen ? (
        <View style={styles.banner}>
          <ErrorState mode="banner" title={t("speaking_load_failed")} />
        </View>
      ) : null}
      <StepSlideView stepIndex={STEPS[step]}>
        {step === "episode" && episode ? (
          <SessionStep key={episode.id} show={show} episode={episode} />
        ) : step === "episodes" && show ? (
          <EpisodesStep key={show.id} episodes={show.episodes} onOpen={browser.openEpisode} />
        ) : (
          <ShowsStep {...browser} />
        )}
      </StepSlideView>
    </Screen>
  );
}

/** Lets every touch through. */
function Busy() {
  return (
    <View style={styles.busy}>
      <Spinner size="small" />
    </View>
  );
}

/**
 * The spinner lies over the content and moves nothing, while the banner sits in the layout and
 * pushes the steps down.
 */
const styles = StyleSheet.create({
  busy: {
    position: "absolute",
    top: spacing.sm,
    left: 0,
    right: 0,
    alignItems: "center",
    pointerEvents: "none",
  },
  banner: { paddingTop: spacing.sm, paddingHorizontal: spacing.md },
});
