/** Answers each request of the backend, one after the other, and ends with it. */
export function answerParent(work) {
  let done = Promise.resolve();
  process.on("message", ({ id, ...request }) => {
    done = done.then(async () => {
      const answer = await Promise.resolve(request)
        .then(work)
        .catch((error) => ({ error: String(error?.stack ?? error) }));
      // Whoever asked may be gone by now.
      process.send?.({ id, ...answer }, () => {});
    });
  });
  process.on("disconnect", () => process.exit());
}
