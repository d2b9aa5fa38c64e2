import { useEffect, useState } from "react";
import { seenOnDevice } from "@/features/achievements/seen";
import type { LeagueSeasonReceipt, LeagueSettlementReceipt, OpenLeague } from "./api";
import { useAckReceipt } from "./queries";
import { RulesModal } from "./RulesModal";
import { SeasonModal } from "./SeasonModal";
import { SettlementModal } from "./SettlementModal";
import { TierLadder } from "./TierLadder";

const seenRules = seenOnDevice("selvano_league_onboard_seen");

/** The rules come by themselves until they were closed once. */
export function useLeagueSheets() {
  const [rules, setRules] = useState<"firstVisit" | "asked">();
  const [showsTiers, setShowsTiers] = useState(false);
  // Until then a receipt would come up only to give way to the rules.
  const [isFirstVisitKnown, setIsFirstVisitKnown] = useState(false);

  useEffect(() => {
    let isHere = true;
    seenRules
      .read()
      .then(
        (seen) => isHere && seen !== 1 && setRules("firstVisit"),
        () => {},
      )
      .finally(() => isHere && setIsFirstVisitKnown(true));
    return () => {
      isHere = false;
    };
  }, []);

  return {
    rules,
    showsTiers,
    /** Receipts wait meanwhile. */
    isReading: !isFirstVisitKnown || rules !== undefined || showsTiers,
    showRules: () => setRules((before) => before ?? "asked"),
    closeRules() {
      seenRules.write(1).catch(() => {});
      setRules(undefined);
    },
    showTiers: () => setShowsTiers(true),
    closeTiers: () => setShowsTiers(false),
  };
}

interface LeagueSheetsProps {
  league: OpenLeague;
  sheets: ReturnType<typeof useLeagueSheets>;
  toggling: boolean;
  onToggleOptOut: (optOut: boolean) => void;
}

/** Of several that are due, the last one here shows first: phones show one at a time. */
export function LeagueSheets({ league, sheets, toggling, onToggleOptOut }: LeagueSheetsProps) {
  const { rules, showsTiers, isReading, closeRules, closeTiers, showTiers } = sheets;
  const { mutate: acknowledge, isPending: acking } = useAckReceipt();
  // What was acknowledged stays away while the screen is open, and in its card while that fades.
  const [closedWeek, setClosedWeek] = useState<LeagueSettlementReceipt>();
  const [closedSeason, setClosedSeason] = useState<LeagueSeasonReceipt>();
  const settlement = closedWeek ?? league.lastSettlement;
  const seasonResult = closedSeason ?? league.lastSeasonResult;
  const showsSeason = seasonResult !== undefined && !closedSeason;

  function handleAckSettlement(receipt: LeagueSettlementReceipt) {
    setClosedWeek(receipt);
    acknowledge({ weekKey: receipt.weekKey });
  }

  function handleAckSeason(receipt: LeagueSeasonReceipt) {
    setClosedSeason(receipt);
    acknowledge({ seasonId: receipt.seasonId });
  }

  return (
    <>
      {settlement && (
        <SettlementModal
          visible={!closedWeek && !showsSeason && !isReading}
          receipt={settlement}
          acking={acking}
          onAck={() => handleAckSettlement(settlement)}
        />
      )}
      {seasonResult && (
        <SeasonModal
          visible={showsSeason && !isReading}
          receipt={seasonResult}
          acking={acking}
          onAck={() => handleAckSeason(seasonResult)}
        />
      )}
      <RulesModal
        visible={rules !== undefined && !showsTiers}
        firstVisit={rules === "firstVisit"}
        week={league.week}
        onTiers={() => {
          closeRules();
          showTiers();
        }}
        onClose={closeRules}
      />
      <TierLadder
        visible={showsTiers}
        currentTier={league.my.tier}
        optOut={league.my.optOut}
        toggling={toggling}
        onToggleOptOut={onToggleOptOut}
        onClose={closeTiers}
      />
    </>
  );
}
