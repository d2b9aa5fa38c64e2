/** A name in English and in Chinese. */
export type Names = readonly [english: string, chinese: string];

/** The app fills this one from the daily recommendations. */
export const RECOMMENDED: Names = ["Daily picks", "每日精选"];

/** The albums of the shelf, in the order in which they are offered; an article names its own by the slug. */
export const ALBUMS: Record<string, Names> = {
  nature: ["Nature", "自然"],
  stories: ["Stories", "故事"],
  science: ["Science", "科学"],
  daily: ["Daily life", "日常生活"],
  history: ["History", "历史"],
  culture: ["Culture", "文化"],
  travel: ["Travel", "旅行"],
  work: ["Work", "职场"],
  health: ["Health", "健康"],
  technology: ["Technology", "科技"],
};

/** Short articles of every album. */
export const QUICK_READS = { slug: "quick", names: ["Quick reads", "轻松短读"] as Names, words: 280 };

export const TOPICS: Record<string, Names> = {
  animals: ["Animals", "动物"],
  plants: ["Plants", "植物"],
  sea: ["The sea", "海洋"],
  sky: ["Sky and space", "天空与太空"],
  food: ["Food", "美食"],
  family: ["Family", "家庭"],
  friends: ["Friends", "朋友"],
  city: ["City life", "城市生活"],
  places: ["Places", "地方"],
  inventions: ["Inventions", "发明"],
  mind: ["The mind", "心灵与大脑"],
  body: ["The body", "身体"],
  money: ["Money", "金钱"],
  language: ["Language", "语言"],
  music: ["Music and art", "音乐与艺术"],
  sport: ["Sport", "运动"],
};
