/*
 * Shows the list of shows, the episodes of a show or the reader, as the state of the show browser
 * dictates. `readingShows` hands the browser its loaders, which go through `load`, where the
 * occasion decides whether a failure is reported. While an episode is read, its place goes both to
 * `savePlace` and back to the browser.
 */
import { useNavigation } from "@react-navigation/native";
import { useLayoutEffect } from "react";
import { StyleSheet, View } from "react-native";
import { showFailure } from "@/data/showFailure";
import { humanizeTitle } from "@/features/stories/shows/humanizeTitle";
import { StepSlideView } from "@/features/stories/shows/StepSlideView";
import type { Occasion, ShowBrowserServices } from "@/features/stories/shows/showBrowser";
import { useShowBrowser } from "@/features/stories/shows/useShowBrowser";
import { type InterfaceTexts, useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { withFailureReport } from "@/services/diagnostics/withFailureReport";
import { useTheme } from "@/theme/ThemeProvider";
import { Spinner } from "@/ui/controls/Spinner";
import { Screen } from "@/ui/Screen";
import {
  fetchReadingEpisodeContent,
  fetchReadingEpisodes,
  fetchReadingShows,
  type OpenReadingEpisode,
  type ReadingEpisodeStub,
  type ReadingShow,
} from "./api";
import { EpisodesView } from "./EpisodesView";
import { progressAt, savePlace, untilPlacesAreSaved, withOwnPlaces } from "./places";
import { ReaderView } from "./ReaderView";
import { ShowsView } from "./ShowsView";
import { recount } from "./shows";

/** What is only brought up to date fails silently. */
function load<T>(
  occasion: Occasion,
  [errorCode, operation]: [errorCode: string, operation: string],
  context: Record<string, string> | undefined,
  request: () => Promise<T>,
): Promise<T> {
  // The rejection still reaches the caller; what is left out here is the report.
  if (occasion === "refresh") return request();
  const report = { category: "api", errorCode, operation, screen: "DramaReading", context };
  return withFailureReport(report, request);
}

/**
 * Takes the texts as a function, so that language and messages are read when a request or a
 * failure needs them, not when the services are made.
 */
const readingShows = (
  texts: () => InterfaceTexts,
): ShowBrowserServices<ReadingShow, ReadingEpisodeStub, OpenReadingEpisode> => ({
  loadShows: (occasion) =>
    load(occasion, ["DRAMA_SHOWS_LOAD_FAILED", "drama_shows_load"], undefined, fetchReadingShows),
  loadEpisodes: (show, occasion) => {
    const operation = occasion === "link" ? "drama_deeplink_episodes_load" : "drama_episodes_load";
    // The fetch is passed on as a function, so `withOwnPlaces` decides when it starts. The list it
    // gives replaces the `episodes` of the show.
    return load(occasion, ["DRAMA_EPISODES_LOAD_FAILED", operation], { showId: show.id }, async () => ({
      ...show,
      episodes: await withOwnPlaces(() => fetchReadingEpisodes(show.id)),
    }));
  },
  // Counts as a tap whatever led here, so a failure is reported. The content is spread last and
  // wins over fields of the same name in the stub.
  loadEpisode: (episode) =>
    load("tap", ["DRAMA_EPISODE_LOAD_FAILED", "drama_episode_load"], { episodeId: episode.id }, async () => ({
      ...episode,
      ...(await fetchReadingEpisodeContent(episode.id, texts().locale)),
    })),
  onOpened: ({ id, lastLineIndex = 0 }) => savePlace(id, "in_progress", lastLineIndex),
  onEpisodeFailed: (failure) => showFailure(texts().t("drama_load_error"), failure),
  opensWithoutEpisodes: true,
  untilSaved: untilPlacesAreSaved,
  recount,
});

const STEPS = { shows: 0, episodes: 1, episode: 2 };

/** Scripts and books to read: first a show, then an episode, then its pages. */
export function DramaReadingScreen() {
  const { t, locale } = useMobileCoreI18n();
  const { setOptions } = useNavigation();
  const browser = useShowBrowser(readingShows);
  // The step is checked together with its data below: at `episode` without an episode, the list of
  // shows is drawn instead.
  const { step, show, episode, isBusy } = browser;

  const title = {
    shows: t("nav_drama_reading"),
    episodes: humanizeTitle(show?.title),
    episode: episode?.code,
  }[step];
  // A layout effect runs before the paint, so the header does not lag a frame behind the step.
  useLayoutEffect(() => setOptions({ title }), [setOptions, title]);

  return (
    <Screen bleed={["bottom"]} overlay={isBusy ? <Opening /> : null}>
      <StepSlideView stepIndex={STEPS[step]}>
        {step === "episode" && episode ? (
          <ReaderView
            key={episode.id}
            episode={episode}
            show={show}
            locale={locale}
            onPlace={(state, lastLineIndex) => {
              // The browser has to be told as well, or it would not hear from here how far the
              // episode has been read.
              savePlace(episode.id, state, lastLineIndex);
              browser.noteEpisode(episode.id, progressAt(state, lastLineIndex));
            }}
          />
        ) : step === "episodes" && show ? (
          <EpisodesView
            key={show.id}
            show={show}
            hasFailed={browser.haveEpisodesFailed}
            onRetry={() => browser.openShow(show)}
            onOpen={browser.openEpisode}
          />
        ) : (
          <ShowsView {...browser} />
        )}
      </StepSlideView>
    </Screen>
  );
}

/** Dims the list, whose show or episode is on its way. */
function Opening() {
  const { colors } = useTheme();
  // `80` after a six-digit hex colour is an alpha of 128 out of 255, about half.
  return (
    <View style={[styles.opening, { backgroundColor: `${colors.background}80` }]}>
      <Spinner size="large" />
    </View>
  );
}

const styles = StyleSheet.create({
  opening: { ...StyleSheet.absoluteFill, alignItems: "center", justifyContent: "center" },
});
