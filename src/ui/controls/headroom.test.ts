import { headroomFor } from "./headroom";

test.each([
  ["ที่ 3", { fontSize: 20 }, { paddingTop: 6, marginTop: -6 }],
  ["लेसन", [{ fontSize: 10, margin: 8 }, { paddingVertical: 2 }], { paddingTop: 5, marginTop: 5 }],
  ["ใหม่", { fontSize: 10, backgroundColor: "red" }, undefined],
  ["Lesson", { fontSize: 20 }, undefined],
  ["บท", undefined, { paddingTop: 0, marginTop: 0 }],
])("%s has room above that moves nothing", (text, style, room) => {
  expect(headroomFor(text, style)).toEqual(room);
});
