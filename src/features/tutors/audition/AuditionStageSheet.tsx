import Languages from "lucide-react-native/icons/languages";
import { useEffect, useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useWindowDeviceClass } from "@/theme/deviceClass";
import { useTheme } from "@/theme/ThemeProvider";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import { cellTapAction, nextAuditionTutor, shortTutorTagline } from "./auditionRules";
import { clipKey, speechSeconds } from "./clips";
import { AvatarStrip } from "./kit/AvatarStrip";
import { ALL_SAID, Caption } from "./kit/Caption";
import { LineCell } from "./kit/LineCell";
import { darkPalette, lightPalette, MAX_POSTER_H, TEACHER_TOP } from "./kit/palette";
import { Backdrop } from "./kit/StageGradients";
import { StageHeader } from "./kit/StageHeader";
import { createStyles } from "./kit/stageStyles";
import {
  lineLabelKey,
  lineTranslationKey,
  SHOWCASE_LINES,
  SHOWCASE_TUTORS,
  type ShowcaseLine,
  type ShowcaseTutorId,
  showcaseThumbUrl,
  showcaseTutor,
} from "./showcase";
import { SHOWCASE_CDN_BASE } from "./showcaseHost";
import { TutorOnStage } from "./stage/TutorOnStage";
import { useTutorAuditionPlayer } from "./useTutorAuditionPlayer";

const DECK_H = 267;
const FOOT_H = 96;
/** In a small window the foot leaves its empty room to the stage, and then everything scrolls. */
const LOW_FOOT_H = 56;
const FAIR_STAGE_H = 256;
const LOW_STAGE_H = 200;

interface AuditionStageSheetProps {
  initialTutor: ShowcaseTutorId;
  onClose: () => void;
  onTutorChange?: (personaKey: string) => void;
}

