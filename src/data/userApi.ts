import type { AxiosInstance, AxiosResponse } from "axios";
import { saveCachedUserSettings, type UserSettings } from "@/services/userSettings";
import { optional, type Read, record, required, text, textOrNumber } from "./answer";
import { acceptedData, answeredData } from "./envelope";
import { failureMessage } from "./failureMessage";
import {
  compatClient,
  directClient,
  getApiClientCachedSettingsSnapshot,
  isAnswerOfCurrentSession,
  isHttpClientFailure,
  setApiClientCachedSettings,
} from "./http";
import { mapSettings } from "./serverSettings";
import { beginSettingsRequest } from "./settingsChanges";

export interface UserInfo {
  info: {
    id: string | number;
    /** the account id for reports and analytics */
    uid: string;
    name: string;
    avatar: string;
    createdAt?: string | number;
    created_at?: string | number;
  };
}

const readUserInfo: Read<UserInfo> = record({
  info: record({
    id: required(textOrNumber),
    uid: text,
    name: text,
    avatar: text,
    createdAt: optional(textOrNumber),
    created_at: optional(textOrNumber),
  }),
});

const readAnsweredSettings: Read<UserSettings> = (data) => record({ settings: mapSettings })(data).settings;

export const DELETE_ACCOUNT_CONFIRMATION_PHRASE = "DELETE";
export const PROFILE_NAME_UPDATE_PATH = "/front/user/v1/me";
export const PROFILE_NAME_UPDATE_GENERIC_ERROR = "Failed to update profile name";

const SETTINGS_PATH = "/v1/user/settings";

const withToken = (token: string) => ({ headers: { Authorization: `Bearer ${token}` } });

export const getUserInfo = (): Promise<UserInfo> => requestUserInfo();

/** For a token that is not the stored one yet. */
export const getUserInfoWithToken = (token: string): Promise<UserInfo> => requestUserInfo(withToken(token));

const requestUserInfo = async (options?: ReturnType<typeof withToken>): Promise<UserInfo> =>
  answeredData(await compatClient.get("/user/info", options), "获取用户信息失败", readUserInfo);

export const getUserSettings = (): Promise<UserSettings> =>
  requestSettings(() => compatClient.get(SETTINGS_PATH), "获取设置失败");

/** For a token that is not the stored one yet. */
export const getUserSettingsWithToken = (token: string): Promise<UserSettings> =>
  requestSettings(() => compatClient.get(SETTINGS_PATH, withToken(token)), "获取设置失败");

/** Sends only what changes; the answer is the whole record. */
export const updateUserSettings = (patch: UserSettings): Promise<UserSettings> =>
  requestSettings(() => compatClient.put(SETTINGS_PATH, patch), "更新设置失败", patch);

async function requestSettings(
  send: () => Promise<AxiosResponse>,
  fallback: string,
  patch: UserSettings = {},
): Promise<UserSettings> {
  const request = beginSettingsRequest(Object.keys(patch) as (keyof UserSettings)[]);
  try {
    return await resolveSettingsResponse(await send(), fallback, request.withoutNewerChanges);
  } finally {
    request.end();
  }
}

/**
 * Every later request and the next start use what the server answered. A setting that was changed meanwhile is
 * missing from the result: its own answer decides.
 */
async function resolveSettingsResponse(
  response: AxiosResponse,
  fallback: string,
  withoutNewerChanges: (answer: UserSettings) => UserSettings,
): Promise<UserSettings> {
  const answer = normalizeClientScopedSettings(answeredData(response, fallback, readAnsweredSettings));
  const settings = withoutNewerChanges(answer);
  await saveCachedUserSettings(settings);
  if (isAnswerOfCurrentSession(response)) {
    setApiClientCachedSettings({ ...getApiClientCachedSettingsSnapshot(), ...settings });
  }
  return settings;
}

function normalizeClientScopedSettings(settings: UserSettings): UserSettings {
  const currentLearningSpaceId =
    settings.currentLearningSpaceId ||
    settings.currentLearningSpace?.id ||
    settings.resolvedLearningSpaceId ||
    settings.defaultLearningSpaceId;
  return { ...settings, currentLearningSpaceId };
}

/** `confirmation` is the phrase as the learner typed it. */
export async function deleteAccount(body: { confirmation: string; acknowledged: true }): Promise<void> {
  const { status, data } = await compatClient.post("/v1/user/account/delete", body);
  if (status !== 204) acceptedData({ data: data || { code: status } }, "删除账号失败");
}

export const updateProfileName = (name: string): Promise<string> =>
  updateProfileNameWithClient(directClient, name);

/** Gives the trimmed name. A failure carries the server's own words where it sent some, and the `status`. */
export async function updateProfileNameWithClient(
  client: Pick<AxiosInstance, "put">,
  name: string,
): Promise<string> {
  const trimmed = name.trim();
  let status: number;
  try {
    ({ status } = await client.put(PROFILE_NAME_UPDATE_PATH, { name: trimmed }));
  } catch (cause) {
    const message = failureMessage(cause, PROFILE_NAME_UPDATE_GENERIC_ERROR);
    const status = isHttpClientFailure(cause) ? cause.response?.status : undefined;
    throw Object.assign(new Error(message, { cause }), { status });
  }
  if (status < 200 || status > 299)
    throw Object.assign(new Error(PROFILE_NAME_UPDATE_GENERIC_ERROR), { status });
  return trimmed;
}
