/*
 * Shows one tutor in a box of given size and changes from silhouette to picture to living model as
 * each becomes ready. The pictures and the model are mounted side by side while they load; their
 * reports, and two timeouts, become status actions for auditionAssetReducer, and
 * auditionPresentation turns the resulting state into what is drawn. The attempt number ties
 * reports, timers and keys together, so a retry mounts fresh children and late news from the old
 * ones is ignored. Nothing is mounted while the screen is out of focus, the app is not in front or
 * the box has no size.
 */
import { useIsFocused } from "@react-navigation/native";
import { Image } from "expo-image";
import UserRound from "lucide-react-native/icons/user-round";
import { useEffect, useReducer, useState } from "react";
import { type ImageSourcePropType, StyleSheet, View } from "react-native";
import type { AuditionPhase } from "@/features/tutors/audition/auditionRules";
import type { ShowcaseClip } from "@/features/tutors/audition/clips";
import type { TutorStagePalette } from "@/features/tutors/audition/kit/palette";
import { SHOWCASE_FIGURE_DROP, type ShowcaseTutorId } from "@/features/tutors/audition/showcase";
import { currentAppState, onAppStateChange } from "@/platform/appState";
import { systemClock } from "@/platform/clock";
import { FadeInView } from "@/ui/moving/FadeInView";
import {
  AUDITION_IMAGE_TIMEOUT_MS,
  AUDITION_MODEL_TIMEOUT_MS,
  type AuditionAssetAction,
  auditionAssetReducer,
  auditionPresentation,
  initialAuditionAssets,
} from "./auditionAssets";
import { LivingTutor } from "./LivingTutor";
import { StageFeedback } from "./StageFeedback";
import { StagePictures } from "./StagePictures";

export interface TutorAuditionStageProps {
  personaKey: string;
  name: string;
  /** the tutor, when it is one of the showcase */
  systemTutor: ShowcaseTutorId | null;
  /** the round picture of any other tutor */
  source?: ImageSourcePropType | null;
  width: number;
  height: number;
  /** across, of that picture */
  avatarSize: number;
  palette: TutorStagePalette;
  /** what the tutor says */
  clip: ShowcaseClip | undefined;
  playbackIdentity: string;
  playing: boolean;
  /** Without one the tutor is never shown speaking. */
  speakingFallbackPhase?: AuditionPhase;
  getAudioPlayedMs: () => number;
}

/** One tutor, for as long as somebody looks: pictures at first, then the living tutor. */
export function TutorAuditionStage(props: TutorAuditionStageProps) {
  const isFocused = useIsFocused();
  const isInFront = useIsInFront();
  // Leaving here unmounts ActiveStage with all its state, so on return loading begins again at
  // attempt 0, also for a tutor that had failed before.
  if (!isFocused || !isInFront || props.width <= 0 || props.height <= 0) return null;
  // Another tutor or another picture gets a fresh stage. The source is compared by its content: a
  // parent that builds an equal source object on each render keeps the same key, and loading isn't
  // restarted.
  return <ActiveStage key={`${props.personaKey} ${JSON.stringify(props.source)}`} {...props} />;
}

/**
 * Names the two states that hide the stage, so any other value counts as being in front.
 */
function useIsInFront(): boolean {
  const [state, setState] = useState(currentAppState);
  useEffect(() => onAppStateChange(setState), []);
  return state !== "background" && state !== "inactive";
}

