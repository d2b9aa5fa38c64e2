/*
 * Runs a web page that draws the talking tutor and keeps it in step with the call. The stored
 * asset state is read and built into HTML; once the page reports ready, it gets the feed's
 * snapshot and the present moment, then further feed commands and a steady tick. Commands sent
 * before that are dropped, which the snapshot makes up for. In return the page reports its status
 * and hands over asset state to be stored.
 */
import { useEffect, useRef, useState } from "react";
import { type StyleProp, View, type ViewStyle } from "react-native";
import { getVoiceInputVolumeSnapshot } from "@/audio/levelStore";
import type { AvatarPlace } from "@/avatarPage/slots";
import { WebPage, type WebPageHandle } from "@/platform/outside/WebPage";
import { keyValueStore } from "@/platform/storage/keyValueStore";
import { useLatest } from "@/ui/useLatest";
import type { AvatarCommand, AvatarMode } from "@/voice/avatarCommand";
import {
  type AvatarEmbedEvent,
  avatarAssetAckScript,
  avatarAssetStateMatches,
  avatarAssetStorageKey,
  avatarEmbedScript,
  parseAvatarEmbedEvent,
} from "@/voice/avatarPage";
import type { AvatarAssetCall } from "./avatarAssetCall";
import { type AvatarFeed, avatarFeedHub } from "./avatarFeedHub";
import { AVATAR_CHANNEL, buildAvatarPage } from "./avatarSource";

const TICK_MS = 100;

export type AvatarViewStatus = "loading" | "ready" | "failed";

/**
 * Entries must be lowercase, as the lookup trims and lowercases its key: " Kai " is found, while
 * null becomes "" and is not.
 */
const WITH_AVATAR = new Set(["jasmine", "kai", "savage", "quirky"]);

/** Whether this tutor has a living face. */
export const personaHasAvatar = (key?: string | null): boolean =>
  WITH_AVATAR.has((key ?? "").trim().toLowerCase());

const MODES: Partial<Record<string, AvatarMode>> = {
  speaking: "speaking",
  hearing: "listening",
  thinking: "thinking",
};

/** What the tutor does while a call looks like this. */
export const avatarModeFor = (sessionState: string): AvatarMode => MODES[sessionState] ?? "idle";

interface AvatarTeacherViewProps {
  personaKey: string;
  assetCall: AvatarAssetCall;
  /** how the call looks, see `resolveRealtimeVoiceVisualState` */
  sessionState: string;
  /** ms of the tutor's current turn that have been heard */
  getAudioPlayedMs(): number;
  onStatus(status: AvatarViewStatus): void;
  style?: StyleProp<ViewStyle>;
  /** An invisible tutor goes on living, and is there at once. */
  visible: boolean;
  interactive?: boolean;
  feed?: AvatarFeed;
  place?: AvatarPlace;
}

/** The living tutor: a page that draws the figure, and moves it by what the call tells. */
export function AvatarTeacherView({
  personaKey,
  assetCall,
  style,
  visible,
  interactive = false,
  feed = avatarFeedHub,
  place = "call",
  ...now
}: AvatarTeacherViewProps) {
  const storageKey = avatarAssetStorageKey(personaKey, AVATAR_CHANNEL);
  // The call's id is part of the key, so a new call gets a fresh page even for the same tutor.
  const viewKey = `${storageKey}:${assetCall.id}`;
  const [source, setSource] = useState<{ viewKey: string; html: string; baseUrl: string }>();
  // HTML made for another key is ignored at once, so a former tutor's page does not linger while
  // the next one is being built.
  const html = source?.viewKey === viewKey ? source.html : undefined;
  const page = useRef<WebPageHandle>(null);
  const isReady = useRef(false);
  // Effects and timers outlive a render, and read the current props through this.
  const latest = useLatest(now);

  useEffect(() => {
    // Turns false on cleanup, so a slow read or build for an earlier tutor can neither replace the
    // page nor report a failure.
    let isWanted = true;
    isReady.current = false;
    latest.current.onStatus("loading");
    assetCall
      .read(storageKey, () => keyValueStore.getItem(storageKey))
      .then((state) => (isWanted ? buildAvatarPage(personaKey, state, place) : undefined))
      .then((built) => {
        if (isWanted && built) setSource({ viewKey, ...built });
      })
      .catch(() => {
        // A failed storage read arrives as null and still gives a page; it is a failed build that
        // ends here.
        if (isWanted) latest.current.onStatus("failed");
      });
    return () => {
      isWanted = false;
    };
  }, [personaKey, storageKey, viewKey, assetCall, place]);

  function send(commands: readonly AvatarCommand[]) {
    if (isReady.current && commands.length > 0) page.current?.run(avatarEmbedScript(commands));
  }

  function moment(): AvatarCommand[] {
    const { sessionState, getAudioPlayedMs } = latest.current;
    const mode = avatarModeFor(sessionState);
    // The clock must be a finite number from 0 up: NaN and negative times both go out as 0.
    const playedMs = getAudioPlayedMs();
    return [
      {
        t: "clock",
        playedMs: Number.isFinite(playedMs) ? Math.max(0, playedMs) : 0,
        playing: mode === "speaking",
      },
      { t: "state", mode, userLevel: mode === "listening" ? getVoiceInputVolumeSnapshot() : 0 },
    ];
  }

  // Each new page starts unready, whatever the last one was. The subscribed function may come from
  // an older render, since it works through refs alone.
  useEffect(() => {
    if (!html) return;
    isReady.current = false;
    latest.current.onStatus("loading");
    const leave = feed.subscribe(send);
    const timer = setInterval(() => send(moment()), TICK_MS);
    return () => {
      leave();
      clearInterval(timer);
      isReady.current = false;
    };
  }, [html, feed]);

  const { sessionState } = now;
  // Tells a change of state at once instead of up to 100 ms later with the next tick.
  useEffect(() => send(moment()), [sessionState]);

  // The page gets an answer in either case: false when the state does not match this tutor or
  // could not be stored. Storing comes first, so the call does not go on with a state that failed
  // to be saved.
  async function keep({ requestId, json }: Extract<AvatarEmbedEvent, { type: "assetState" }>) {
    let isKept = avatarAssetStateMatches(json, personaKey, AVATAR_CHANNEL);
    if (isKept) {
      try {
        await keyValueStore.setItem(storageKey, json);
        assetCall.remember(storageKey, json);
      } catch {
        isKept = false;
      }
    }
    page.current?.run(avatarAssetAckScript(requestId, isKept));
  }

  function receive(text: string) {
    const event = parseAvatarEmbedEvent(text);
    if (event?.type === "ready") {
      isReady.current = true;
      send([...feed.snapshot(), ...moment()]);
    } else if (event?.type === "status") now.onStatus(event.status);
    else if (event?.type === "assetState") void keep(event);
  }

  // The timer keeps running after a failure, but the cleared flag makes each send do nothing.
  function fail() {
    isReady.current = false;
    now.onStatus("failed");
  }

  // Hiding uses opacity rather than unmounting, which would end the page and its state. A hidden
  // tutor takes no touches, even when interactive.
  return (
    <View
      style={[
        {
          overflow: "hidden",
          opacity: visible ? 1 : 0,
          pointerEvents: interactive && visible ? "auto" : "none",
        },
        style,
      ]}
      aria-hidden
    >
      {html && (
        <WebPage
          key={viewKey}
          ref={page}
          html={html}
          baseUrl={source?.baseUrl}
          onMessage={receive}
          onFail={fail}
          style={{ flex: 1 }}
        />
      )}
    </View>
  );
}
