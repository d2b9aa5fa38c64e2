/*
 * Shows a cheer that was received, with its picture or sign, its words, its sender and the hours
 * left, and lets the learner claim it. The press sends the request through useOneAtATime, whose
 * flag puts the button into its loading state. After a success the progress is refreshed and the
 * parent is told through onClaimed; after a failure neither happens, and the modal is left to the
 * parent or to onClose.
 */
import { Image } from "expo-image";
import { StyleSheet, View } from "react-native";
import { refreshProgress } from "@/features/progress/refreshProgress";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { PrimaryBar } from "@/ui/controls/PrimaryBar";
import { Text } from "@/ui/controls/Text";
import { useOneAtATime } from "@/ui/useOneAtATime";
import { claimEncouragement } from "./api";
import { CHEER_PINK } from "./CheerButton";
import { stickerIconName } from "./feedIcons";
import { Glyph } from "./Glyph";
import type { PodLabels } from "./labels";
import { PodModalShell } from "./PodModalShell";
import type { EncouragementInboxItem } from "./records";

interface ClaimModalProps {
  item: EncouragementInboxItem;
  onClose: () => void;
  onClaimed: () => void;
  L: PodLabels;
}

const HOUR = 3_600_000;
/**
 * In hours; shown when the expiry date cannot be read.
 */
const LIFETIME = 48;

/**
 * Rounds up and does not go below 1: with 90 minutes left it gives 2, and for a cheer past its
 * time still 1. An unreadable date gives NaN, which Math.max would pass on into the text, so that
 * case is caught first. It is worked out while rendering and does not tick down by itself.
 */
function hoursLeft(expiresAt: string): number {
  const left = Date.parse(expiresAt) - Date.now();
  return Number.isNaN(left) ? LIFETIME : Math.max(1, Math.ceil(left / HOUR));
}

/** A cheer that somebody has sent, and its miles. */
export function ClaimModal({ item, onClose, onClaimed, L }: ClaimModalProps) {
  const styles = useThemedStyles(createStyles);
  const [isClaiming, run] = useOneAtATime();
  const { id, icon, imageUrl, sticker, fromName, podName, xp, expiresAt } = item;
  // The sign is needed with or without a picture: alone it fills the large disc, beside a picture
  // it sits small in the corner.
  const glyph = icon ? stickerIconName(icon) : "heart";
  const finish = () => {
    // Started but not awaited, so onClaimed does not have to wait for the fresh progress.
    void refreshProgress();
    return onClaimed();
  };
  // The empty handler is the second argument of then, so it takes in a failed request but not an
  // error thrown by finish.
  const claim = () => run(() => claimEncouragement(id).then(finish, () => {}));

  return (
    <PodModalShell title={L.claimModalTitle} onClose={onClose}>
      <View style={styles.cheer}>
        {imageUrl ? (
          <View>
            <Image
              source={imageUrl}
              cachePolicy="memory-disk"
              contentFit="contain"
              accessible={false}
              aria-hidden
              style={styles.picture}
            />
            <View style={[styles.disc, styles.corner]}>
              <Glyph name={glyph} size={16} color={CHEER_PINK} />
            </View>
          </View>
        ) : (
          <View style={[styles.disc, styles.large]}>
            <Glyph name={glyph} size={36} color={CHEER_PINK} />
          </View>
        )}
        <Text size="md" weight="semibold" align="center" lineFactor={1.45}>
          {L.quoteOpen + sticker + L.quoteClose}
        </Text>
        <Text size="sm" color="textSecondary" align="center">
          {L.fromLine(fromName, podName || L.inviteSource)}
        </Text>
      </View>
      <PrimaryBar title={L.claimBtn(xp)} whenDisabled="dimmed" loading={isClaiming} onPress={claim} />
      <Text size="xs" color="textSecondary" align="center" style={{ marginTop: spacing.sm }}>
        {L.expireHint(hoursLeft(expiresAt))}
      </Text>
    </PodModalShell>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    cheer: { alignItems: "center", gap: spacing.sm, marginTop: spacing.xs, marginBottom: spacing.lg },
    picture: { width: 144, height: 144 },
    disc: { alignItems: "center", justifyContent: "center", backgroundColor: colors.pinkSubtle },
    corner: { position: "absolute", top: 0, right: -8, width: 32, height: 32, borderRadius: 16 },
    large: { width: 80, height: 80, borderRadius: 40 },
  });
