import { judge, readSayings } from "./testSayings";

test("a tutor understands what learners say, and does nothing that nobody has asked for", async () => {
  const judged = await judge(readSayings("known"));
  const tell = ({ place, said, found }: (typeof judged)[0]) => `${place}: “${said}”: ${found.join(", ")}`;
  expect(judged.filter(({ isHarm }) => isHarm).map(tell)).toEqual([]);
  const lost = judged.filter(({ isRight }) => !isRight).map(tell);
  expect(lost.length < judged.length / 20 ? [] : lost).toEqual([]);
});
