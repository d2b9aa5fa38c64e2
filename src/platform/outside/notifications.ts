import * as Notifications from "expo-notifications";
import type {
  NotificationAction,
  NotificationHandler,
  NotificationResponse,
  ReceivedNotification,
} from "@/platform/types";

export type { NotificationAction, NotificationHandler, NotificationResponse, ReceivedNotification };

/** The action of a plain tap on the notification. */
export const DEFAULT_ACTION: string = Notifications.DEFAULT_ACTION_IDENTIFIER;

export const hasNotificationPermission = async (): Promise<boolean> =>
  (await Notifications.getPermissionsAsync()).granted;

export const requestNotificationPermission = async (): Promise<boolean> =>
  (await Notifications.requestPermissionsAsync()).granted;

/** The handler is asked about every notification that arrives in the foreground. */
export function setNotificationHandler(handler: NotificationHandler): void {
  Notifications.setNotificationHandler({ handleNotification: async (notification) => handler(notification) });
}

/** Notifications that name this category carry these buttons. */
export async function registerNotificationCategory(id: string, actions: NotificationAction[]): Promise<void> {
  await Notifications.setNotificationCategoryAsync(
    id,
    actions.map(({ identifier, buttonTitle, opensAppToForeground }) => ({
      identifier,
      buttonTitle,
      options: { opensAppToForeground },
    })),
  );
}

/** A notification arrived in the foreground. */
export function onNotificationReceived(listener: (notification: ReceivedNotification) => void): () => void {
  const subscription = Notifications.addNotificationReceivedListener(listener);
  return () => subscription.remove();
}

export function onNotificationResponse(listener: (response: NotificationResponse) => void): () => void {
  const subscription = Notifications.addNotificationResponseReceivedListener(listener);
  return () => subscription.remove();
}

/** The last response; right after the start that is the one that launched the app. */
export const getLastNotificationResponse = async (): Promise<NotificationResponse | null> =>
  Notifications.getLastNotificationResponse();