/** One tutor after the other says the lines that the learner picks. */
export function AuditionStageSheet({ initialTutor, onClose, onTutorChange }: AuditionStageSheetProps) {
  const { t, locale } = useMobileCoreI18n();
  const { colors, isDark } = useTheme();
  const { isTabletUp, height: windowHeight } = useWindowDeviceClass();
  const [personaKey, setPersonaKey] = useState(initialTutor);
  const [isTranslated, setIsTranslated] = useState(false);
  const [{ width, height: sheetHeight }, setSize] = useState({ width: 0, height: 0 });
  const [captionHeight, setCaptionHeight] = useState(0);
  const player = useTutorAuditionPlayer(initialTutor);

  useEffect(() => onTutorChange?.(personaKey), [personaKey]);
  useEffect(() => {
    void player.play(initialTutor, "greet");
  }, []);

  const palette = isDark ? darkPalette(personaKey, colors) : lightPalette(colors);
  const styles = createStyles(palette);
  const tutor = showcaseTutor(personaKey);
  const isOnStage = player.tutor === personaKey;
  const phase = isOnStage ? player.phase : "idle";
  const footHeight = Math.max(LOW_FOOT_H, Math.min(FOOT_H, sheetHeight - DECK_H - FAIR_STAGE_H));
  const stageHeight = Math.max(LOW_STAGE_H, sheetHeight - DECK_H - footHeight);
  const height = stageHeight + DECK_H + footHeight;
  const boxHeight = Math.max(160, Math.min(MAX_POSTER_H, stageHeight - TEACHER_TOP - 64));
  const canTranslate = !locale.toLowerCase().startsWith("en");

  function choose(next: ShowcaseTutorId) {
    if (next === personaKey && player.phase !== "idle") return;
    setPersonaKey(next);
    void player.play(next, player.line);
  }

  function tapLine(line: ShowcaseLine) {
    const action = cellTapAction(line === player.line, player.phase);
    if (action === "pause") player.pause();
    else if (action === "resume") player.resume();
    else void player.play(personaKey, line);
  }

  const cells = SHOWCASE_LINES.map((line) => {
    const seconds = speechSeconds(player.manifest?.clips[clipKey(personaKey, line)]);
    const length = seconds === undefined ? "" : t("landing_tutor_demo_sec", { n: seconds });
    const sig = line === "sig";
    const sub = sig ? [t("tutor_audition_signature"), length].filter(Boolean).join(" · ") : length;
    return (
      <LineCell
        key={line}
        palette={palette}
        label={t(lineLabelKey(personaKey, line))}
        sub={sub}
        sig={sig}
        current={line === player.line}
        phase={player.phase}
        progress={player.progress}
        onPress={() => tapLine(line)}
      />
    );
  });

  return (
    <View
      onLayout={({ nativeEvent: { layout } }) => {
        if (layout.width !== width || layout.height !== sheetHeight) setSize(layout);
      }}
      style={[
        styles.root,
        isTabletUp ? { height: Math.min(760, Math.round(windowHeight * 0.85)), flexShrink: 1 } : own.filling,
      ]}
    >
      <ScrollView
        scrollEnabled={height > sheetHeight}
        bounces={false}
        showsVerticalScrollIndicator={false}
        contentContainerStyle={{ height }}
      >
        {width > 0 ? <Backdrop palette={palette} width={width} height={height} stageH={stageHeight} /> : null}
        <View style={{ height: stageHeight, overflow: "hidden" }}>
          {width > 0 ? (
            <TutorOnStage
              personaKey={personaKey}
              name={tutor.name}
              systemTutor={personaKey}
              palette={palette}
              clip={isOnStage ? player.clip : undefined}
              playbackIdentity={player.playbackIdentity}
              playing={phase === "playing"}
              speakingFallbackPhase={phase}
              getAudioPlayedMs={player.getAudioPlayedMs}
              width={width}
              height={stageHeight}
              boxHeight={boxHeight}
              scrimHeight={190}
              coveredHeight={captionHeight}
              phase={player.phase}
              getLevel={player.getPlaybackLevel}
            />
          ) : null}
          <View
            style={own.caption}
            onLayout={({ nativeEvent }) => setCaptionHeight(nativeEvent.layout.height)}
          >
            <Caption
              phase={player.phase}
              palette={palette}
              styles={styles}
              words={player.clip?.words ?? []}
              wordIndex={player.phase === "ended" ? ALL_SAID : player.wordIndex}
              loadingText={t("landing_tutor_demo_loading", { name: tutor.name })}
              errorText={t("landing_tutor_demo_error")}
              retryText={t("landing_tutor_demo_retry")}
              translation={
                canTranslate && isTranslated ? t(lineTranslationKey(personaKey, player.line)) : undefined
              }
              swapText={`${t("landing_tutor_demo_swap")} →`}
              onRetry={() => void player.play(personaKey, player.line)}
              onSwap={() => choose(nextAuditionTutor(personaKey))}
            />
          </View>
        </View>
        <StageHeader
          palette={palette}
          styles={styles}
          name={tutor.name}
          badge={tutor.soon ? t("landing_tutor_demo_soon") : undefined}
          subtitle={`${t(tutor.voiceKey)} · ${shortTutorTagline(t(tutor.tagKey))}`}
          sound={player}
          onClose={onClose}
        />
        <View style={own.deck}>
          <ControlText style={[own.label, { color: palette.tx3 }]}>
            {t("tutor_audition_pick_tutor")}
          </ControlText>
          <AvatarStrip
            palette={palette}
            items={SHOWCASE_TUTORS.map(({ id, name, soon }) => ({
              key: id,
              label: name,
              source: { uri: showcaseThumbUrl(SHOWCASE_CDN_BASE, id) },
              selected: id === personaKey,
              badge: soon ? t("landing_tutor_demo_soon") : undefined,
              onPress: () => choose(id),
            }))}
          />
          <View style={own.linesHeader}>
            <ControlText style={[own.label, { color: palette.tx3 }]}>
              {t("tutor_audition_pick_line")}
            </ControlText>
            {canTranslate ? (
              <AnalyticsPressable
                accessibilityRole="switch"
                accessibilityLabel={t("landing_tutor_demo_show_tr")}
                accessibilityState={{ checked: isTranslated }}
                hitSlop={10}
                onPress={() => setIsTranslated(!isTranslated)}
                style={dimsWhenPressed()}
              >
                <Languages size={17} color={isTranslated ? palette.accent : palette.tx3} />
              </AnalyticsPressable>
            ) : null}
          </View>
          <View style={own.cells}>{cells}</View>
        </View>
        <View style={[own.foot, { height: footHeight }]}>
          <Text style={[own.disclaimer, { color: palette.tx3 }]}>{t("landing_tutor_demo_disclaimer")}</Text>
        </View>
      </ScrollView>
    </View>
  );
}

const own = StyleSheet.create({
  filling: { flex: 1 },
  caption: { position: "absolute", right: 22, bottom: 4, left: 22, alignItems: "center" },
  deck: { height: DECK_H, paddingHorizontal: 16, gap: 6 },
  label: { fontSize: 12, lineHeight: 17 },
  linesHeader: { flexDirection: "row", alignItems: "center", justifyContent: "space-between" },
  cells: { flexDirection: "row", flexWrap: "wrap", gap: 7 },
  foot: { justifyContent: "flex-end", paddingHorizontal: 22, paddingBottom: 12 },
  disclaimer: { fontSize: 11.5, lineHeight: 16, textAlign: "center" },
});
