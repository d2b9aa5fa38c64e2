/**
 * Tests how the SDK wrapper behaves when the native module cannot be loaded, and how often it
 * reports that. The three mocks stand for the reporter, the loader and the environment, and
 * loading fails unless a test says otherwise.
 */
const mockReport = jest.fn();
jest.mock("@/services/diagnostics/automaticErrorReporting", () => ({ reportAutomaticError: mockReport }));

const mockLoad = jest.fn();
jest.mock("@/platform/outside/wechat", () => ({ loadWeChatSdk: mockLoad }));

const mockEnvironment = { RUNS_IN_DEVELOPMENT_HOST: false };
jest.mock("@/platform/environment", () => mockEnvironment);

const freshSdk = () => {
  // The wrapper keeps its SDK and its load error in module variables, so each test needs a newly
  // evaluated module.
  jest.resetModules();
  return (require("./wechatSdk") as typeof import("./wechatSdk")).getWeChatSdk();
};

beforeEach(() => {
  jest.resetAllMocks();
  mockLoad.mockImplementation(() => {
    throw new Error("not in this build");
  });
});

test("a build without the SDK says so until one report has gone out", async () => {
  const sdk = freshSdk();
  let answer: (eventId?: string) => void = () => {};
  // Leaves the report open until the test calls answer, which shows that a second call meanwhile
  // sends no second report.
  mockReport.mockImplementation(() => new Promise((resolve) => (answer = resolve)));
  expect(await sdk.registerApp("id", "")).toBe(false);
  expect(await sdk.isWXAppInstalled()).toBe(false);
  expect(mockReport).toHaveBeenCalledTimes(1);

  answer(undefined);
  await null;
  await sdk.sendAuthRequest("scope", "state");
  expect(mockReport).toHaveBeenCalledTimes(2);
  expect(mockReport.mock.lastCall).toEqual([expect.objectContaining({ errorCode: "WECHAT_SDK_MISSING" })]);

  // An event id counts as delivered, so the next call stays silent.
  answer("event-1");
  await null;
  await sdk.isWXAppInstalled();
  expect(mockReport).toHaveBeenCalledTimes(2);
});

test("the development host has no SDK and need not have one", async () => {
  mockEnvironment.RUNS_IN_DEVELOPMENT_HOST = true;
  expect(await freshSdk().registerApp("id", "")).toBe(false);
  expect(mockLoad).not.toHaveBeenCalled();
  expect(mockReport).not.toHaveBeenCalled();
});
