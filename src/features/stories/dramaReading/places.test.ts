import { scriptServer } from "@/data/scriptedServer";
import { fetchReadingEpisodes } from "./api";
import { savePlace, untilPlacesAreSaved, withOwnPlaces } from "./places";

beforeEach(() => {
  for (const method of ["log", "warn"] as const) jest.spyOn(console, method).mockImplementation(() => {});
});

test("an episode that was read to its end without a network counts as read, wherever the learner turned then", async () => {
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

test("an episode that was finished is listed as finished while the server cannot take it down", async () => {
  const episodes = [
    { id: 102, status: "in_progress", lastLineIndex: 0 },
    { id: 103, status: "in_progress", lastLineIndex: 30 },
  ];
  scriptServer(({ call }) => (call.startsWith("PUT") ? { status: 503 } : { data: { episodes } }));
  savePlace("102", "in_progress", 0);
  savePlace("102", "read", 60);
  await untilPlacesAreSaved();
  expect(await withOwnPlaces(() => fetchReadingEpisodes("lamp"))).toMatchObject([
    { id: "102", status: "read", lastLineIndex: 60 },
    { id: "103", status: "reading", lastLineIndex: 30 },
  ]);
});
