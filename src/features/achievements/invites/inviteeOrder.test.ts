import type { Invitee } from "@/features/progress/api";
import { inOrder } from "./inviteeOrder";

test("complete invitations come first, then the latest; without a day, the last of their half", () => {
  const invitees: [string, string, string?][] = [
    ["a", "pending"],
    ["b", "awarded", "2027-01-01"],
    ["c", "pending", "2027-03-01"],
    ["d", "awarded", "2027-02-01"],
    ["e", "", "2027-03-01"],
  ];
  const list = invitees.map(([name, status, joinedAt]): Invitee => {
    return { name, status, joinedAt, avatar: "", publicUid: name };
  });
  expect(inOrder(list).map(({ name }) => name)).toEqual(["d", "b", "c", "e", "a"]);
});
