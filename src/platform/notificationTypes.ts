/** A notification as the app sees it, whatever delivered it. */
export interface ReceivedNotification {
  request: {
    identifier: string;
    content: { title?: string | null; body?: string | null; data?: unknown };
    /** may carry the payload of the push service (`payload`, `remoteMessage.data`) */
    trigger?: unknown;
  };
}

/** The user tapped a notification or one of its buttons. */
export interface NotificationResponse {
  actionIdentifier?: string;
  notification: ReceivedNotification;
}

/** How a notification that arrives in the foreground is shown. */
export interface NotificationPresentation {
  shouldShowAlert: boolean;
  shouldShowBanner: boolean;
  shouldShowList: boolean;
  shouldPlaySound: boolean;
  shouldSetBadge: boolean;
}

export type NotificationHandler = (notification: ReceivedNotification) => NotificationPresentation;

export interface NotificationAction {
  identifier: string;
  buttonTitle: string;
  opensAppToForeground: boolean;
}
