/** @jest-environment jsdom */
import { files } from "@/platform/storage/files";
import { shareFile } from "./share.web";

jest.mock("@/platform/storage/files");

jest.useFakeTimers();

const LOG = "cache/debug-export/today.log";

it.each([
  { name: "taken by the share sheet", canShare: true, share: async () => {}, downloads: 0 },
  {
    name: "put back in the share sheet",
    canShare: true,
    share: () => Promise.reject(new DOMException("", "AbortError")),
    downloads: 0,
  },
  {
    name: "refused by the share sheet",
    canShare: true,
    share: () => Promise.reject(new DOMException("", "NotAllowedError")),
    downloads: 1,
  },
  { name: "of a kind that cannot be shared", canShare: false, share: undefined, downloads: 1 },
])("a file $name is downloaded $downloads times and not kept", async ({ canShare, share, downloads }) => {
  Object.assign(navigator, { canShare: () => canShare, share });
  Object.assign(globalThis, { URL: { createObjectURL: () => "blob:log" } });
  const download = jest.spyOn(HTMLAnchorElement.prototype, "click").mockImplementation(() => {});
  download.mockClear();
  await files.write(LOG, new Uint8Array([35]));
  await shareFile(LOG, { title: "today.log" });
  expect(download).toHaveBeenCalledTimes(downloads);
  expect(await files.info(LOG)).toBeNull();
});
