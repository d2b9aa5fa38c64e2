/*
 * Keeps track of whether the board is projected and which page is in front, and draws the beam,
 * the screen, the resize grip and the projector that toggles it all. Every draw runs the slides
 * and the plan through `followBoards`, and what comes out decides what is lit. The layout of the
 * zone gives the size from which the places of projector and beam are computed. Taps, page turns
 * and the plan's choreography all write to the same projection state.
 */
import { useEffect, useEffectEvent, useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { registerCelebrationBoard } from "@/features/progress/celebrations/service";
import { useCelebrationSettings } from "@/features/progress/celebrations/settings";
import { BlackboardOverlay } from "@/features/talk/board/BlackboardOverlay";
import { BoardPager } from "@/features/talk/board/BoardPager";
import type { Blackboard } from "@/features/talk/board/boardStore";
import type { AnswerBoard } from "@/features/talk/board/useBoardAnswer";
import { useLensPulse } from "@/features/talk/call/celebration/useLensPulse";
import { useImmersiveLayout, VOICE_IMMERSIVE_LAYERS } from "@/features/talk/call/immersiveLayout";
import { useImmersiveIsDark, useVoiceImmersiveColors } from "@/features/talk/call/immersivePalette";
import { splitTone } from "@/features/talk/call/tones/splitImmersivePalette";
import type { LivePlan, PlanChangeEvent } from "@/features/tutors/planTypes";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { measureInWindow } from "@/platform/measure";
import { radius } from "@/theme/tokens";
import { type BoardResize, BoardResizeGrip } from "./BoardResizeGrip";
import { ClassicProjector, lensOffset } from "./ClassicProjector";
import { PageMarkers } from "./PageMarkers";
import { type PlanOnBoard, PlanPage } from "./PlanPage";
import { ProjectedScreen } from "./ProjectedScreen";
import { beginProjection, followBoards, pageCountOf } from "./projection";
import { computeBottomProjectorGeometry, type ScreenRect } from "./projectorGeometry";
import { FrozenSplitBeam } from "./SplitBeam";
import { createSplitScreenStyles } from "./splitScreenStyles";
import { usePlanChoreography } from "./usePlanChoreography";

/**
 * `plan` is left out of the inherited props because here it may be null, while a plan page needs
 * one.
 */
interface ProjectorBoardDockProps extends Omit<PlanOnBoard, "plan"> {
  /** all of this call, oldest first */
  slides: readonly Blackboard[];
  /**
   * A change of this number, not of the slide count, marks a new slide, so one that replaces the
   * oldest is noticed too.
   */
  newSlideEpoch: number;
  currentBoardVisible: boolean;
  plan: LivePlan | null;
  planChangeEvents: readonly PlanChangeEvent[];
  onConsumeChangesThrough: (id: number) => void;
  onOpenPlanSheet: () => void;
  onAnswer: AnswerBoard;
  /** Told whether the board is to be seen. */
  onProjectionChange: (isProjected: boolean) => void;
  screenRect: ScreenRect;
  /**
   * Distances from the right and bottom edges of the zone: in a zone 390 wide, a device of 46 with
   * `right` 16 starts at 328.
   */
  deviceAnchor: { right: number; bottom: number };
  classicDevice: { width: number; height: number };
  textScale: number;
  resize?: BoardResize;
}

/**
 * A projector beside the dock, and the board that it throws over the lower part of the call. Not in a `memo`: there,
 * React 19.2 leaves effect events with the values of the first draw, and no news of the plan would arrive.
 */
export function ProjectorBoardDock({
  slides,
  newSlideEpoch,
  currentBoardVisible,
  plan,
  lessons,
  lessonProgressCurrent,
  currentLessonId,
  planChangeEvents,
  onConsumeChangesThrough,
  onOpenPlanSheet,
  onAnswer,
  onProjectionChange,
  screenRect,
  deviceAnchor,
  classicDevice,
  textScale,
  resize,
}: ProjectorBoardDockProps) {
  const { t } = useMobileCoreI18n();
  const palette = useVoiceImmersiveColors();
  const isDark = useImmersiveIsDark();
  const tone = palette.split ?? splitTone(null, isDark);
  const { isTablet, dockDotSize } = useImmersiveLayout();
  const { mode, reduceMotion } = useCelebrationSettings();
  // Both settings must allow motion: a mode of "off" stops it, and so does the wish for less of
  // it.
  const animate = mode !== "off" && !reduceMotion;
  const [zone, setZone] = useState({ width: 0, height: 0 });
  // True while the grip is dragged. The beam then keeps its last drawing, so it need not be
  // blurred again for each step.
  const [isDragging, setIsDragging] = useState(false);

  // A new object on each draw, which does no harm, as `followBoards` compares its fields and not
  // the object.
  const boards = {
    slideCount: slides.length,
    hasPlan: plan !== null,
    newSlideEpoch,
    isVisible: currentBoardVisible,
  };
  const [known, setProjection] = useState(() => beginProjection(boards));
  const projection = followBoards(known, boards);
  // Setting state while drawing makes React draw again before any child shows the old page. It
  // comes to rest because `followBoards` hands back the same object once nothing differs; a fresh
  // copy each time would loop. With a plan and two slides, a third slide moves the front to page
  // 3, and the second pass finds nothing new.
  if (projection !== known) setProjection(projection);
  const { page } = projection;
  const hasPages = pageCountOf(boards) > 0;
  // The wish to see the board can outlast its pages, so both are needed before anything counts as
  // projected.
  const isProjected = projection.isOn && hasPages;
  // Spreads the latest state, so what was last seen of the boards is kept and a page turn cannot
  // make an old slide count as new.
  const toPage = (next: number) => setProjection((now) => ({ ...now, page: next }));

  // The effect event calls the newest callback, yet the effect depends on `isProjected` alone. A
  // parent that passes a new function on each draw therefore gets no repeated reports. The first
  // report comes after mounting, even when it is false.
  const reportProjection = useEffectEvent(onProjectionChange);
  useEffect(() => reportProjection(isProjected), [isProjected]);

  // The choreography is told what is in front. Page 0 is the plan when there is one; without a
  // plan it is the first slide, hence the check for both.
  const { lensPulse, ...choreography } = usePlanChoreography({
    events: planChangeEvents,
    onConsumeThrough: onConsumeChangesThrough,
    plan,
    animate,
    seen: isProjected ? (page === 0 && plan ? "plan" : "slide") : "nothing",
    // Switches the projector on as well as turning to page 0, so the plan comes up even when the
    // board was dark.
    onShowPlan: () => setProjection((now) => ({ ...now, isOn: true, page: 0 })),
  });

  const lensScale = useLensPulse(lensPulse, animate);

  const screen = useRef<View>(null);
  // Registers once for the life of the dock. The function looks up `screen.current` when it is
  // called, so it follows the screen as that comes and goes, and whatever the registration returns
  // becomes the effect's cleanup.
  useEffect(
    () =>
      registerCelebrationBoard(
        () =>
          new Promise((resolve) => {
            // Answers null when no screen is up, and likewise when it measures without width or
            // height, so the promise does not hang on a missing board.
            if (!screen.current) return resolve(null);
            measureInWindow(screen.current, (x, y, width, height) =>
              resolve(width > 0 && height > 0 ? { x, y, width, height } : null),
            );
          }),
      ),
    [],
  );

  // Must stay below the hooks, whose number may not change between draws. The dock remains mounted
  // here, so the projection is still followed while there are no pages.
  if (!hasPages) return null;

  const geometry = computeBottomProjectorGeometry({
    zoneW: zone.width,
    zoneH: zone.height,
    screenRect,
    deviceAnchor,
    deviceW: classicDevice.width,
    deviceH: classicDevice.height,
    screenRadius: radius.lg,
    lensOffset: lensOffset(classicDevice.width),
  });
  // Before the first layout the zone is 0 by 0, which would put the projector left of the edge, so
  // beam and projector wait. The screen needs no such wait, since its place comes straight from
  // `screenRect`.
  const isMeasured = zone.width > 0 && zone.height > 0;
  const styles = createSplitScreenStyles(tone, textScale, isTablet);
  const accent = tone.boardAccent;
  // A slide without an id goes by its index, such as `s-1`, and that key shifts if an earlier
  // slide drops out.
  const slideKeys = slides.map(({ boardId }, index) => boardId || `s-${index}`);
  // With a plan this becomes page 0 and slide `n` becomes page `n + 1`, the same order that
  // `pageCountOf` and `followBoards` count on.
  const planPage = plan && (
    <PlanPage
      {...choreography}
      plan={plan}
      lessons={lessons}
      lessonProgressCurrent={lessonProgressCurrent}
      currentLessonId={currentLessonId}
      styles={styles}
      accent={accent}
      isTablet={isTablet}
      animate={animate}
      isWordy={mode === "ui"}
      onOpenPlanSheet={onOpenPlanSheet}
    />
  );
  // Answers are taken on the newest slide alone, and there just while the current board is up; the
  // others get no handler.
  const slidePages = slides.map((slide, index) => ({
    key: slideKeys[index] ?? "",
    content: (
      <View style={zoneStyle.slide}>
        <BlackboardOverlay
          variant="slide"
          darkSurface
          board={slide}
          split={{ scale: textScale, accent }}
          onAnswer={currentBoardVisible && index === slides.length - 1 ? onAnswer : undefined}
        />
      </View>
    ),
  }));

  return (
    <View
      style={zoneStyle.zone}
      onLayout={({ nativeEvent: { layout } }) =>
        setZone({ width: Math.round(layout.width), height: Math.round(layout.height) })
      }
    >
      {isMeasured && (
        <FrozenSplitBeam
          frozen={isDragging}
          on={isProjected}
          hull={geometry.beam.hull}
          reach={geometry.beam.reach}
          lens={geometry.lens}
          width={geometry.beam.svgW}
          height={geometry.beam.svgH}
          screen={screenRect}
          tone={tone}
        />
      )}
      {isProjected && (
        <ProjectedScreen ref={screen} place={geometry.screenStyle} styles={styles}>
          <BoardPager
            page={page}
            onPage={toPage}
            style={zoneStyle.pages}
            pages={planPage ? [{ key: "plan", content: planPage }, ...slidePages] : slidePages}
          />
          <PageMarkers
            hasPlan={plan !== null}
            slideKeys={slideKeys}
            page={page}
            dotSize={dockDotSize}
            accent={accent}
            onPage={toPage}
          />
        </ProjectedScreen>
      )}
      {isProjected && resize && (
        <BoardResizeGrip rect={screenRect} resize={resize} accent={accent} onDragChange={setIsDragging} />
      )}
      {isMeasured && (
        <AnalyticsPressable
          accessibilityRole="button"
          accessibilityLabel={t("core_voice_projector_toggle")}
          accessibilityState={{ selected: isProjected }}
          hitSlop={10}
          onPress={() => setProjection((now) => ({ ...now, isOn: !now.isOn }))}
          style={({ pressed }) => [zoneStyle.device, geometry.device, pressed && zoneStyle.pressed]}
        >
          <ClassicProjector
            on={isProjected}
            width={classicDevice.width}
            palette={palette}
            tone={tone}
            lensScale={lensScale}
          />
        </AnalyticsPressable>
      )}
    </View>
  );
}

/**
 * The zone covers its whole parent, so `box-none` lets touches through to what lies beneath, while
 * the projector and the screen still receive theirs.
 */
const zoneStyle = StyleSheet.create({
  zone: {
    ...StyleSheet.absoluteFill,
    zIndex: VOICE_IMMERSIVE_LAYERS.projector,
    pointerEvents: "box-none",
  },
  pages: { flex: 1 },
  // A slide brings a margin of its own, and the screen has one.
  slide: { flex: 1, marginTop: -10, marginHorizontal: -14 },
  device: { position: "absolute" },
  pressed: { transform: [{ scale: 0.95 }] },
});
