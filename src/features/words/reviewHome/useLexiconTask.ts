/*
 * Hands a wordbook named in the Review route's parameters to `begin`, one time per request. The
 * first effect moves the parameters into state and clears them from the route. The second waits
 * until there are options, then looks the wordbook up and passes on what it found.
 */
import { type RouteProp, useNavigation, useRoute } from "@react-navigation/native";
import type { NativeStackNavigationProp } from "@react-navigation/native-stack";
import { useEffect, useEffectEvent, useState } from "react";
import type { ReviewTabRoutes } from "@/routes";
import type { ReviewHomeOption } from "./homeOptions";

interface LexiconTask {
  id: number;
  code: string;
}

/** Somebody comes from elsewhere to review a wordbook: begins it once the wordbooks are known. */
export function useLexiconTask(
  options: ReviewHomeOption[],
  begin: (option: ReviewHomeOption | undefined) => void,
) {
  const { params } = useRoute<RouteProp<ReviewTabRoutes, "Review">>();
  const { setParams } = useNavigation<NativeStackNavigationProp<ReviewTabRoutes, "Review">>();
  const [task, setTask] = useState<LexiconTask | null>(null);

  useEffect(() => {
    const { startTaskLexiconId: id, startTaskLexiconCode: code } = params ?? {};
    if (id === undefined && !code) return;
    // A request with a code alone gets NaN as its id, which equals no `lexicon_id`, so the search
    // goes on to the code.
    setTask({ id: Number(id), code: code ?? "" });
    // Whoever comes back later does not start it again.
    setParams({ startTaskLexiconId: undefined, startTaskLexiconCode: undefined });
  }, [params, setParams]);

  const isKnown = options.length > 0;
  // As an effect event it sees the newest `options` and `begin` without making them dependencies.
  // The task is cleared before `begin` runs, so later options do not start it again. Where neither
  // id nor code matches, `begin` receives undefined.
  const take = useEffectEvent(({ id, code }: LexiconTask) => {
    setTask(null);
    begin(
      options.find(({ lexicon_id }) => lexicon_id === id) ??
        options.find((option) => code !== "" && option.code === code),
    );
  });
  useEffect(() => {
    if (task && isKnown) take(task);
  }, [task, isKnown]);
}
