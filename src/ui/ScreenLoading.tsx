import { View } from "react-native";
import { FadeInView } from "./FadeInView";
import { OceanSpinner } from "./OceanSpinner";

/** Stands in for a screen whose code or first data is on its way; a short wait passes without a spinner. */
export function ScreenLoading() {
  return (
    <View style={{ flex: 1, alignItems: "center", justifyContent: "center" }}>
      <FadeInView delay={250} offsetY={0}>
        <OceanSpinner />
      </FadeInView>
    </View>
  );
}
