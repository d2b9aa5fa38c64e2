import { useEffect } from "react";
import { View } from "react-native";
import { FadeInView } from "@/ui/moving/FadeInView";
import { OceanSpinner } from "./drawings/OceanSpinner";
import { countAsOnItsWay } from "./settled";

/** Stands in for a screen whose code or first data is on its way; a short wait passes without a spinner. */
export function ScreenLoading() {
  useEffect(countAsOnItsWay, []);
  return (
    <View style={{ flex: 1, alignItems: "center", justifyContent: "center" }}>
      <FadeInView delay={250} offsetY={0}>
        <OceanSpinner />
      </FadeInView>
    </View>
  );
}
