/*
 * Draws the card that celebrates an unlocked badge and runs its opening from a single playback.
 * The outer component holds what must outlive a remount: the variant drawn by chance, whether the
 * card stands still, and whether a picture failed. The inner face picks the timings from these,
 * makes the playback and the matching moments, and shares both through the context. Light,
 * confetti, art, texts and ribbon then read that one clock through their timed layers, so
 * milliseconds written in different components refer to the same start.
 */
import { useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { Bracketed } from "@/features/achievements/Bracketed";
import { badgeImageSource } from "@/features/achievements/badges/catalogue";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useReduceMotion } from "@/theme/reduceMotion";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { spacing, typography } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { Played, type PlayedMotion, usePlayback } from "@/ui/moving/Played";
import { CardClockContext, Passing, Timed } from "./CardClock";
import { ConfettiStrip } from "./ConfettiStrip";
import { ContinueButton } from "./ContinueButton";
import { createCardStyles, pictureMiddle } from "./cardStyles";
import { GrowthArt } from "./GrowthArt";
import { HiddenArt, type Variant } from "./HiddenArt";
import { LightDisc, LightPlace, LightRays } from "./Light";
import { type Moments, momentsOf } from "./moments";
import type { describeUnlockedBadge } from "./unlockedBadge";

/**
 * Name, texts, picture address and the hidden flag come straight from the result type of
 * `describeUnlockedBadge`, so a field renamed there must be renamed in `CardFace` too.
 */
interface CelebrationCardProps extends ReturnType<typeof describeUnlockedBadge> {
  /** Of this badge alone. */
  uid: string;
  /**
   * Within the card only the continue button calls this.
   */
  onClose: () => void;
}

/**
 * `GrowthArt` lays out its layers in a square of its own constant, also 160, so the two numbers
 * have to change together. The light is centred by this one.
 */
const ART_SIZE = 160;

/** When things happen, in milliseconds. The light opens at `hit`, when the badge is whole. */
const TIMES = {
  growth: {
    hit: 1300,
    shake: 1280,
    confetti: 1550,
    tide: { length: 2600, texts: 1500, secretEnds: 0 },
    mint: { length: 2400, texts: 1500, secretEnds: 0 },
  },
  hidden: {
    hit: 1360,
    shake: 1740,
    confetti: 1700,
    tide: { length: 2600, texts: 1580, secretEnds: 1440 },
    mint: { length: 2900, texts: 1850, secretEnds: 1400 },
  },
};

/** Plays once when it opens. Who wants less motion finds everything in its place, also from the middle on. */
export function CelebrationCard(card: CelebrationCardProps) {
  // The initializer function runs once per mount, so later renders keep the same variant. The
  // state lives here and not in `CardFace`, because the key below can throw that component's state
  // away.
  const [variant] = useState<Variant>(() => (Math.random() < 0.5 ? "tide" : "mint"));
  const reduceMotion = useReduceMotion();
  // Goes from false to true but never back: someone who turns reduced motion off while the card is
  // open does not see it start to play.
  const [isStill, setIsStill] = useState(reduceMotion);
  // Setting state during render makes React render again at once, before the children are drawn
  // with the old value. The check of `isStill` is what ends the loop.
  if (reduceMotion && !isStill) setIsStill(true);
  // Kept above the keyed face, so a remount does not try the broken picture again. More than one
  // image may report the same failure; setting true again changes nothing.
  const [hasFailed, setHasFailed] = useState(false);
  // When `isStill` flips, the key changes from "false" to "true" and React mounts a new face. Its
  // playbacks are then created for the still card instead of going on from the middle of the old
  // ones.
  return (
    <CardFace
      key={String(isStill)}
      {...card}
      variant={variant}
      isStill={isStill}
      hasFailed={hasFailed}
      onError={() => setHasFailed(true)}
    />
  );
}

/**
 * Adds to the badge's own props what the parent has decided, so that a remounted face starts from
 * the same choices.
 */
interface CardFaceProps extends CelebrationCardProps {
  /**
   * Picks the column of `TIMES` and the extras: confetti falls with "tide", the card shakes with
   * "mint", and a hidden badge gets its ribbon only with "mint".
   */
  variant: Variant;
  /**
   * Constant for the life of one face, because it is part of the key.
   */
  isStill: boolean;
  /** A picture of the badge could not be loaded. */
  hasFailed: boolean;
  /**
   * Handed on to the art, which gives it to every picture it draws, so it may be called more than
   * once.
   */
  onError: () => void;
}