function ActiveStage(props: TutorAuditionStageProps) {
  const { name, systemTutor, source, width, height, avatarSize, palette } = props;
  const hasModel = systemTutor !== null;
  // A showcase tutor counts as having an image even without a source, since StagePictures finds
  // the poster from the tutor's id.
  const hasImage = systemTutor !== null || Boolean(source);
  const [assets, dispatch] = useReducer(auditionAssetReducer, undefined, () =>
    initialAuditionAssets(hasModel, hasImage),
  );
  const shown = auditionPresentation(assets);
  const { attempt } = assets;
  /** the attempt whose moving picture is there */
  const [movingAttempt, setMovingAttempt] = useState(-1);
  // Attempts start at 0, so -1 matches none of them. After a retry the attempt is 1 while this
  // still holds 0, which makes the flag false again without a reset.
  const hasMotion = movingAttempt === attempt;
  // Not the same as shown.image: if the poster failed or timed out and the moving picture loads
  // afterwards, the image status stays "failed", yet there is something to show.
  const hasPicture = shown.image || hasMotion;

  type Report = Extract<AuditionAssetAction, { type: "status" }>;
  // The attempt is bound when the callback is made. A child of attempt 0 that reports after a
  // retry still sends 0, and the reducer drops it.
  const report = (resource: Report["resource"]) => (status: Report["status"]) =>
    dispatch({ type: "status", attempt, resource, status });

  // Returns a function that starts the timer and passes on what systemClock.after returns; the
  // effects below give that to React as their cleanup. Running out of time is reported like any
  // other failure, so the usual rules apply: a resource that is already ready or failed must not
  // still have a timer, or a ready one would be turned into a failed one.
  const waitsFor = (resource: Report["resource"], ms: number) => () =>
    systemClock.after(ms, () => dispatch({ type: "status", attempt, resource, status: "failed" }));
  const isModelLoading = assets.model === "loading";
  // The picture has no deadline while the model is shown, because it is unmounted then and
  // couldn't report. If the model is lost before the picture was ever ready, the picture mounts
  // again and gets a full new wait.
  const isImageAwaited = assets.image === "loading" && !shown.model;
  // The attempt is a dependency so that the timer always carries the number of the current try.
  useEffect(() => {
    if (isModelLoading) return waitsFor("model", AUDITION_MODEL_TIMEOUT_MS)();
  }, [isModelLoading, attempt]);
  // This wait is 12 seconds against 45 for the model, so a missing picture is settled long before
  // the model is given up. The retry button needs both to have stopped loading.
  useEffect(() => {
    if (isImageAwaited) return waitsFor("image", AUDITION_IMAGE_TIMEOUT_MS)();
  }, [isImageAwaited, attempt]);

  return (
    <FadeInView duration={240} offsetY={12} style={{ width, height }}>
      {/* Whichever picture there is, this is its text. */}
      <View accessible role="img" accessibilityLabel={name} style={styles.text} />
      {shown.placeholder && !hasMotion ? (
        <View aria-hidden style={styles.placeholder}>
          <View
            style={[
              styles.silhouette,
              { borderColor: palette.roundBorder, backgroundColor: palette.roundBg },
            ]}
          >
            <UserRound size={62} color={palette.tx3} />
          </View>
        </View>
      ) : null}
      {hasImage && !shown.model ? (
        <View key={attempt} style={[styles.pictures, { opacity: hasPicture ? 1 : 0 }]}>
          {systemTutor ? (
            <StagePictures
              tutor={systemTutor}
              width={width}
              height={height}
              palette={palette}
              playbackIdentity={props.playbackIdentity}
              phase={props.speakingFallbackPhase}
              onMotion={() => setMovingAttempt(attempt)}
              onStatus={report("image")}
            />
          ) : (
            <StageAvatar
              source={source}
              size={avatarSize}
              palette={palette}
              place={{ left: (width - avatarSize) / 2, top: (height - avatarSize) * 0.35 }}
              onStatus={report("image")}
            />
          )}
        </View>
      ) : null}
      {hasModel && assets.model !== "failed" ? (
        <LivingTutor
          key={`living ${attempt}`}
          personaKey={props.personaKey}
          clip={props.clip}
          playbackIdentity={props.playbackIdentity}
          playing={props.playing}
          visible={shown.model}
          top={height * (SHOWCASE_FIGURE_DROP[props.personaKey] ?? 0)}
          height={height}
          getAudioPlayedMs={props.getAudioPlayedMs}
          onStatus={report("model")}
        />
      ) : null}
      {shown.loading || shown.retry || (shown.placeholder && !hasMotion) ? (
        <StageFeedback
          name={name}
          palette={palette}
          isLoading={shown.loading}
          hasPicture={hasPicture}
          onRetry={shown.retry ? () => dispatch({ type: "retry", hasModel, hasImage }) : undefined}
        />
      ) : null}
    </FadeInView>
  );
}

interface StageAvatarProps {
  source: ImageSourcePropType | null | undefined;
  size: number;
  palette: TutorStagePalette;
  /**
   * The caller centres the picture across but sets it above the middle: a size of 200 in a box 400
   * high gives a top of 70, where the middle would be 100.
   */
  place: { left: number; top: number };
  onStatus: (status: "ready" | "failed") => void;
}

/**
 * Display and load both report "ready". Whichever comes second changes nothing, since the reducer
 * takes "ready" just from a resource that is still loading. The cast of the source is for the type
 * checker and converts nothing.
 */
const StageAvatar = ({ source, size, palette, place, onStatus }: StageAvatarProps) => (
  <Image
    source={source as number}
    contentFit="cover"
    onDisplay={() => onStatus("ready")}
    onLoad={() => onStatus("ready")}
    onError={() => onStatus("failed")}
    style={{
      position: "absolute",
      ...place,
      width: size,
      height: size,
      borderRadius: size / 2,
      borderWidth: 1,
      borderColor: palette.cellBorder,
      backgroundColor: palette.cellBg,
    }}
  />
);

const styles = StyleSheet.create({
  text: { ...StyleSheet.absoluteFill, pointerEvents: "none" },
  placeholder: {
    ...StyleSheet.absoluteFill,
    bottom: 32,
    alignItems: "center",
    justifyContent: "center",
  },
  silhouette: {
    width: 120,
    height: 144,
    borderRadius: 60,
    borderWidth: 1,
    alignItems: "center",
    justifyContent: "center",
  },
  pictures: { ...StyleSheet.absoluteFill, pointerEvents: "none" },
});
