/*
 * Draws a card with a pod's emblem, name, slogan, intro and figures beside a button to join it. It
 * keeps no state of its own: the preview comes in from above, a press calls onJoin, and busy holds
 * the button back while a request runs. An empty slogan or intro is left out along with its space.
 */
import { StyleSheet, View } from "react-native";
import { EmblemBadge } from "@/features/achievements/pods/EmblemBadge";
import type { PodLabels } from "@/features/achievements/pods/labels";
import type { PodPreview } from "@/features/achievements/pods/records";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { Text } from "@/ui/controls/Text";

interface PodPreviewCardProps {
  preview: PodPreview;
  /**
   * True during a look-up as well as during a join, since useInviteCode runs both through the same
   * runner.
   */
  busy: boolean;
  onJoin: () => void;
  L: PodLabels;
}

/** What somebody sees of a pod before they are in it. */
export function PodPreviewCard({ preview, busy, onJoin, L }: PodPreviewCardProps) {
  const styles = useThemedStyles(createStyles);
  const { name, emblem, slogan, intro, ownerName, memberCount, weeklyTotalXp } = preview;
  // alreadyMember has no say here and just changes the word on the button; whether it can be
  // pressed hangs on joinable and busy.
  const isDisabled = !preview.joinable || busy;
  // An empty owner name stays an empty string and takes the separator with it, so the last line
  // then begins with the member count. With a name, the owner line and a dot come first.
  const owner = ownerName && `${L.ownerLine(ownerName)} · `;
  return (
    <View style={styles.card}>
      <View style={styles.top}>
        <EmblemBadge emblem={emblem} size={36} />
        <View style={styles.names}>
          <Text weight="bold" numberOfLines={1}>
            {name}
          </Text>
          {slogan ? (
            <Text size="xs" color="textSecondary" numberOfLines={1}>
              {L.quoteOpen + slogan + L.quoteClose}
            </Text>
          ) : null}
        </View>
        <AppButton
          title={preview.alreadyMember ? L.joined : L.join}
          disabled={isDisabled}
          onPress={onJoin}
          style={isDisabled && { opacity: 0.5 }}
          containerStyle={{ minHeight: 44, paddingVertical: 0 }}
        />
      </View>
      {intro ? (
        <Text size="sm" color="textSecondary" numberOfLines={2} lineFactor={1.45}>
          {intro}
        </Text>
      ) : null}
      <Text size="xs" color="textSecondary">
        {`${owner}${memberCount} ${L.membersUnit(memberCount)} · ${L.weeklyTotal} ${weeklyTotalXp.toLocaleString()} ${L.xp}`}
      </Text>
    </View>
  );
}

/**
 * minWidth 0 together with flex 1 lets the names shrink below the width of their text, so a long
 * name is cut off at one line instead of pushing the button out of the row.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: {
      gap: spacing.sm,
      padding: 14,
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: radius.lg,
      backgroundColor: colors.surface,
    },
    top: { flexDirection: "row", alignItems: "center", gap: 10 },
    names: { flex: 1, minWidth: 0 },
  });
