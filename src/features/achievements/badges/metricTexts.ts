import type { LocalisedText } from "@/features/progress/localisedText";

export interface MetricTexts {
  labelI18n: LocalisedText;
  /** Without one the metric is a deed that is done once. */
  unitI18n?: LocalisedText;
}

const inThree = (en: string, simplified: string, traditional: string): LocalisedText => ({
  "zh-CN": simplified,
  "zh-TW": traditional,
  en,
});

const metric = (
  en: string,
  simplified: string,
  traditional: string,
  unitI18n?: LocalisedText,
): MetricTexts => ({ labelI18n: inThree(en, simplified, traditional), unitI18n });

const UNITS = {
  words: inThree("words", "词", "單字"),
  articles: inThree("articles", "篇", "篇"),
  videos: inThree("videos", "个", "個"),
  minutes: inThree("minutes", "分钟", "分鐘"),
  times: inThree("times", "次", "次"),
  days: inThree("days", "天", "天"),
  friends: inThree("friends", "人", "人"),
};

/** What a badge counts, by the server's code. They belong to the badges, which speak three languages. */
export const BADGE_METRIC_TEXTS: Partial<Record<string, MetricTexts>> = {
  VOCABULARY_TOTAL: metric(
    "Learned and familiar words",
    "累计学会与熟悉的单词",
    "累計學會與熟悉的單字",
    UNITS.words,
  ),
  MASTERED_WORD_TOTAL: metric("Learned words", "累计学会的单词", "累計學會的單字", UNITS.words),
  REVIEW_WORD_TOTAL: metric("Reviewed words", "累计复习的单词", "累計複習的單字", UNITS.words),
  ARTICLE_READ_TOTAL: metric("Articles finished", "累计读完的文章", "累計讀完的文章", UNITS.articles),
  VIDEO_DONE_TOTAL: metric("Videos finished", "累计看完的视频", "累計看完的影片", UNITS.videos),
  VOICE_MINUTES_TOTAL: metric(
    "Speaking practice time",
    "累计开口练习时长",
    "累計開口練習時長",
    UNITS.minutes,
  ),
  EXPRESS_USED_TOTAL: metric(
    "Expression practices completed",
    "累计完成表达练习",
    "累計完成表達練習",
    UNITS.times,
  ),
  WORDS_ADDED_TOTAL: metric(
    "Words marked while reading",
    "累计标记的生词与熟词",
    "累計標記的生詞與熟詞",
    UNITS.words,
  ),
  TOTAL_ACTIVE_DAYS: metric("Learning days", "累计学习", "累計學習", UNITS.days),
  BEST_STREAK_DAYS: metric(
    "Longest learning streak",
    "保持过的最长连续学习",
    "保持過的最長連續學習",
    UNITS.days,
  ),
  CURRENT_STREAK_DAYS: metric("Current learning streak", "当前连续学习", "當前連續學習", UNITS.days),
  INVITE_TOTAL: metric(
    "Friends invited and qualified",
    "累计邀请并达标的好友",
    "累計邀請並達標的好友",
    UNITS.friends,
  ),
  INPUT_DONE_TOTAL: metric(
    "Articles or videos finished",
    "累计读完文章或看完视频",
    "累計讀完文章或看完影片",
    UNITS.times,
  ),
  HIDDEN_MONTH_OWL: metric(
    "Studied between 2 and 4 AM",
    "曾在凌晨 2 点到 4 点学习",
    "曾在凌晨 2 點到 4 點學習",
  ),
  HIDDEN_EARLY_BIRD: metric(
    "Studied between 4 and 6 AM",
    "曾在清晨 4 点到 6 点学习",
    "曾在清晨 4 點到 6 點學習",
  ),
  HIDDEN_DAILY_SURGE_MAX: metric(
    "Most learned and familiar words in one day",
    "单日最多学会与熟悉的单词",
    "單日最多學會與熟悉的單字",
    UNITS.words,
  ),
  HIDDEN_NEW_YEAR_READ: metric(
    "New Year study sessions completed",
    "累计完成跨年学习",
    "累計完成跨年學習",
    UNITS.times,
  ),
  HIDDEN_COMEBACK: metric(
    "Longest break before coming back",
    "重新开始前最长休息时间",
    "重新開始前最長休息時間",
    UNITS.days,
  ),
  HIDDEN_COLLECTOR: metric(
    "Complete any growth badge line",
    "集齐任意一条成长勋章线",
    "集齊任意一條成長勳章線",
  ),
  HIDDEN_TREASURE_WORD: metric(
    "Looked up the word “treasure”",
    "曾查过 treasure 这个词",
    "曾查過 treasure 這個單字",
  ),
  HIDDEN_STUBBORN_WORD: metric(
    "Remembered a word after forgetting it 5 times",
    "记住了一个忘过 5 次的单词",
    "記住了一個忘過 5 次的單字",
  ),
  gam_voice_session_done: metric(
    "Speaking practices completed",
    "累计完成开口练习",
    "累計完成開口練習",
    UNITS.times,
  ),
  gam_pod_joined: metric("Join a pod", "加入一个沃群", "加入一個沃群"),
  gam_article_read_done: metric("Articles finished", "累计读完的文章", "累計讀完的文章", UNITS.articles),
  gam_video_done: metric("Videos finished", "累计看完的视频", "累計看完的影片", UNITS.videos),
  gam_lesson_point_done: metric(
    "Lesson steps completed",
    "累计完成学习节点",
    "累計完成學習節點",
    UNITS.times,
  ),
  gam_express_used: metric(
    "Expression practices completed",
    "累计完成表达练习",
    "累計完成表達練習",
    UNITS.times,
  ),
  gam_egg_balloon_day: metric(
    "Popped a balloon on the daytime home page",
    "曾在白昼的首页戳破一只气球",
    "曾在白晝的首頁戳破一隻氣球",
  ),
  gam_egg_balloon_night: metric(
    "Popped a balloon on the nighttime home page",
    "曾在夜晚的首页戳破一只气球",
    "曾在夜晚的首頁戳破一隻氣球",
  ),
  gam_word_marked: metric(
    "Words marked while reading",
    "累计标记的生词与熟词",
    "累計標記的生詞與熟詞",
    UNITS.words,
  ),
  gam_review_word_done: metric("Reviewed words", "累计复习的单词", "累計複習的單字", UNITS.words),
};
