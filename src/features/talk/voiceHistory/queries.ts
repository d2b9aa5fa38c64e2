import { useQuery } from "@tanstack/react-query";
import { AT_EACH_VISIT } from "@/data/atEachVisit";
import { fetchSummaryList } from "@/features/tutors/api";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";

const MOST = 20;

/** The latest conversations that were summed up, in the language of the interface: with one tutor, or with all. */
export function useSummaryHistory(personaKey: string | undefined, { enabled }: { enabled: boolean }) {
  const { locale } = useMobileCoreI18n();
  return useQuery({
    queryKey: ["summaryHistory", personaKey, locale],
    queryFn: () => fetchSummaryList({ limit: MOST, personaKey }),
    enabled,
    ...AT_EACH_VISIT,
  });
}
