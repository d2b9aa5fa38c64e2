import { taskDestination } from "./taskRoutes";

const articles = (params: object) => [
  "Main",
  { screen: "ArticlesTab", params: { screen: "Articles", params } },
];
const reviewTab = ["Main", { screen: "ReviewTab", params: { screen: "Review" } }];

test("whoever reads a series goes on with it", () => {
  const navigate = jest.fn();
  const [open] = taskDestination({ type: "reading", showSlug: "harbour" }) as ((to: unknown) => void)[];
  open?.(navigate);
  expect(navigate).toHaveBeenCalledWith("DramaReading", { slug: "harbour" });
});

test.each([
  ["reading", undefined, [articles({ tab: "recommend" })]],
  ["express", undefined, [["Express"]]],
  ["feature", "dictionary", [reviewTab, ["Search"]]],
  ["feature", "lab_reading", [["DramaReading", { filter: "tv_show" }]]],
  ["feature", "articles_generate_words", [articles({ tab: "all", openCreate: "words" })]],
  ["feature", "from the future", [articles({ tab: "all" })]],
  ["from the future", undefined, []],
])("a task of the type %s with %s opens %j", (type, routeKey, screens) => {
  const navigate = jest.fn();
  const destination = taskDestination({ type, routeKey });
  if (typeof destination !== "string") for (const open of destination) open(navigate);
  expect(navigate.mock.calls).toEqual(screens);
});
