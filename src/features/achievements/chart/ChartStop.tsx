import { useState } from "react";
import { StyleSheet, View } from "react-native";
import Svg, { Path } from "react-native-svg";
import { BadgeImage } from "@/features/achievements/badges/BadgeImage";
import { badgeImageSource } from "@/features/achievements/badges/catalogue";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { Text } from "@/ui/controls/Text";
import type { ChartClue } from "./clues";
import { type Point, sketchCircled } from "./sketch";

interface ChartStopProps {
  clue: ChartClue;
  index: number;
  pin: Point;
}

const WIDTH = 68;

/** The marker's middle stands on the pin, its label below. That of the first stop, near the edge, grows to the right. */
export function ChartStop({ clue, index, pin: [x, y] }: ChartStopProps) {
  const { t } = useMobileCoreI18n();
  const { line, revealed, solved, revealLevel } = clue;
  const [hasFailed, setHasFailed] = useState(false);
  const size = solved ? 44 : revealed ? 26 : 16;
  const label = solved
    ? t("user_chart_solved")
    : revealed
      ? t("user_chart_clue_n", { n: index + 1 })
      : `Lv.${revealLevel}`;
  const top = `${(y / 60) * 100}%` as const;
  return (
    <>
      <View
        style={[
          styles.marker,
          { left: `${x}%`, top, width: size, height: size, marginLeft: -size / 2, marginTop: -size / 2 },
        ]}
      >
        {solved ? (
          <>
            <BadgeImage
              source={badgeImageSource(line.imageUrl, hasFailed)}
              badgeKey={`${line.badgeCode}-chart-pin`}
              contentFit="contain"
              onError={() => setHasFailed(true)}
              style={styles.badge}
            />
            <Svg width={58} height={58} style={[styles.ring]}>
              <Path
                d={sketchCircled(29, 29, 25, 77)}
                fill="none"
                stroke="rgba(245,239,223,0.5)"
                strokeWidth={1.3}
                strokeLinecap="round"
              />
            </Svg>
          </>
        ) : revealed ? (
          <>
            <Svg width={26} height={26} style={[StyleSheet.absoluteFill]}>
              <Path
                d={sketchCircled(13, 13, 9.2, 100 + 17 * index)}
                fill="rgba(16,30,48,0.55)"
                stroke="#F5EFDF"
                strokeWidth={1.4}
                strokeLinecap="round"
              />
            </Svg>
            <Text style={styles.number}>{index + 1}</Text>
          </>
        ) : (
          <Svg width={16} height={16} opacity={0.6}>
            <Path
              d={sketchCircled(8, 8, 5.6, 130 + 23 * index)}
              fill="none"
              stroke="#CFE4F2"
              strokeWidth={1}
              strokeDasharray="2.4 1.9"
            />
          </Svg>
        )}
      </View>
      <View
        style={[
          styles.place,
          { top, marginTop: size / 2 + 3 },
          index > 0
            ? { left: `${x}%`, width: WIDTH, marginLeft: -WIDTH / 2 }
            : { left: 0, minWidth: `${2 * x}%`, maxWidth: WIDTH },
        ]}
      >
        <View style={[styles.tag, { transform: [{ rotate: `${((index % 5) - 2) * 1.6}deg` }] }]}>
          <Text
            numberOfLines={1}
            adjustsFontSizeToFit
            minimumFontScale={0.8}
            style={[styles.label, solved && { color: "#34D399" }]}
          >
            {label}
          </Text>
        </View>
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  marker: { position: "absolute", alignItems: "center", justifyContent: "center", pointerEvents: "none" },
  place: { position: "absolute", alignItems: "center", pointerEvents: "none" },
  badge: { width: 44, height: 44 },
  ring: { position: "absolute", top: -7, left: -7 },
  number: { fontSize: 11, fontWeight: "700", color: "#F5EFDF" },
  tag: {
    maxWidth: "100%",
    paddingHorizontal: 5,
    paddingVertical: 1,
    borderRadius: 5,
    backgroundColor: "rgba(11,22,38,0.85)",
  },
  label: { fontSize: 10, color: "#BCD6E8" },
});
