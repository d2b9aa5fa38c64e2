import { Image } from "expo-image";
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useCustomPersonas } from "@/features/tutors/queries";
import { localizeLearnerPortrait } from "@/i18n/messages";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { AppCard } from "@/ui/controls/AppCard";
import { Text } from "@/ui/controls/Text";
import { BottomSheet } from "@/ui/sheets/BottomSheet";
import { SheetScroll } from "@/ui/sheets/SheetScroll";
import { CardFooter } from "./CardFooter";
import { resolvePersonaLook } from "./tutorLooks";

const TUTOR = 150;

/** What the tutor makes of the learner, in its own words. */
export function PortraitCard({ portrait = "", personaKey }: { portrait?: string; personaKey: string }) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const [isOpen, setIsOpen] = useState(false);
  const tutor = resolvePersonaLook("pondering", personaKey, useCustomPersonas().data);
  const title = t("profile_portrait_title");
  const text = localizeLearnerPortrait(portrait, t);
  return (
    <View>
      <View style={styles.heading}>
        <Text accessibilityRole="header" weight="bold" lineFactor={1.4} style={styles.title}>
          {title}
        </Text>
        {tutor ? (
          <View aria-hidden>
            <Image accessible={false} source={tutor as number} style={styles.tutor} />
          </View>
        ) : null}
      </View>
      <AppCard style={[styles.card, { backgroundColor: colors.accentSubtle }]}>
        {text ? (
          <>
            <Text numberOfLines={3} lineFactor={1.5}>
              {text}
            </Text>
            <CardFooter source={t("profile_portrait_source")} title={title} onOpen={() => setIsOpen(true)} />
          </>
        ) : (
          <Text size="sm" lineFactor={1.5}>
            {t("profile_portrait_empty")}
          </Text>
        )}
      </AppCard>
      <BottomSheet visible={isOpen} onClose={() => setIsOpen(false)} title={title}>
        <SheetScroll contentContainerStyle={styles.sheet}>
          <Text lineFactor={1.6}>{text}</Text>
          <Text size="xs" color="gray500">
            {t("profile_portrait_source")}
          </Text>
        </SheetScroll>
      </BottomSheet>
    </View>
  );
}

const styles = StyleSheet.create({
  heading: { flexDirection: "row", alignItems: "flex-end", marginTop: spacing.md },
  title: { flex: 1, paddingLeft: spacing.xs, paddingVertical: spacing.md, fontSize: 22, lineHeight: 30 },
  tutor: { width: TUTOR, height: TUTOR / 1.2 },
  card: { gap: 12 },
  sheet: { gap: spacing.md, paddingHorizontal: spacing.lg },
});
