import { chosenTutor } from "../tutors/house";
import { type Account, part, type World } from "../world";
import { expectedAt } from "./expected";
import { duePlan, master, type PlanStep } from "./lessonProgress";
import {
  type Answer,
  freeTalk,
  type Script,
  type ScriptBoard,
  type Step,
  scriptOf,
  speakerOf,
} from "./scripts";
import { plainWords } from "./spokenWords";
import {
  boardOf,
  isForeseen,
  leadsOn,
  questionOf,
  saidOption,
  tappedAnswer,
  type Understood,
  understand,
} from "./understand";
import { fill, lineFor, type Wording } from "./wording";

/** What the tutor says and shows next. */
export interface Reply {
  text: string;
  /** what the learner could say, when they were not understood */
  suggestions: string[];
  board?: object;
  planSteps: PlanStep[];
  isOver: boolean;
  /** The talk was begun before, and this is where it stopped. */
  isResumed?: boolean;
}

/** Where an account stands with a tutor. */
export interface Talk extends Wording {
  script: string;
  step: string;
  planId?: number;
  lessonId?: number;
  /** what the tutor said last */
  said: string;
  /** what stands on the board */
  board?: object;
  /** how often the same step was asked again, or was not understood */
  again: number;
  lost: number;
  points: string[];
  /** open points that have had their second chance */
  offered: string[];
  /** the point that is being tried again */
  trying?: string;
  slips: { id: string; said: string }[];
  wish?: Wish;
  /** The learner has come with something to say, and says the first word. */
  waits?: boolean;
  /** that word */
  opening?: string;
  isOver: boolean;
}

/** What the learner has come to talk about: a beginning of the free talk, and what belongs in it. */
export interface Wish {
  start: keyof NonNullable<Script["starts"]>;
  about: Record<string, string>;
  /** A message of the learner's that says so is on its way. */
  isTold: boolean;
}

export const talksOf = (account: Account) => part<Record<string, Talk>>(account, "talks", () => ({}));

function stepOf(script: Script, id: string): Step {
  const step = script.steps.find((one) => one.id === id);
  if (!step) throw new Error(`"${script.id}" has no step "${id}".`);
  return step;
}

/** Whether a talk that was begun is the one that the learner has come for. */
function goesOn({ waits, lessonId, picked }: Talk, wish?: Wish): boolean {
  if (waits && !wish?.isTold) return false;
  if (!wish) return true;
  const isSame = Object.entries(wish.about).every(([name, value]) => picked[name] === value);
  return lessonId === undefined && isSame;
}

/** Begins a talk, or comes back to one that is not over. */
export function startTalk(world: World, account: Account, tutor: string, wish?: Wish): Reply {
  const talks = talksOf(account);
  const known = talks[tutor];
  if (known && !known.isOver && goesOn(known, wish)) {
    const { planId, lessonId } = known;
    // Who was only away for a moment has said it already.
    known.waits ||= wish?.isTold === true && JSON.stringify(wish) !== JSON.stringify(known.wish);
    known.wish = wish ?? known.wish;
    const answer = reply(known, known.said, !known.board);
    answer.board ??= known.board;
    if (planId && lessonId) answer.planSteps.push({ kind: "snapshot", planId, lessonId });
    return { ...answer, isResumed: true };
  }
  const due = wish ? undefined : duePlan(world, account, tutor);
  const script = due?.lesson ? scriptOf(due.lesson.script) : freeTalk(tutor);
  const first = firstStep(script, wish);
  const talk: Talk = {
    tutor,
    learner: account.name,
    picked: { ...wish?.about },
    used: known?.used ?? {},
    script: script.id,
    step: first,
    planId: due?.plan?.id,
    lessonId: due?.lesson?.id,
    said: "",
    again: 0,
    lost: 0,
    points: [...(due?.lesson?.donePoints ?? [])],
    offered: [],
    slips: [],
    wish,
    waits: wish?.isTold,
    isOver: false,
  };
  talks[tutor] = talk;
  const welcome = due ? [] : [lineFor(talk, "hello")];
  if (wish?.about.drill) welcome.push(lineFor(talk, "alsoToday"));
  const answer = reply(talk, [...welcome, wordsFor(talk, stepOf(script, first))].join(" "), true);
  if (talk.planId && talk.lessonId) {
    answer.planSteps.push({ kind: "enter", planId: talk.planId, lessonId: talk.lessonId });
  }
  return answer;
}

