import { useAuthStore } from "./authStore";

/**
 * Whether data of the account can be asked for now. A query needs this when something beside the screens of a signed-in
 * learner shows it, too, as the celebrations above them show today's tasks: those screens end with the session.
 */
export function useAuthenticatedQueryEnabled(enabled = true): boolean {
  return useAuthStore(({ authHydrated, token }) => authHydrated && Boolean(token)) && enabled;
}
