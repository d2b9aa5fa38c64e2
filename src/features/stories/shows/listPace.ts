/** How the long lists of shows, episodes and expressions are drawn. */
export const LIST_PACE = {
  initialNumToRender: 12,
  maxToRenderPerBatch: 10,
  windowSize: 7,
  updateCellsBatchingPeriod: 50,
  removeClippedSubviews: true,
};
