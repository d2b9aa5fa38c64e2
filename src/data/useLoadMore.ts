interface Pages {
  hasNextPage: boolean;
  isFetching: boolean;
  isFetchingNextPage: boolean;
  refetch: (options: { cancelRefetch: boolean }) => Promise<unknown>;
  fetchNextPage: () => Promise<unknown>;
}

/** For the end of a list: fetches its next page, unless that is on its way. */
export function useLoadMore({ hasNextPage, isFetching, isFetchingNextPage, refetch, fetchNextPage }: Pages) {
  return async () => {
    if (!hasNextPage || isFetchingNextPage) return;
    // A refresh that runs is waited for: fetching more now would break it off.
    if (isFetching) await refetch({ cancelRefetch: false });
    await fetchNextPage();
  };
}