/**
 * For the still card. These stops go to `Played` directly as shares from 0 to 1 of the short fade,
 * while stops passed through `at` are written in milliseconds.
 */
const FADE: PlayedMotion = {
  opacity: [
    [0, 0],
    [1, 1],
  ],
};

/**
 * Provides the clock and is itself moved by it: the outermost `Played` brings in the whole card,
 * and the layers inside add their own motion to that. A timed layer renders nothing without the
 * context, so the provider has to enclose them.
 */
function CardFace({ variant, isStill, hasFailed, onError, ...card }: CardFaceProps) {
  const { isHidden, name, subtitle, tagline, imageUrl, uid, onClose } = card;
  const { t } = useMobileCoreI18n();
  const { isDark } = useTheme();
  const cardStyles = useThemedStyles(createCardStyles);
  const times = TIMES[isHidden ? "hidden" : "growth"];
  // The texts follow one another from `texts`. For a hidden badge with "mint" the title starts at
  // 1850, the subtitle at 1970, the tagline at 2090 and the button at 2270, which is done at 2720,
  // within the length of 2900. A later `texts` needs a longer `length`. `secretEnds` is read for
  // hidden badges alone, hence the 0 for growth.
  const { length, texts, secretEnds } = times[variant];
  // One millisecond puts the still card's clock at its end practically at once, so timed layers
  // stand in their final places while `fade` brings in the card as a whole.
  const playback = usePlayback(isStill ? 1 : length);
  // Created in both cases, since hooks must run in the same order on every render, but used only
  // when the card is still.
  const fade = usePlayback(300);
  // Built from the full length even when the card is still. While it plays, this must be the same
  // length as the playback's, or the milliseconds in the motions would no longer be real ones.
  const moments = momentsOf(length);
  // Both take the same `ArtProps`, which lets one element below serve either kind.
  const Art = isHidden ? HiddenArt : GrowthArt;
  const [blue, amber] = isDark ? ["#7DD3FC", "#FBBF24"] : ["#0284C7", "#D97706"];

  return (
    <CardClockContext value={{ playback, moments, isStill }}>
      <Played
        playback={isStill ? fade : playback}
        motion={isStill ? FADE : opening(moments, variant === "mint" ? times.shake : undefined)}
        style={cardStyles.card}
      >
        <BadgeLight kind={isHidden ? "hidden" : "growth"} hit={times.hit} />
        {variant === "tide" && <ConfettiStrip dropsAt={times.confetti} />}
        <ScrollView
          bounces={false}
          showsVerticalScrollIndicator={false}
          style={cardStyles.scroller}
          contentContainerStyle={cardStyles.content}
        >
          <Timed style={{ zIndex: 1 }} motion={({ fadeUp }) => fadeUp(150, 350)}>
            <Text style={[cardStyles.kicker, { color: isHidden ? blue : amber }]}>
              {isHidden
                ? `✨ ${t("user_badge_unlock_hidden_title")}`
                : `🏅 ${t("user_badge_unlocked_title")}`}
            </Text>
          </Timed>
          <View
            accessible
            accessibilityRole="image"
            accessibilityLabel={name}
            style={[cardStyles.picture, styles.art]}
          >
            <Art
              variant={variant}
              source={badgeImageSource(imageUrl, hasFailed)}
              uid={uid}
              onError={onError}
            />
          </View>
          <View style={{ alignSelf: "stretch" }}>
            {isHidden && (
              <Passing
                style={StyleSheet.absoluteFill}
                motion={({ at }) => ({
                  opacity: at([
                    [350, 0],
                    [650, 1],
                    [secretEnds, 1],
                    [secretEnds + 330, 0],
                  ]),
                })}
              >
                <Text aria-hidden numberOfLines={1} color="textTertiary" style={styles.secret}>
                  ???
                </Text>
              </Passing>
            )}
            <Timed motion={({ fadeUp }) => fadeUp(texts, isHidden ? 450 : 400)}>
              <Text accessibilityRole="header" numberOfLines={2} style={cardStyles.title}>
                {name}
              </Text>
            </Timed>
          </View>
          <Timed style={{ marginTop: 6 }} motion={({ fadeUp }) => fadeUp(texts + 120, 400)}>
            <Text size="xs" color="textTertiary" align="center" numberOfLines={2}>
              {subtitle}
            </Text>
          </Timed>
          {tagline !== "" && (
            <Timed style={styles.tagline} motion={({ fadeUp }) => fadeUp(texts + 240, 450)}>
              <Bracketed
                words={tagline}
                size="sm"
                color="textSecondary"
                align="center"
                lineFactor={1.5}
                numberOfLines={3}
              />
            </Timed>
          )}
        </ScrollView>
        <Timed motion={({ fadeUp }) => fadeUp(texts + 420, 450)}>
          <ContinueButton onPress={onClose} />
        </Timed>
        {isHidden && variant === "mint" && <Ribbon />}
      </Played>
    </CardClockContext>
  );
}

