import { StyleSheet, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { Text } from "@/ui/controls/Text";
import { Wordmark } from "@/ui/drawings/Wordmark";
import { Moving } from "@/ui/moving/Moving";
import { AuthLogo } from "./AuthLogo";

const SIZES = {
  full: { logo: 88, name: { width: 184, height: 35 } },
  medium: { logo: 64, name: { width: 150, height: 28 } },
  small: { logo: 44, name: { width: 120, height: 23 } },
};

interface AuthHeroProps {
  size: keyof typeof SIZES;
  /** Milliseconds that a change of the size takes. */
  motion: number;
}

/** The brand: the smaller it is, the more room there is for a form. */
export function AuthHero({ size, motion }: AuthHeroProps) {
  const { t } = useMobileCoreI18n();
  const { logo, name } = SIZES[size];
  return (
    <View style={styles.hero}>
      <Moving duration={motion}>
        <AuthLogo size={logo} />
      </Moving>
      <Moving duration={motion}>
        <Wordmark {...name} />
      </Moving>
      {size === "small" ? null : (
        <Moving duration={motion}>
          <Text size={size === "full" ? "md" : "sm"} color="textSecondary" align="center" lineFactor={1.5}>
            {t("auth_hero_tagline")}
          </Text>
        </Moving>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  hero: { alignItems: "center", gap: 12 },
});
