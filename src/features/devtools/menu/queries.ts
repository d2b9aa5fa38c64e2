import { useMutation, useQuery } from "@tanstack/react-query";
import { useEffect } from "react";
import { AT_EACH_VISIT } from "@/data/atEachVisit";
import { failureMessage } from "@/data/failureMessage";
import { showAlert } from "@/platform/alerts";
import { fetchLatestVoiceSession, triggerVoiceInvite, type VoiceMode } from "./api";

/** One entry for both modes: what is shown stays until the other mode's answer is there, or when none comes. */
export function useLatestVoiceSession(mode: VoiceMode) {
  const { data, error, isFetching, isFetchedAfterMount, refetch } = useQuery({
    queryKey: ["devtools", "latestVoiceSession"],
    queryFn: () => fetchLatestVoiceSession(mode),
    enabled: false,
    // Only a query that holds something lets a new load take the place of one for the other mode.
    initialData: null,
    ...AT_EACH_VISIT,
    retry: false,
  });
  useEffect(() => void refetch(), [mode, refetch]);
  return {
    session: data,
    isLoading: isFetching || !isFetchedAfterMount,
    errorText: error && !isFetching ? failureMessage(error, "加载失败") : "",
    reload: () => void refetch(),
  };
}

/** One way to let the tutor call now, with what came of it. */
export function useTrigger(forcesAlert: boolean) {
  const { data, error, isPending, mutate } = useMutation({
    mutationFn: () => triggerVoiceInvite(forcesAlert),
  });
  const failureText = error ? failureMessage(error, "请求失败") : "";
  return {
    loading: isPending,
    stats: data,
    error: failureText || (data === undefined || data?.delivered ? "" : whyNothingCame(data)),
    trigger: () =>
      mutate(undefined, {
        onError: (failure) => showAlert("推送失败", failureMessage(failure, "请求失败")),
      }),
  };
}

const whyNothingCame = (stats: { attempted: number; invalid: number } | null) =>
  stats?.attempted
    ? `APNS 投递失败（尝试 ${stats.attempted} 次，无效 token ${stats.invalid}）`
    : "设备未注册 push token（先登录触发 token 注册）";
