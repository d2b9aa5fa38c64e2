import Info from "lucide-react-native/icons/info";
import Settings from "lucide-react-native/icons/settings";
import Share2 from "lucide-react-native/icons/share-2";
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { shareText } from "@/platform/outside/share";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { hitSlopForSize } from "@/theme/touch";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { IconTouchTarget } from "@/ui/controls/IconTouchTarget";
import { Text } from "@/ui/controls/Text";
import { BoxingGlove } from "@/ui/drawings/BoxingGlove";
import { showToast } from "@/ui/Toast";
import { CHEER_PINK } from "./CheerButton";
import { EmblemBadge } from "./EmblemBadge";
import { PodFeedBlock } from "./feed/PodFeedBlock";
import type { PodLabels } from "./labels";
import { MemberRow } from "./MemberRow";
import { langLabel } from "./podTexts";
import type { EncouragementInboxItem, Id, PodDetail } from "./records";
import { TotalsCard } from "./TotalsCard";

interface PodDetailViewProps {
  detail: PodDetail;
  /** the cheers in this pod that wait to be claimed */
  inbox: EncouragementInboxItem[];
  locale: string;
  retryLabel: string;
  onEncourage: (uid: Id, name: string) => void;
  onOpenClaim: (item: EncouragementInboxItem) => void;
  onOpenSettings: () => void;
  onKick: (uid: Id, name: string) => void;
  onGoReview: () => void;
  onFeedOptOut: (optOut: boolean, askedAt: number) => void;
  L: PodLabels;
}

export function PodDetailView({ detail, inbox, onOpenClaim, ...props }: PodDetailViewProps) {
  const { L, onEncourage, onKick } = props;
  const styles = useThemedStyles(createStyles);
  return (
    <View>
      <Header detail={detail} onOpenSettings={props.onOpenSettings} L={L} />
      <CheerBanner inbox={inbox} onOpenClaim={onOpenClaim} L={L} />
      <TotalsCard
        key={detail.id}
        weeklyTotalXp={detail.weeklyTotalXp}
        milestone={detail.milestone}
        onGoReview={props.onGoReview}
        L={L}
      />
      <Text weight="bold" accessibilityRole="header" style={styles.title}>
        {L.members}
      </Text>
      <View style={styles.members}>
        {detail.members.map((member, idx) => (
          <MemberRow
            key={member.uid}
            member={member}
            idx={idx}
            isOwner={detail.isOwner}
            onEncourage={onEncourage}
            onKick={onKick}
            L={L}
          />
        ))}
      </View>
      <PodFeedBlock
        // The server names levels and medals in the language in which it was asked.
        key={`${detail.id}-${detail.memberCount}-${props.locale}`}
        podId={detail.id}
        locale={props.locale}
        members={detail.members}
        onEncourage={onEncourage}
        onFeedOptOut={props.onFeedOptOut}
        retryLabel={props.retryLabel}
        L={L}
      />
    </View>
  );
}

function Header({ detail, onOpenSettings, L }: Pick<PodDetailViewProps, "detail" | "onOpenSettings" | "L">) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const [showsIntro, setShowsIntro] = useState(false);
  const { name, intro, slogan, emblem, languageCode, memberCount, maxMembers, podCode } = detail;
  const motto = slogan || (languageCode && langLabel(languageCode));

  async function share() {
    const message = L.shareText(name, podCode, "").replace(/→\s*$/, "").trim();
    // Without a share sheet the message is copied, which nobody would notice.
    const outcome = await shareText(message).catch(() => undefined);
    if (outcome === "copied") showToast(L.copiedInvite, "success");
  }

  const title = (
    <Text size="lg" weight="bold" accessibilityRole="header" numberOfLines={1} style={{ flexShrink: 1 }}>
      {name}
    </Text>
  );
  return (
    <>
      <View style={styles.header}>
        <EmblemBadge emblem={emblem} />
        <View style={styles.names}>
          {intro ? (
            <AnalyticsPressable
              accessibilityRole="button"
              accessibilityLabel={name}
              accessibilityState={{ expanded: showsIntro }}
              hitSlop={{ top: 8, bottom: 8 }}
              onPress={() => setShowsIntro(!showsIntro)}
              style={dimsWhenPressed(styles.name)}
            >
              {title}
              <Info size={16} color={showsIntro ? colors.accentDark : colors.textSecondary} />
            </AnalyticsPressable>
          ) : (
            <View style={styles.name}>{title}</View>
          )}
          <Text size="xs" color="textSecondary">
            {`${memberCount}/${maxMembers}${motto && ` · ${motto}`}`}
          </Text>
        </View>
        <View style={styles.buttons}>
          <IconTouchTarget accessibilityLabel={L.share} onPress={share}>
            <Share2 size={21} color={colors.textPrimary} />
          </IconTouchTarget>
          <IconTouchTarget accessibilityLabel={L.settings} onPress={onOpenSettings}>
            <Settings size={21} color={colors.textPrimary} />
          </IconTouchTarget>
        </View>
      </View>
      {showsIntro && intro ? (
        <Text size="sm" color="textSecondary" lineFactor={1.5} style={styles.intro}>
          {intro}
        </Text>
      ) : null}
    </>
  );
}

function CheerBanner({ inbox, onOpenClaim, L }: Pick<PodDetailViewProps, "inbox" | "onOpenClaim" | "L">) {
  const styles = useThemedStyles(createStyles);
  const [first] = inbox;
  if (!first) return null;
  const names = [...new Set(inbox.slice(0, 2).map(({ fromName }) => fromName))];
  return (
    <View style={styles.banner}>
      <View style={styles.glove}>
        <BoxingGlove size={17} color="#FFFFFF" />
      </View>
      <Text color="pinkText" numberOfLines={1} style={styles.bannerText}>
        {L.gotEncourage(names.join(L.nameJoin))}
      </Text>
      <AnalyticsPressable
        accessibilityRole="button"
        hitSlop={hitSlopForSize(36)}
        onPress={() => onOpenClaim(first)}
        style={dimsWhenPressed(styles.claim)}
      >
        <ControlText style={styles.claimText}>{L.claim}</ControlText>
      </AnalyticsPressable>
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    title: { marginTop: 20, marginBottom: spacing.sm, fontSize: 17 },
    members: { paddingVertical: 6, borderRadius: 20, backgroundColor: colors.surface },
    header: { flexDirection: "row", alignItems: "center", gap: 10, marginBottom: 12 },
    names: { flex: 1, minWidth: 0 },
    name: { flexDirection: "row", alignItems: "center", alignSelf: "flex-start", maxWidth: "100%", gap: 6 },
    buttons: { flexDirection: "row", marginRight: -11 },
    intro: {
      marginBottom: 12,
      padding: 14,
      borderRadius: radius.lg,
      overflow: "hidden",
      backgroundColor: colors.surface,
    },
    banner: {
      minHeight: 52,
      flexDirection: "row",
      alignItems: "center",
      gap: 10,
      marginBottom: 12,
      paddingHorizontal: 10,
      borderWidth: 1,
      borderColor: colors.pinkBorder,
      borderRadius: radius.lg,
      backgroundColor: colors.pinkSubtle,
    },
    glove: {
      width: 32,
      height: 32,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: 16,
      backgroundColor: CHEER_PINK,
    },
    bannerText: { flex: 1, fontSize: 13 },
    claim: {
      height: 36,
      justifyContent: "center",
      paddingHorizontal: spacing.md,
      borderRadius: 18,
      backgroundColor: CHEER_PINK,
    },
    claimText: { fontSize: 14, fontWeight: "700", color: "#FFFFFF" },
  });
