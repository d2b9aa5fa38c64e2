/*
 * Brings notifications to the browser: each message from a server-sent event stream is drawn,
 * handed to listeners, or treated as already answered. Both kinds of listener share one stream,
 * opened when the first of them registers and closed when the last one leaves. Taps and named
 * actions meet in `respond`, which also keeps the latest response for whoever asks afterwards.
 */
import { API_ORIGIN, IS_PRODUCTION } from "./environment";
import type {
  NotificationAction,
  NotificationHandler,
  NotificationResponse,
  ReceivedNotification,
} from "./types";

export type { NotificationAction, NotificationHandler, NotificationResponse, ReceivedNotification };

/** The action of a plain tap on the notification. */
export const DEFAULT_ACTION = "default";

/** What the local backend sends down its push channel. With an `action` the notification has been answered already. */
interface PushMessage {
  title?: string;
  body?: string;
  data?: unknown;
  categoryId?: string;
  /** "tap", or the id of a button */
  action?: string;
}

/**
 * While none is set, what arrives on a visible page is not drawn, though listeners still hear of
 * it.
 */
let handler: NotificationHandler | undefined;
let lastResponse: NotificationResponse | null = null;
let channel: EventSource | undefined;
let received = 0;
const receivedListeners = new Set<(notification: ReceivedNotification) => void>();
const responseListeners = new Set<(response: NotificationResponse) => void>();

export const hasNotificationPermission = async (): Promise<boolean> =>
  typeof Notification !== "undefined" && Notification.permission === "granted";

export const requestNotificationPermission = async (): Promise<boolean> =>
  typeof Notification !== "undefined" && (await Notification.requestPermission()) === "granted";

export function setNotificationHandler(next: NotificationHandler): void {
  handler = next;
}

/** Pages cannot put buttons on a notification; the push channel names the action that was chosen. */
export async function registerNotificationCategory(
  _id: string,
  _actions: NotificationAction[],
): Promise<void> {}

function respond(notification: ReceivedNotification, actionIdentifier: string): void {
  // Stored before the listeners run, so one that asks for the last response already gets this one.
  lastResponse = { actionIdentifier, notification };
  // Goes through a copy: a listener added during the round would otherwise be called in it too.
  for (const listener of [...responseListeners]) listener(lastResponse);
}

function draw(notification: ReceivedNotification): void {
  if (typeof Notification === "undefined" || Notification.permission !== "granted") return;
  const { title, body } = notification.request.content;
  const drawn = new Notification(title ?? "", { body: body ?? undefined });
  drawn.onclick = () => {
    window.focus();
    drawn.close();
    respond(notification, DEFAULT_ACTION);
  };
}

function deliver({ title, body, data, categoryId, action }: PushMessage): void {
  // Counts from 1 again after each page load, so identifiers such as `push-1` are unique only
  // within one load.
  received += 1;
  const notification: ReceivedNotification = {
    request: { identifier: `push-${received}`, content: { title, body, data }, trigger: { categoryId } },
  };
  // An answered message skips drawing and the received listeners: "tap" becomes `DEFAULT_ACTION`,
  // and any other value passes through as the button's id.
  if (action) {
    respond(notification, action === "tap" ? DEFAULT_ACTION : action);
  } else if (document.visibilityState === "hidden") {
    // On a hidden page the received listeners are not told; the app hears of the notification only
    // if it is tapped.
    draw(notification);
  } else {
    // Of the handler's answer only `shouldShowBanner` counts here.
    if (handler?.(notification).shouldShowBanner) draw(notification);
    for (const listener of [...receivedListeners]) listener(notification);
  }
}

function listen<T>(listeners: Set<T>, listener: T): () => void {
  listeners.add(listener);
  // In production no stream is opened; the listener is merely registered.
  if (!channel && !IS_PRODUCTION) {
    channel = new EventSource(`${API_ORIGIN}/control/push`);
    channel.onmessage = ({ data }) => deliver(JSON.parse(data));
  }
  return () => {
    listeners.delete(listener);
    // Counts both sets, since they share the stream: with one listener in each, the first to leave
    // keeps it open. Clearing `channel` afterwards lets a later listener open a new one.
    if (receivedListeners.size + responseListeners.size > 0) return;
    channel?.close();
    channel = undefined;
  };
}

/** A notification arrived in the foreground. */
export const onNotificationReceived = (
  listener: (notification: ReceivedNotification) => void,
): (() => void) => listen(receivedListeners, listener);

export const onNotificationResponse = (listener: (response: NotificationResponse) => void): (() => void) =>
  listen(responseListeners, listener);

/**
 * Reading does not clear it, so later calls return the same response until another replaces it;
 * null before the first.
 */
export const getLastNotificationResponse = async (): Promise<NotificationResponse | null> => lastResponse;
