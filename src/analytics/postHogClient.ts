import { PostHog, type PostHogOptions, PostHogPersistedProperty } from "posthog-react-native";
import { keyValueStore } from "@/platform/storage/keyValueStore";

type Gate = {
  /** Whether anything may leave the device right now. */
  isOpen: () => boolean;
  beforeSend: NonNullable<PostHogOptions["before_send"]>;
};

export type AnalyticsClient = PostHog & { dropQueuedEvents: () => void };

/** What the client hears when it asks for something that we do not let out: done, nothing new. */
const NOTHING = { status: 200, text: async () => "{}", json: async () => ({}) };

/**
 * The client on a short lead. Of its own accord it also asks for its remote configuration and for flags, and
 * sends again later what it could not send; only batches of events pass, and only while the gate is open.
 */
export function createAnalyticsClient(apiKey: string, host: string, gate: Gate): AnalyticsClient {
  const client = new PostHog(apiKey, {
    host,
    customStorage: keyValueStore,
    captureAppLifecycleEvents: true,
    enableSessionReplay: false,
    personProfiles: "identified_only",
    disableGeoip: true,
    disableSurveys: true,
    disableRemoteFeatureFlags: true,
    preloadFeatureFlags: false,
    setDefaultPersonProperties: false,
    before_send: gate.beforeSend,
  });

  const send = client.fetch.bind(client);
  client.fetch = async (url, options) =>
    gate.isOpen() && new URL(url).pathname.endsWith("/batch/") ? send(url, options) : NOTHING;

  return Object.assign(client, {
    dropQueuedEvents: () => client.setPersistedProperty(PostHogPersistedProperty.Queue, null),
  });
}
