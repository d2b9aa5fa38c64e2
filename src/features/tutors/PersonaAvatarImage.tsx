import { Image, type ImageContentFit } from "expo-image";
import UserRound from "lucide-react-native/icons/user-round";
import { useState } from "react";
import { type ImageSourcePropType, type ImageStyle, type StyleProp, StyleSheet, View } from "react-native";
import { useTheme } from "@/theme/ThemeProvider";
import { Spinner } from "@/ui/controls/Spinner";

interface PersonaAvatarImageProps {
  source?: ImageSourcePropType | null;
  style?: StyleProp<ImageStyle>;
  contentFit?: ImageContentFit;
  /** of the cross-fade, in milliseconds */
  transition?: number;
  accessibilityLabel?: string;
  /** A spinner stands in the frame until the picture has come. */
  showLoading?: boolean;
}

/** A tutor's picture, or a silhouette where there is none. */
export function PersonaAvatarImage({
  source,
  style,
  contentFit = "cover",
  transition,
  accessibilityLabel,
  showLoading = false,
}: PersonaAvatarImageProps) {
  const { colors } = useTheme();
  const [failed, setFailed] = useState("");
  const [loaded, setLoaded] = useState("");
  const identity = source ? JSON.stringify(source) : "missing";
  const frame = [style, { backgroundColor: colors.gray100 }];

  if (!source || identity === failed) {
    return (
      <View
        accessible={Boolean(accessibilityLabel)}
        role="img"
        accessibilityLabel={accessibilityLabel}
        style={[frame, styles.centred]}
      >
        <UserRound size={20} color={colors.textSecondary} />
      </View>
    );
  }

  const picture = (
    <Image
      key={identity}
      source={source as number}
      contentFit={contentFit}
      transition={transition}
      accessibilityLabel={accessibilityLabel}
      onLoad={() => setLoaded(identity)}
      onError={() => setFailed(identity)}
      style={showLoading ? styles.filling : style}
    />
  );
  if (!showLoading) return picture;
  return (
    <View style={[frame, styles.centred, styles.clipped]}>
      {loaded === identity ? null : <Spinner />}
      {picture}
    </View>
  );
}

const styles = StyleSheet.create({
  centred: { alignItems: "center", justifyContent: "center" },
  clipped: { overflow: "hidden" },
  filling: { ...StyleSheet.absoluteFill },
});