/** The card comes nearer; where something lands on it, it shakes. */
function opening({ at }: Moments, shake: number | undefined): PlayedMotion {
  // Path stops are time, x and y. With `shake` at 1740 the card is 3 to the left at 1793, 3 to the
  // right at 1855, 2 to the left at 1913 and at rest again at 1980. Without `shake` there is no
  // path at all.
  return {
    opacity: at([
      [0, 0],
      [280, 1],
    ]),
    scale: at([
      [0, 0.955],
      [280, 1],
    ]),
    path:
      shake === undefined
        ? undefined
        : at([
            [shake, 0, 0],
            [shake + 53, -3, 0],
            [shake + 115, 3, 0],
            [shake + 173, -2, 0],
            [shake + 240, 0, 0],
          ]),
  };
}

/** Glows from the start, and opens when the badge is whole. */
const BadgeLight = ({ kind, hit }: { kind: "growth" | "hidden"; hit: number }) => (
  <LightPlace middle={pictureMiddle(ART_SIZE)}>
    <Timed
      style={StyleSheet.absoluteFill}
      motion={({ at }) => ({
        opacity: at([
          [0, 0],
          [280, 0.6],
          [hit - 60, 0.6],
          [hit, 1],
        ]),
      })}
    >
      <LightDisc kind={kind} />
    </Timed>
    <Timed
      style={StyleSheet.absoluteFill}
      motion={({ at }) => ({
        opacity: at([
          [hit, 0],
          [hit + 120, 1],
        ]),
        scale: at([
          [hit, 0.5],
          [hit + 140, 0.82],
          [hit + 280, 0.96],
          [hit + 420, 1],
        ]),
        rotate: at([
          [hit, -16],
          [hit + 140, -6],
          [hit + 280, -1.5],
          [hit + 420, 0],
        ]),
      })}
    >
      <LightRays kind={kind} />
    </Timed>
  </LightPlace>
);

/**
 * A slanted band across the upper left corner, for a hidden badge opened with "mint". The corner
 * view cuts off the band's ends, and the slant sits on an inner view, apart from the scale that
 * the timed layer animates. It has landed at 2270, just when the continue button begins to appear,
 * so a change of `texts` for that variant concerns these numbers too.
 */
function Ribbon() {
  const { t } = useMobileCoreI18n();
  return (
    <View style={styles.corner}>
      <Timed
        style={styles.bandPlace}
        motion={({ at }) => ({
          opacity: at([
            [1950, 0],
            [2270, 1],
          ]),
          scale: at([
            [1950, 1.35],
            [2270, 1],
          ]),
        })}
      >
        <View style={styles.band}>
          <Text
            numberOfLines={1}
            adjustsFontSizeToFit
            minimumFontScale={0.8}
            allowFontScaling={false}
            style={styles.bandText}
          >
            {t("user_badge_hidden_ribbon")}
          </Text>
        </View>
      </Timed>
    </View>
  );
}

/**
 * The art and the ribbon's corner let touches through, so neither gets in the way of scrolling the
 * card.
 */
const styles = StyleSheet.create({
  art: { width: ART_SIZE, height: ART_SIZE, pointerEvents: "none" },
  secret: {
    fontFamily: "serif",
    fontSize: typography.fontSize.xxl,
    fontStyle: "italic",
    textAlign: "center",
  },
  tagline: { maxWidth: 264, marginTop: 12 },
  corner: {
    position: "absolute",
    zIndex: 2,
    top: 0,
    left: 0,
    width: 94,
    height: 94,
    overflow: "hidden",
    pointerEvents: "none",
  },
  bandPlace: { position: "absolute", top: 19, left: -34, width: 132 },
  band: { paddingVertical: spacing.xs, backgroundColor: "#0284C7", transform: [{ rotate: "-45deg" }] },
  bandText: {
    fontSize: 10,
    fontWeight: "800",
    letterSpacing: 0.8,
    textAlign: "center",
    textTransform: "uppercase",
    color: "#F0F9FF",
  },
});
