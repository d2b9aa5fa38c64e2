import type { ReactNode, Ref } from "react";
import type { StyleProp, ViewStyle } from "react-native";

// What the twin files for phones and browsers have in common.

/** So soon after a view has opened, a tap is the second half of the one that opened it. */
export const HASTY_TAP_MS = 250;

export interface AlertButton {
  text: string;
  style?: "default" | "cancel" | "destructive";
  onPress?: () => void;
}

export interface AlertOptions {
  /** A tap beside it, or the back key, closes it without an answer. */
  cancelable?: boolean;
}

/** What is not known is absent. */
export interface DeviceFacts {
  isPhysicalDevice: boolean;
  brand?: string;
  manufacturer?: string;
  model?: string;
  osName?: string;
  osVersion?: string;
  /** the API level on Android, the system's version elsewhere */
  platformVersion?: string;
  appVersion?: string;
  /** of the iOS build */
  buildNumber?: string;
  /** of the Android build */
  versionCode?: number;
}

export interface DeviceLocale {
  languageTag: string;
  regionCode: string | null;
}

/** "documents/…" is kept for the user, "cache/…" may be emptied by the system at any time. */
export type FilePath = `documents/${string}` | `cache/${string}`;

export interface FileInfo {
  path: FilePath;
  name: string;
  size: number;
  /** ms since the epoch, 0 when the platform does not say */
  modifiedAt: number;
  createdAt: number;
}

export type Bytes = Uint8Array<ArrayBuffer>;

export type HapticPrimitive =
  | { kind: "selection" }
  | { kind: "impact"; style: "light" | "medium" | "heavy" }
  | { kind: "notification"; type: "success" | "error" | "warning" };

export type AuthSessionResult = { type: "success"; url: string } | { type: "cancel" };

/** "copied": there is no share sheet here, the text is on the clipboard instead. */
export type ShareOutcome = "shared" | "dismissed" | "copied";

export interface UpdateLogEntry {
  level: string;
  code: string;
  message: string;
}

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

/** Says how a notification that arrives in the foreground is shown. */
export type NotificationHandler = (notification: ReceivedNotification) => {
  shouldShowAlert: boolean;
  shouldShowBanner: boolean;
  shouldShowList: boolean;
  shouldPlaySound: boolean;
  shouldSetBadge: boolean;
};

export interface NotificationAction {
  identifier: string;
  buttonTitle: string;
  opensAppToForeground: boolean;
}

/** A part of React's own tree: what was drawn, by which component, inside what. */
export interface TreeNode {
  memoizedProps?: Record<string, unknown> | null;
  elementType?: unknown;
  return?: TreeNode | null;
}

export interface TouchCaptureProps {
  /** Called with what was touched at the end of every touch, before the touched control acts on it. */
  onTouch: (touched: TreeNode | undefined) => void;
  children: ReactNode;
}

export interface PullToRefreshProps {
  refreshing: boolean;
  onRefresh: () => void;
  /** of the indicator */
  color?: string;
}

export interface WebPageHandle {
  /** Runs a script in the page, once it has loaded. */
  run(script: string): void;
}

export interface WebPageProps {
  html: string;
  /** where relative addresses in the page lead */
  baseUrl?: string;
  /** texts that the page posts through `window.ReactNativeWebView.postMessage(text)` */
  onMessage?: (text: string) => void;
  /** The page could not be loaded or its process ended. */
  onFail?: () => void;
  /** what a screen reader calls the page */
  label?: string;
  style?: StyleProp<ViewStyle>;
  ref?: Ref<WebPageHandle>;
}

/** An address, a file of the app by its path, or a sound that is packaged with the app. */
export type SoundSource = { uri: string } | number;

export interface SoundPlayerOptions {
  /** ms between two statuses while it plays */
  updateInterval?: number;
  /** Load the whole sound before it can start. */
  downloadFirst?: boolean;
}

/** Times are in seconds. */
export interface SoundStatus {
  isLoaded: boolean;
  playing: boolean;
  isBuffering: boolean;
  didJustFinish: boolean;
  currentTime: number;
  duration: number;
  /** "failed" or "error" when the sound broke off, "interrupted" when the system has paused it */
  playbackState: string;
}

export interface SoundPlayer {
  readonly isLoaded: boolean;
  /** It cannot be loaded, or has broken off. */
  readonly hasFailed: boolean;
  readonly currentTime: number;
  readonly duration: number;
  muted: boolean;
  play(): void;
  pause(): void;
  seekTo(seconds: number): Promise<void>;
  /** Lets go of everything; the player is of no use afterwards. */
  remove(): void;
  addListener(event: "playbackStatusUpdate", listener: (status: SoundStatus) => void): { remove(): void };
}

export interface MicrophonePermission {
  granted: boolean;
  canAskAgain: boolean;
}

export interface SpeechCallbacks {
  onDone(): void;
  onStopped(): void;
  onError(error?: Error): void;
}

export interface WeChatAuthResult {
  /** 0 = the user agreed, -2 = cancelled, -4 = denied, anything else is a failure */
  errorCode: number;
  /** to be exchanged for a session on the server */
  code?: string;
}

/** What the app uses of the WeChat open SDK. Each promise says whether WeChat agreed. */
export interface WeChatSdk {
  registerApp(appId: string, universalLink: string): Promise<boolean>;
  isWXAppInstalled(): Promise<boolean>;
  /** Opens WeChat; what the user answers there comes as "onAuthResult". */
  sendAuthRequest(scope: string, state: string): Promise<boolean>;
  addListener(event: "onAuthResult", listener: (result: WeChatAuthResult) => void): { remove(): void };
  addListener(event: "onLog", listener: () => void): { remove(): void };
}

/** Small texts and JSON documents that may be read by anyone with the device in hand. */
export interface KeyValueStore {
  getItem(key: string): Promise<string | null>;
  setItem(key: string, text: string): Promise<void>;
  removeItem(key: string): Promise<void>;
}

export interface WindowSize {
  width: number;
  height: number;
  /** How much larger than usual the learner wants letters. */
  fontScale: number;
}

/** From edge to edge, in the window. */
export interface Stretch {
  top: number;
  bottom: number;
}

export interface TouchedText {
  word: Stretch;
  /** the text that the word stands in */
  sentence: Stretch;
}

export interface ScrollDrags {
  onBegin(): void;
  /** The finger leaves the page, which may fly on at this speed. */
  onEnd(velocity: number): void;
  /** The flight is over. */
  onRest(): void;
}

/** A button that does something for as long as it is held. */
export interface Held {
  onPressIn: () => void;
  onPressOut: () => void;
  /** Pressed by somebody who cannot hold it: it begins, or ends what the last press began. */
  onActivate: () => void;
}

/** Something with a size, an amount or a place that is changed step by step. */
export interface Adjusted {
  label: string;
  range: readonly [least: number, greatest: number];
  value: number;
  /** How the value is said, where the number alone says little. */
  valueText?: string;
  step: (direction: 1 | -1) => void;
}