/** What the recogniser is to expect from a learner at this moment. */
export function expectedNow(account: Account, tutor = chosenTutor(account).key): string {
  const { script, step } = whereIn(account, tutor);
  return expectedAt(script, step);
}

/** Where somebody stands in a talk, or where they would begin. */
function whereIn(account: Account, tutor: string) {
  const talk = talksOf(account)[tutor];
  const isUnderWay = talk && !talk.isOver;
  const script = isUnderWay ? scriptOf(talk.script) : freeTalk(tutor);
  return { script, step: isUnderWay ? stepNow(talk, script) : stepOf(script, firstStep(script)) };
}

/** Whether a text is one of those. */
export function wasExpected(account: Account, text: string, tutor = chosenTutor(account).key): boolean {
  const { script, step } = whereIn(account, tutor);
  return isForeseen(script, step, text);
}

const firstStep = ({ starts, steps }: Script, wish?: Wish) =>
  starts?.[wish?.start ?? "otherwise"] ?? steps[0]?.id ?? "";

/** Whether somebody who pauses here has said all they wanted to say. */
export function seemsFinished(account: Account, tutor: string, text: string): boolean {
  const { script, step } = whereIn(account, tutor);
  return !leadsOn(text) && understand(script, step, text) !== undefined;
}

/** Says what was not heard to its end once more, or what the learner was expected to ask for. */
export function sayAgain(account: Account, tutor: string): Reply | undefined {
  const talk = talksOf(account)[tutor];
  if (!talk || talk.isOver) return undefined;
  talk.waits = false;
  return aside(talk, talk.said);
}

/** Nobody has said anything for a while. Undefined when there is no question that waits for an answer. */
export function breakSilence(account: Account, tutor: string, isLast: boolean): Reply | undefined {
  const talk = talksOf(account)[tutor];
  if (!talk || talk.isOver) return undefined;
  const { silence } = stepNow(talk, scriptOf(talk.script));
  if (isLast) return aside(talk, lineFor(talk, "lastCall"));
  return aside(talk, silence ? fill(talk, silence) : lineFor(talk, "silence"));
}

/** The tutor's answer to what was heard; an empty text is a sound that was not understood. */
export function next(world: World, account: Account, tutor: string, heard: string): Reply {
  const talk = talksOf(account)[tutor];
  if (!talk || talk.isOver) return startTalk(world, account, tutor);
  if (talk.waits || (heard && heard === talk.opening)) {
    // It may come twice. Whoever says the same once more means something else by it.
    Object.assign(talk, { waits: false, opening: talk.waits ? heard : undefined });
    return reply(talk, talk.said, true);
  }
  const script = scriptOf(talk.script);
  const step = stepNow(talk, script);
  const board = boardOf(script, step);
  const option = saidOption(board, plainWords(heard));
  const answer = goOn(world, account, talk, heard, understand(script, step, heard));
  // What was answered aloud is ticked on the board too.
  if (!board || !option || answer.board) return answer;
  const verdict = { selectedOptionIds: [option.id], correct: option.isRight };
  return { ...answer, board: showBoard(talk, board, verdict) };
}

/** The answer to a question of the board that was tapped. */
export function tap(world: World, account: Account, tutor: string, questionId: string, options: string[]) {
  const talk = talksOf(account)[tutor];
  const script = talk && scriptOf(talk.script);
  const board = script?.boards?.find((one) => questionOf(one)?.questionId === questionId);
  const question = questionOf(board);
  if (!talk || !script || !board || !question) return undefined;
  const correct = question.correctOptionIds.join() === [...options].sort().join();
  const step = stepNow(talk, script);
  const isAsked = !talk.isOver && step.board === board.boardId;
  const judged = showBoard(talk, board, { selectedOptionIds: options, correct });
  if (!isAsked)
    return {
      ...reply(talk, correct ? lineFor(talk, "good") : question.explanation),
      board: judged,
      nextBoard: undefined,
    };
  const answer = goOn(world, account, talk, "", tappedAnswer(step, correct));
  return { ...answer, board: judged, nextBoard: answer.board };
}

/** While an open point is tried again, the answers of its own step count. */
function stepNow(talk: Talk, script: Script): Step {
  const point = script.points?.find(({ id }) => id === talk.trying);
  return stepOf(script, point?.step ?? talk.step);
}

