/*
 * Shows the reading part of the plan in one of three forms: nothing, a plain card for a fixed
 * suggestion, or a card that can be adjusted when there are candidates. Choosing a candidate sends
 * its showId to choose, and the changed choice comes back as props, from which shownShow finds the
 * show to display. Each candidate row carries its own tags and a line on how well it fits.
 */
import BookOpen from "lucide-react-native/icons/book-open";
import type { ComponentProps } from "react";
import { View } from "react-native";
import type { GuidePlanSuggestion } from "@/features/levelTests/assessment/guideTypes";
import type { MessageKey } from "@/i18n/messages";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { spacing } from "@/theme/tokens";
import { Tag } from "@/ui/controls/Tag";
import { Text } from "@/ui/controls/Text";
import { ChoiceRow } from "./ChoiceRow";
import { GuidePlanAdjustment } from "./GuidePlanAdjustment";
import { PlanCard } from "./PlanCard";
import { shownShow } from "./planChoice";
import type { PlanPartProps } from "./WordbookCard";

/**
 * Partial, so that a lookup by a plain string may yield undefined. A zone without an entry here
 * simply gets no tag.
 */
const ZONES: Partial<Record<string, { label: MessageKey; tone: ComponentProps<typeof Tag>["tone"] }>> = {
  comfort: { label: "guide_zone_comfort", tone: "info" },
  learn: { label: "guide_zone_learn", tone: "success" },
  challenge: { label: "guide_zone_challenge", tone: "warning" },
};

type Candidate = GuidePlanSuggestion["readingCandidates"][number];

export function ReadingCard({ plan, choice, choose, disabled }: PlanPartProps) {
  const { t } = useMobileCoreI18n();
  const title = t("guide_plan_reading_title");
  // May be missing, hence the optional chaining below; the weekly count then reads 0.
  const show = shownShow(plan, choice);
  const weekly = t("guide_plan_reading_weekly", { n: show?.weeklyArticles ?? 0 });
  // One element used in two places: as the amount of the plain card, and beside the title when the
  // shown show is already being read.
  const already = <Tag tone="success" label={t("guide_plan_reading_added")} />;

  // Without candidates there is nothing to choose from, so the card has no children. If there is
  // no suggestion either, the whole card is left out.
  if (plan.readingCandidates.length === 0) {
    if (!plan.reading) return null;
    // Renamed because title already holds the heading of the card; both are joined in the line
    // below the icon's row.
    const { title: name, alreadyReading } = plan.reading;
    return (
      <PlanCard
        icon={BookOpen}
        tone="reading"
        title={`${title} · ${name}`}
        amount={alreadyReading ? already : weekly}
      />
    );
  }
  // Here the weekly amount stays at the right even for a show already being read, as that tag
  // moves next to the show's name. The closing text tells what the vocabulary figure rests on, and
  // only a test gives the number itself.
  return (
    <PlanCard icon={BookOpen} tone="reading" title={title} amount={weekly}>
      <View style={{ flexDirection: "row", flexWrap: "wrap", alignItems: "center", gap: spacing.sm }}>
        <Text weight="semibold" lineFactor={1.35} style={{ flexShrink: 1, fontSize: 15 }}>
          {show?.title}
        </Text>
        {show?.alreadyReading ? already : null}
      </View>
      <GuidePlanAdjustment label={title} disabled={disabled}>
        <View role="radiogroup" accessibilityLabel={title}>
          {plan.readingCandidates.map((candidate, place) => (
            <ChoiceRow
              key={candidate.showId}
              isParted={place > 0}
              label={candidate.title}
              isChosen={candidate.showId === choice.showId}
              tags={<CandidateTags candidate={candidate} />}
              onPress={() => choose({ showId: candidate.showId })}
            >
              <Fit candidate={candidate} />
            </ChoiceRow>
          ))}
        </View>
        <Text size="xs" color="textSecondary" lineFactor={1.4}>
          {plan.vocabBasis === "test"
            ? t("guide_vocab_basis_test", { n: plan.vocabSize })
            : t(plan.vocabBasis === "self_report" ? "guide_vocab_basis_self" : "guide_vocab_basis_default")}
        </Text>
      </GuidePlanAdjustment>
    </PlanCard>
  );
}

function CandidateTags({ candidate: { isGoal, zone, alreadyReading } }: { candidate: Candidate }) {
  const { t } = useMobileCoreI18n();
  const known = ZONES[zone];
  return (
    <>
      {isGoal ? <Tag tone="accent" label={`★ ${t("guide_zone_goal")}`} /> : null}
      {known ? <Tag tone={known.tone} label={t(known.label)} /> : null}
      {alreadyReading ? <Tag tone="success" label={t("guide_plan_reading_added")} /> : null}
    </>
  );
}

/** How much of it the learner will understand, and from when on it reads smoothly. */
function Fit({ candidate: { coveragePct, unlockVocab } }: { candidate: Candidate }) {
  const { t } = useMobileCoreI18n();
  // A negative coverage is left out, while 0 is a real value and is shown; for unlockVocab it is 0
  // that is left out. Coverage 80 with unlock 0 gives one fact, and coverage -1 with unlock 0
  // gives none, so nothing is rendered.
  const facts = [
    coveragePct >= 0 && t("guide_reading_coverage", { pct: coveragePct }),
    unlockVocab !== 0 && t("guide_reading_unlock", { n: unlockVocab }),
  ].filter(Boolean);
  return facts.length > 0 ? (
    <Text size="sm" color="textSecondary" lineFactor={1.4}>
      {facts.join(" · ")}
    </Text>
  ) : null;
}
