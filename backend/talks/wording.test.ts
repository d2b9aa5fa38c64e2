import { fill } from "./wording";

test.each([
  ["Mei Lin", "Good morning, Mei Lin!"],
  ["小王", "Good morning!"],
  ["同学5678", "Good morning!"],
])("%s is greeted as an English voice can", (learner, greeting) => {
  expect(fill({ tutor: "jasmine", learner, picked: {}, used: {} }, "Good morning{, name}!")).toBe(greeting);
});
