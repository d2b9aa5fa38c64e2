/*
 * Shows the version and build, and counts taps on them. The count leads to the "Debug" screen when
 * access is enabled and otherwise opens `DevPairModal`, which goes on to the same screen after
 * pairing.
 */
import { useNavigation } from "@react-navigation/native";
import { useRef, useState } from "react";
import { StyleSheet } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { deviceFacts } from "@/platform/device";
import { spacing } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { DevPairModal } from "./DevPairModal";
import { useDevAccess } from "./devAccess";

const TAPS_TO_OPEN = 7;

/** The app's version. Whoever taps it seven times comes to the developer tools, or to the question for their code. */
export function VersionFooter() {
  const { navigate } = useNavigation();
  const access = useDevAccess();
  // A ref, since counting need not draw anything. No timer clears it, so taps with long pauses
  // between them still add up.
  const taps = useRef(0);
  const [isPairing, setIsPairing] = useState(false);
  const { appVersion = "-", buildNumber, versionCode } = deviceFacts();

  function countTap() {
    taps.current += 1;
    if (taps.current < TAPS_TO_OPEN) return;
    // Starts over on reaching seven, so closing the dialog and tapping once does not open it
    // again.
    taps.current = 0;
    if (access.enabled) navigate("Debug");
    else setIsPairing(true);
  }

  return (
    <>
      <AnalyticsPressable onPress={countTap} style={styles.footer}>
        <Text size="xs" color="textSecondary" align="center">
          v{appVersion} ({buildNumber ?? versionCode ?? "-"})
        </Text>
      </AnalyticsPressable>
      <DevPairModal
        visible={isPairing}
        onClose={() => setIsPairing(false)}
        onUnlocked={() => {
          // The refresh is not awaited, so the screen opens without waiting for the result.
          void access.refresh();
          navigate("Debug");
        }}
        pair={access.pair}
      />
    </>
  );
}

const styles = StyleSheet.create({ footer: { padding: spacing.md, opacity: 0.5 } });
