import { judge, readSayings } from "../../backend/talks/testSayings";

/** Says to a tutor what learners say, and tells how much of it was understood. What rules are made for is named. */
export async function benchSayings() {
  for (const file of ["known", "unseen"] as const) {
    const judged = await judge(readSayings(file));
    const right = judged.filter(({ isRight }) => isRight).length;
    const harm = judged.filter(({ isHarm }) => isHarm).length;
    console.log(
      `Sentences understood, ${file}: ${right} of ${judged.length} (${((100 * right) / judged.length).toFixed(1)} %), ` +
        `${harm} with something that nobody had asked for`,
    );
    if (file === "unseen") continue;
    for (const { place, said, follows, found, isRight } of judged)
      if (!isRight) console.log(`  “${said}” (${place}): ${found.join(", ")}, not ${follows.join(" or ")}`);
  }
}
