/*
 * Shows the wordbook part of the suggested plan: which wordbook it is, whether the learner takes
 * it, and how many words a day. The card holds no state of its own. It reads the plan and the
 * present choice, and each press goes back through choose as a partial change. Without a wordbook
 * in the plan, only the titled card remains, with no amount and nothing to adjust.
 */
import SpellCheck from "lucide-react-native/icons/spell-check";
import { View } from "react-native";
import type { GuidePlanSuggestion } from "@/features/levelTests/assessment/guideTypes";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { Tag } from "@/ui/controls/Tag";
import { Text } from "@/ui/controls/Text";
import { ChoiceRow } from "./ChoiceRow";
import { DAILY_WORDS } from "./choices";
import { GuideChips } from "./GuideChips";
import { GuidePlanAdjustment } from "./GuidePlanAdjustment";
import { PlanCard } from "./PlanCard";
import { isWordbookFixed, type PlanChoice } from "./planChoice";

/**
 * A change passed to choose carries just the fields that differ, such as { dailyGoal: 25 }, and
 * its owner must keep the others.
 */
export interface PlanPartProps {
  plan: GuidePlanSuggestion;
  choice: PlanChoice;
  choose: (change: Partial<PlanChoice>) => void;
  disabled: boolean;
}

export function WordbookCard({ plan, choice, choose, disabled }: PlanPartProps) {
  const { t } = useMobileCoreI18n();
  const title = t("guide_plan_wordbook_title");
  // Words the amount on the card and the labels of the chips alike, so the two cannot drift apart.
  const daily = (n: number) => t("guide_plan_daily_words", { n });
  if (!plan.wordbook) return <PlanCard icon={SpellCheck} tone="words" title={title} />;
  return (
    <PlanCard icon={SpellCheck} tone="words" title={title} amount={daily(choice.dailyGoal)}>
      <Wordbook plan={plan} choice={choice} choose={choose} disabled={disabled} />
      <GuidePlanAdjustment label={title} disabled={disabled}>
        <GuideChips
          inColumns
          label={title}
          options={DAILY_WORDS.map((value) => ({ value, label: daily(value) }))}
          value={choice.dailyGoal}
          onPress={(dailyGoal) => choose({ dailyGoal })}
        />
      </GuidePlanAdjustment>
    </PlanCard>
  );
}

function Wordbook({ plan, choice, choose, disabled }: PlanPartProps) {
  const { t } = useMobileCoreI18n();
  const { wordbook } = plan;
  // The check in WordbookCard does not narrow the type in here, so it is repeated before the
  // fields are read.
  if (!wordbook) return null;
  const { name, comingSoon, alreadyEnabled, knownPct } = wordbook;
  const coming = (
    <Text size="sm" color="warningText" lineFactor={1.45}>
      {t("guide_plan_wordbook_coming")}
    </Text>
  );
  // With no usable id there is nothing to choose, so the notice stands without a row. A coming
  // wordbook with an id above 0 goes on and gets a row with a badge.
  if (comingSoon && wordbook.lexiconId <= 0) return coming;
  // A fixed wordbook shows as chosen even if isWordbookChosen is false, which matches
  // confirmationOf: it sends the id in that case too. The hint about enabling is then left out.
  const isFixed = isWordbookFixed(plan);
  return (
    <View>
      <ChoiceRow
        label={name}
        isChosen={isFixed || choice.isWordbookChosen}
        isFixed={isFixed || disabled}
        tags={
          <>
            {alreadyEnabled ? <Tag tone="success" label={t("guide_plan_wordbook_enabled")} /> : null}
            {comingSoon ? <Tag label={t("guide_plan_wordbook_default_badge")} /> : null}
          </>
        }
        onPress={() => choose({ isWordbookChosen: !choice.isWordbookChosen })}
      >
        {comingSoon ? (
          coming
        ) : knownPct > 0 ? (
          <Text size="sm" color="textSecondary">
            {t("guide_wordbook_known", { pct: knownPct })}
          </Text>
        ) : null}
      </ChoiceRow>
      {isFixed ? null : (
        <Text size="xs" color="textSecondary" lineFactor={1.4}>
          {t("guide_wordbook_enable_hint")}
        </Text>
      )}
    </View>
  );
}
