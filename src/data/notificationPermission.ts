import { deviceFacts } from "@/platform/device";
import { hasNotificationPermission, requestNotificationPermission } from "@/platform/outside/notifications";

/** An emulator gets no notifications, so nobody is asked there. */
export const requestNotificationPermissions = async (): Promise<boolean> =>
  (await hasNotificationPermission()) || (deviceFacts().isPhysicalDevice && requestNotificationPermission());
