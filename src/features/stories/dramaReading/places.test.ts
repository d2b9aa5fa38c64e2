import { scriptServer } from "@/data/scriptedServer";
import { savePlace, untilPlacesAreSaved } from "./places";

test("an episode that was read to its end without a network counts as read, wherever the learner turned then", async () => {
  for (const method of ["log", "warn"] as const) jest.spyOn(console, method).mockImplementation(() => {});
  let isOnline = false;
  const sent = scriptServer(() => (isOnline ? {} : "offline"));
  savePlace("101", "in_progress", 0);
  savePlace("101", "in_progress", 30);
  savePlace("101", "read", 60);
  savePlace("101", "in_progress", 30);
  savePlace("101", "in_progress", 0);
  await untilPlacesAreSaved();
  isOnline = true;
  sent.length = 0;
  await untilPlacesAreSaved();
  expect(sent.map(({ body }) => body)).toEqual([
    { status: "read", lastLineIndex: 60 },
    { status: "in_progress", lastLineIndex: 0 },
  ]);
});