function goOn(world: World, account: Account, talk: Talk, heard: string, meant: Understood): Reply {
  const script = scriptOf(talk.script);
  const step = stepNow(talk, script);
  if (!meant) return notUnderstood(talk, script, step);
  talk.lost = 0;
  if ("anytime" in meant) return saidAnytime(talk, step, meant.anytime);

  const { answer, picked } = meant;
  Object.assign(talk.picked, picked, answer.keep);
  if (answer.feedback) talk.slips.push({ id: answer.feedback, said: heard });
  const planSteps = master(world, account, talk, script, answer.points ?? []);
  const wasTried = talk.trying !== undefined;
  const isMastered = talk.trying !== undefined && talk.points.includes(talk.trying);
  const said = wasTried ? lineFor(talk, isMastered ? "good" : "moveOn") : wordsFor(talk, answer);
  talk.trying = undefined;
  if (!wasTried && answer.go === talk.step && talk.again < 2) {
    talk.again += 1;
    return { ...reply(talk, said), planSteps };
  }
  const go = wasTried || answer.go !== talk.step ? answer.go : wayOfSuggestion(script, step);
  return { ...moveTo(talk, script, wasTried ? talk.step : go, said), planSteps };
}

/** Goes to a step; before the last one, each open point gets another chance. */
function moveTo(talk: Talk, script: Script, id: string, said: string): Reply {
  talk.step = id;
  talk.again = 0;
  const step = stepOf(script, id);
  const open = script.points?.find(
    (point) => !talk.points.includes(point.id) && !talk.offered.includes(point.id),
  );
  if (!step.answers && open) {
    talk.offered.push(open.id);
    talk.trying = open.id;
    return reply(talk, `${said} ${lineFor(talk, "pointOpen")} ${fill(talk, open.again)}`);
  }
  talk.isOver = !step.answers;
  return reply(talk, `${said} ${wordsFor(talk, step)}`, true);
}

/** The first time the tutor offers what could be said; the second time the talk goes on. */
function notUnderstood(talk: Talk, script: Script, step: Step): Reply {
  talk.lost += 1;
  if (talk.lost < 2) return suggest(talk, step, lineFor(talk, "lost"));
  talk.lost = 0;
  const said = lineFor(talk, "moveOn");
  const wasTried = talk.trying !== undefined;
  talk.trying = undefined;
  return moveTo(talk, script, wasTried ? talk.step : wayOfSuggestion(script, step), said);
}

function wayOfSuggestion(script: Script, step: Step): string {
  const meant = understand(script, step, step.suggest?.[0] ?? "");
  const answers = step.answers ?? [];
  const way = meant && "answer" in meant ? meant.answer.go : step.id;
  return way === step.id ? (answers.find(({ go }) => go !== step.id)?.go ?? step.id) : way;
}

function saidAnytime(talk: Talk, step: Step, { say, then }: { say: string; then: string }): Reply {
  const said = lineFor(talk, say);
  if (then === "suggest") return suggest(talk, step, said);
  if (then === "end") talk.isOver = true;
  if (then === "end") return reply(talk, said);
  const [question = talk.said] = then === "ask" ? (talk.said.match(/[^.!?]+[.!?]+["”]?\s*$/) ?? []) : [];
  return aside(talk, `${said} ${question.trim()}`);
}

/** The question before it stays the one that waits for an answer. */
function aside(talk: Talk, text: string): Reply {
  const { said } = talk;
  const answer = reply(talk, text);
  talk.said = said;
  return answer;
}

function suggest(talk: Talk, step: Step, said: string): Reply {
  const suggestions = (step.suggest ?? []).slice(0, 2);
  return { ...aside(talk, `${said} ${suggestions.map((text) => `“${text}”`).join(" or ")}`), suggestions };
}

const wordsFor = (talk: Talk, line: Answer | Step) =>
  fill(talk, line.as?.[speakerOf(talk.tutor)] ?? line.say);

function reply(talk: Talk, text: string, isNewStep = false): Reply {
  talk.said = text.trim();
  const script = scriptOf(talk.script);
  const board = boardOf(script, stepOf(script, talk.step));
  return {
    text: talk.said,
    suggestions: [],
    board: isNewStep && board ? showBoard(talk, board) : undefined,
    planSteps: [],
    isOver: talk.isOver,
  };
}

/** The answers to a question are held back until it is judged. */
function showBoard(
  talk: Talk,
  board: ScriptBoard,
  verdict?: { selectedOptionIds: string[]; correct: boolean },
) {
  talk.board = {
    ...board,
    blocks: board.blocks.map((block) => {
      if (block.type === "text") return block;
      const { correctOptionIds, explanation, ...question } = block.question;
      return {
        ...block,
        question: verdict ? { ...block.question, ...verdict, revealed: true } : question,
      };
    }),
  };
  return talk.board;
}
