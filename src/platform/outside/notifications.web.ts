import { API_ORIGIN, TALKS_TO_LOCAL_BACKEND } from "@/platform/environment";
import type {
  NotificationAction,
  NotificationHandler,
  NotificationResponse,
  ReceivedNotification,
} from "@/platform/types";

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

let handler: NotificationHandler | undefined;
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

function notificationOf({ title, body, data, categoryId }: PushMessage): ReceivedNotification {
  received += 1;
  return {
    request: { identifier: `push-${received}`, content: { title, body, data }, trigger: { categoryId } },
  };
}

const responseTo = (notification: ReceivedNotification, action = "tap"): NotificationResponse => ({
  actionIdentifier: action === "tap" ? DEFAULT_ACTION : action,
  notification,
});

/** To try out a tap that starts the app, open it with "#push=" and the message as JSON behind its address. */
function launchResponse(): NotificationResponse | null {
  const message = TALKS_TO_LOCAL_BACKEND ? /^#push=(.+)/.exec(window.location.hash)?.[1] : null;
  if (!message) return null;
  window.history.replaceState(null, "", window.location.pathname + window.location.search);
  try {
    const push: PushMessage = JSON.parse(decodeURIComponent(message));
    return responseTo(notificationOf(push), push.action);
  } catch {
    // Anybody can write such an address.
    return null;
  }
}

let lastResponse = launchResponse();

function respond(notification: ReceivedNotification, action?: string): void {
  lastResponse = responseTo(notification, action);
  for (const listener of [...responseListeners]) listener(lastResponse);
}

function draw(notification: ReceivedNotification): void {
  if (typeof Notification === "undefined" || Notification.permission !== "granted") return;
  const { title, body } = notification.request.content;
  const drawn = new Notification(title ?? "", { body: body ?? undefined });
  drawn.onclick = () => {
    window.focus();
    drawn.close();
    respond(notification);
  };
}

/** When each bell sounds, in seconds, and its pitch in hertz. */
const BELLS = [
  [0, 659],
  [0.16, 880],
  [0.7, 659],
  [0.86, 880],
] as const;

/** The sound of what the app draws by itself. A page that nobody has touched yet stays silent. */
function ring(): void {
  const context = new AudioContext();
  for (const [at, pitch] of BELLS) {
    const bell = new OscillatorNode(context, { frequency: pitch });
    const volume = new GainNode(context, { gain: 0 });
    volume.gain.setValueAtTime(0.2, at);
    volume.gain.exponentialRampToValueAtTime(0.001, at + 0.5);
    bell.connect(volume).connect(context.destination);
    bell.start(at);
    bell.stop(at + 0.5);
  }
  setTimeout(() => void context.close(), 1600);
}

function deliver(message: PushMessage): void {
  const notification = notificationOf(message);
  if (message.action) {
    respond(notification, message.action);
  } else if (document.visibilityState === "hidden") {
    draw(notification);
  } else {
    const { shouldShowBanner = false, shouldPlaySound = false } = handler?.(notification) ?? {};
    if (shouldShowBanner) draw(notification);
    else if (shouldPlaySound) ring();
    for (const listener of [...receivedListeners]) listener(notification);
  }
}

function listen<T>(listeners: Set<T>, listener: T): () => void {
  listeners.add(listener);
  if (!channel && TALKS_TO_LOCAL_BACKEND) {
    channel = new EventSource(`${API_ORIGIN}/control/push`);
    channel.onmessage = ({ data }) => deliver(JSON.parse(data));
  }
  return () => {
    listeners.delete(listener);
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

export const getLastNotificationResponse = async (): Promise<NotificationResponse | null> => lastResponse;
