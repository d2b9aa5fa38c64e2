import { useQuery } from "@tanstack/react-query";
import { useEffect } from "react";
import { AT_EACH_VISIT } from "@/data/atEachVisit";
import { showFailure } from "@/data/showFailure";
import { getInvitees } from "@/features/progress/api";
import { useGamificationProfile } from "@/features/progress/queries";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { withFailureReport } from "@/services/diagnostics/withFailureReport";
import { useLatest } from "@/ui/useLatest";
import { inOrder } from "./inviteeOrder";

/** The learner's invitation, read anew at each opening; what is known of it shows at once. */
export function useInvitation() {
  const { t } = useMobileCoreI18n();
  const profile = useGamificationProfile();
  const { refetch } = profile;
  const latestT = useLatest(t);

  useEffect(() => {
    let isOpen = true;
    refetch({ cancelRefetch: false }).then(({ data, error }) => {
      const t = latestT.current;
      if (isOpen && data && error)
        showFailure(t("core_load_failed"), error, t("core_failed_to_load_profile"));
    });
    return () => {
      isOpen = false;
    };
  }, [refetch, latestT]);

  return { ...profile, invite: profile.data?.invite };
}

const LOAD = {
  category: "api",
  errorCode: "INVITEES_LOAD_FAILED",
  operation: "invitees_load",
  screen: "MeInviteFriends",
} as const;

/** Everybody who joined through the learner, read anew at each look. */
export const useInvitees = () =>
  useQuery({
    queryKey: ["invitees"],
    queryFn: async () => inOrder((await withFailureReport(LOAD, getInvitees)).list),
    ...AT_EACH_VISIT,
    staleTime: 0,
    retry: false,
  });
