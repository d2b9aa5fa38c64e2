import ChevronDown from "lucide-react-native/icons/chevron-down";
import MapPin from "lucide-react-native/icons/map-pin";
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { ReviewContext } from "@/features/words/reviewWord";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import { AudioStateIcon } from "./AudioStateIcon";
import type { AudioState } from "./cardAudio";
import type { RenderSentence } from "./ExampleLists";
import { ExampleMetaLine } from "./ExampleMetaLine";

interface OriginalContextDisclosureProps {
  context: ReviewContext;
  onSpeak?: (text: string) => void;
  audioState?: AudioState;
  renderContext?: RenderSentence;
}

const SENTENCE = { fontSize: 14, lineHeight: 23 };

const identityOf = ({ context, context_meaning, title, domain, url }: ReviewContext) =>
  JSON.stringify([context, context_meaning, title, domain, url]);

/** Where the learner first met a word; the sentence shows on request. */
export function OriginalContextDisclosure({
  context,
  onSpeak,
  audioState = "idle",
  renderContext,
}: OriginalContextDisclosureProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  // Another sentence begins closed.
  const [opened, setOpened] = useState("");
  const identity = identityOf(context);
  const isOpen = opened === identity;
  const { context: sentence = "", context_meaning, title, domain } = context;
  const source = title || domain;

  return (
    <View style={styles.section}>
      <AnalyticsPressable
        accessibilityRole="button"
        accessibilityLabel={t("core_appeared_in")}
        accessibilityState={{ expanded: isOpen }}
        onPress={() => setOpened(isOpen ? "" : identity)}
        style={dimsWhenPressed(styles.header)}
      >
        <MapPin size={12} color={colors.textTertiary} />
        <ControlText numberOfLines={1} style={styles.title}>
          {[t("core_appeared_in"), source].filter(Boolean).join("  ·  ")}
        </ControlText>
        <View style={isOpen && styles.turned}>
          <ChevronDown size={14} color={colors.textTertiary} />
        </View>
      </AnalyticsPressable>
      {isOpen ? (
        <View style={styles.body}>
          <View style={styles.row}>
            <Text style={[styles.sentence, SENTENCE]}>
              {renderContext ? (
                renderContext(sentence, SENTENCE)
              ) : (
                <Text style={[SENTENCE, styles.quoted]}>{`"${sentence}"`}</Text>
              )}
            </Text>
            {onSpeak ? (
              <AnalyticsPressable
                accessibilityRole="button"
                accessibilityLabel={t("review_speak")}
                accessibilityState={{ disabled: audioState === "loading" }}
                disabled={audioState === "loading"}
                hitSlop={8}
                onPress={() => onSpeak(sentence)}
                style={dimsWhenPressed(styles.speak, 0.6)}
              >
                <AudioStateIcon
                  state={audioState}
                  size={14}
                  color={colors.textTertiary}
                  loadingColor={colors.warningText}
                />
              </AnalyticsPressable>
            ) : null}
          </View>
          {context_meaning ? <ExampleMetaLine icon="meaning" text={context_meaning} /> : null}
        </View>
      ) : null}
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    section: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.border },
    header: { minHeight: 44, flexDirection: "row", alignItems: "center", gap: 6 },
    title: { flex: 1, fontSize: 12, fontWeight: "600", color: colors.textSecondary },
    turned: { transform: [{ rotate: "180deg" }] },
    body: {
      gap: 8,
      marginBottom: 14,
      paddingLeft: 12,
      borderLeftWidth: 2,
      borderLeftColor: colors.border,
    },
    row: { flexDirection: "row", alignItems: "flex-start", gap: 8 },
    sentence: { flex: 1 },
    quoted: { fontStyle: "italic" },
    speak: { padding: 6 },
  });
