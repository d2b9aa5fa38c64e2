import { startHearing } from "./hearing";

jest.mock("./ownProcess", () => ({
  ownProcess: () => () => Promise.reject(new Error("The recogniser cannot start.")),
}));

test("a recogniser that cannot start fails those who wait for it, and nobody else", async () => {
  startHearing("<expected> = yes;").finish();
  await expect(startHearing("<expected> = yes;").finish()).rejects.toThrow("cannot start");
  await new Promise((resolve) => setTimeout(resolve));
});
