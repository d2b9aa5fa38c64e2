/** @jest-environment jsdom */
type Links = typeof import("./links.web");

function openPage(address: string): Links {
  window.history.replaceState(null, "", address);
  jest.resetModules();
  return require("./links.web");
}

const post = (source: Window | null, origin: string, data: unknown) =>
  window.dispatchEvent(new MessageEvent("message", { source, origin, data }));

it("takes the sign-in's last address from its own window and origin alone", async () => {
  const location = { replace: jest.fn() };
  const popup = { closed: false, close: jest.fn(), location } as unknown as Window;
  jest.spyOn(window, "open").mockReturnValue(popup);
  const session = openPage("/").openAuthSession(Promise.resolve("/google"), "corvane://auth");
  expect(window.open).toHaveBeenCalledTimes(1);
  await new Promise((resolve) => setTimeout(resolve));
  expect(location.replace).toHaveBeenCalledWith("/google");
  const { origin } = window.location;
  post(window, origin, "corvane://auth?token=other-window");
  post(popup, "https://elsewhere.test", "corvane://auth?token=other-origin");
  post(popup, origin, "https://elsewhere.test/?token=other-address");
  post(popup, origin, { url: "corvane://auth?token=no-text" });
  post(popup, origin, "corvane://auth?token=right");
  expect(await session).toEqual({ type: "success", url: "corvane://auth?token=right" });
  expect(popup.close).toHaveBeenCalled();
});

it("counts a closed sign-in window as cancelled, a blocked one as a failure", async () => {
  jest.spyOn(window, "open").mockReturnValueOnce({ closed: true, close() {} } as unknown as Window);
  const { openAuthSession } = openPage("/");
  await expect(openAuthSession("/google", "corvane://auth")).resolves.toEqual({ type: "cancel" });
  jest.spyOn(window, "open").mockReturnValueOnce(null);
  await expect(openAuthSession("/google", "corvane://auth")).rejects.toThrow("blocked");
});

it("gives the launching link once and clears it from the address", async () => {
  const { initialUrl } = openPage("/start?lang=en#corvane://auth?token=secret");
  expect(window.location.href).toBe(`${window.location.origin}/start?lang=en`);
  expect(await initialUrl()).toBe("corvane://auth?token=secret");
  expect(await initialUrl()).toBeNull();
});

it("leaves other anchors alone", async () => {
  const { initialUrl } = openPage("/#part-2");
  expect(await initialUrl()).toBeNull();
  expect(window.location.hash).toBe("#part-2");
});
