/**
 * Builds the sentences that have names, counts and times in them, once in English and once in
 * Chinese. ENGLISH is the model: BuiltInLabels is inferred from it and CHINESE is declared as that
 * type, so a key missing from CHINESE does not compile. Only the two card stats group their
 * digits; the other labels put numbers in as they come. Tier names are looked up in one list per
 * language through a shared helper.
 */
const grouped = (miles: number) => miles.toLocaleString();
/**
 * Only 1 takes the singular, so 0 gives "0 members". The Chinese texts need no such choice and put
 * the number in directly.
 */
const people = (members: number) => (members === 1 ? "1 member" : `${members} members`);

/** Texts with names and numbers in them, which the dictionaries do not have. */
export const ENGLISH = {
  youSuffix: " (You)",
  nameJoin: ", ",
  quoteOpen: "“",
  quoteClose: "”",
  // The grouping follows the device's locale and not the language of the text: 12500 reads
  // "12,500" on an English device and may look different on another.
  cardStat: (miles: number, members: number) => `This week ${grouped(miles)} miles · ${people(members)}`,
  /** The same where there is no room for one line. */
  cardStatRows: (miles: number, members: number) => [`${grouped(miles)} miles`, people(members)],
  unlockHint: (level: number) => `Reach LV${level} to create`,
  gotEncourage: (names: string) => `${names} cheered you on`,
  ownerLine: (name: string) => `Owner ${name}`,
  fromLine: (sender: string, source: string) => `From ${sender} · ${source}`,
  // Without miles the amount is dropped, so the button never says "+0 miles".
  claimBtn: (miles: number) => (miles > 0 ? `Claim +${miles} miles` : "Claim"),
  expireHint: (hours: number) => `Unclaimed cheers expire in ${hours}h`,
  shareText: (pod: string, code: string, link: string) =>
    `Join my pod "${pod}" on Selvano! Invite code ${code} — tap to join → ${link}`,
  confirmDisbandMsg: (pod: string) => `Disband "${pod}"? Members will be removed and this cannot be undone.`,
  confirmLeaveMsg: (pod: string) => `Leave "${pod}"? You can rejoin anytime with the invite code.`,
  confirmKickMsg: (name: string) => `Remove ${name} from this pod?`,
  feedJoined: (actor: string) => `${actor} joined the pod`,
  feedCreated: (actor: string) => `${actor} created the pod`,
  feedLeft: (actor: string) => `${actor} left the pod`,
  // An empty title leaves out the quoted part: level 5 gives "Lv.5" alone, and with the title
  // Diver it gives Lv.5 "Diver". Pass an empty string and not undefined, which would be printed as
  // a word.
  feedLevelUp: (actor: string, level: number, title: string) =>
    `${actor} reached Lv.${level}${title && ` "${title}"`}`,
  // The tier is a finished name here, such as tierName returns, not a number. Left empty, it takes
  // the dot before it away as well.
  feedBadge: (actor: string, badge: string, tier: string) =>
    `${actor} unlocked "${badge}"${tier && ` · ${tier}`}`,
  feedMilestone: (miles: number) => `Pod weekly total passed ${miles} miles!`,
  feedStreak: (actor: string, days: number) => `${actor} hit a ${days}-day streak`,
  // The helper and the list are constants declared further down. That works because they are read
  // when the label is called; a call while this module is still loading would throw.
  tierName: (tier: number) => nameOfTier(tier, ENGLISH_TIERS, `Tier ${tier}`),
  mergedBadges: (actor: string, count: number) => `${actor} unlocked ${count} badges today`,
  mergedLevels: (actor: string, level: number) => `${actor} climbed to Lv.${level} today`,
  mergedStreaks: (actor: string, count: number) => `${actor} lit ${count} streak milestones today`,
  mergedGeneric: (actor: string, count: number) => `${actor} has ${count} updates today`,
  timeMinAgo: (minutes: number) => `${minutes}m ago`,
  timeHourAgo: (hours: number) => `${hours}h ago`,
  timeDayAgo: (days: number) => `${days}d ago`,
  nextMilestone: (miles: number) => `${miles} miles to the next milestone`,
  claimedXp: (miles: number) => `Claimed +${miles} miles`,
  encourageTitle: (name: string) => `Cheer ${name} on`,
  sendXp: (miles: number) => `+${miles} miles this send`,
  overQuota: (quota: number) => `Past ${quota}/day you can still send — just no miles`,
  sentXp: (miles: number) => `Sent · +${miles} miles`,
  mergedTag: (count: number) => `${count} updates`,
  encourageQuick: "Cheer them on",
};

/**
 * Taken from the English object, so a new label is added there first, and the compiler then asks
 * for it in CHINESE.
 */
export type BuiltInLabels = typeof ENGLISH;

/**
 * The parameters have no types of their own because they get them from BuiltInLabels. Their order
 * is that of the English functions, though the sentence may use them in another one.
 */
export const CHINESE: BuiltInLabels = {
  youSuffix: "（你）",
  nameJoin: "、",
  quoteOpen: "「",
  quoteClose: "」",
  cardStat: (miles, members) => `本周 ${grouped(miles)} 海里 · ${members} 人`,
  cardStatRows: (miles, members) => [`${grouped(miles)} 海里`, `${members} 人`],
  unlockHint: (level) => `升到 LV${level} 即可创建`,
  gotEncourage: (names) => `${names} 给你发了鼓励`,
  ownerLine: (name) => `群主 ${name}`,
  fromLine: (sender, source) => `来自 ${sender} · ${source}`,
  claimBtn: (miles) => (miles > 0 ? `收下鼓励 +${miles} 海里` : "收下鼓励"),
  expireHint: (hours) => `未领取的鼓励 ${hours} 小时后过期`,
  shareText: (pod, code, link) => `加入我的沃群「${pod}」一起学！邀请码 ${code}，点这里直接加入 → ${link}`,
  confirmDisbandMsg: (pod) => `确定解散「${pod}」？成员将各自离群，此操作不可撤销。`,
  confirmLeaveMsg: (pod) => `确定退出「${pod}」？之后可凭邀请码再次加入。`,
  confirmKickMsg: (name) => `确定将 ${name} 移出沃群？`,
  feedJoined: (actor) => `${actor} 加入了沃群`,
  feedCreated: (actor) => `${actor} 创建了沃群`,
  feedLeft: (actor) => `${actor} 离开了沃群`,
  // As in English, an empty title takes its quotation marks along.
  feedLevelUp: (actor, level, title) => `${actor} 升到了 Lv.${level}${title && `「${title}」`}`,
  feedBadge: (actor, badge, tier) => `${actor} 点亮了「${badge}」${tier && `· ${tier}`}`,
  feedMilestone: (miles) => `本周全群共学突破 ${miles} 海里！`,
  feedStreak: (actor, days) => `${actor} 连续打卡达 ${days} 天`,
  // A tier beyond the list gets a numbered name: 7 becomes 第7阶, where English has "Tier 7".
  tierName: (tier) => nameOfTier(tier, CHINESE_TIERS, `第${tier}阶`),
  mergedBadges: (actor, count) => `${actor} 今天解锁了 ${count} 枚勋章`,
  mergedLevels: (actor, level) => `${actor} 今天连升至 Lv.${level}`,
  mergedStreaks: (actor, count) => `${actor} 今天点亮 ${count} 个连签里程碑`,
  mergedGeneric: (actor, count) => `${actor} 今天有 ${count} 条新动态`,
  timeMinAgo: (minutes) => `${minutes} 分钟前`,
  timeHourAgo: (hours) => `${hours} 小时前`,
  timeDayAgo: (days) => `${days} 天前`,
  nextMilestone: (miles) => `距下一里程碑还差 ${miles} 海里`,
  claimedXp: (miles) => `已收下 +${miles} 海里`,
  encourageTitle: (name) => `给 ${name} 送一句鼓励`,
  sendXp: (miles) => `本次 +${miles} 海里`,
  overQuota: (quota) => `超过每日 ${quota} 次仍可发送，仅不再产海里`,
  sentXp: (miles) => `已送出 · +${miles} 海里`,
  mergedTag: (count) => `${count} 条动态`,
  encourageQuick: "鼓励一下",
};

/**
 * The position is the tier number. The first entry only holds place 0, so tier 1 is Krill and tier
 * 6 is Whale. Both lists need the same order and length, or one tier would differ between the
 * languages.
 */
const ENGLISH_TIERS = ["", "Krill", "Minnow", "Swordfish", "Orvo", "Shark", "Whale"];
const CHINESE_TIERS = ["", "虾米", "小鱼", "剑鱼", "奥沃", "鲨鱼", "巨鲸"];

/**
 * The fallback is for a position that the list does not have, as with 7 or -1.
 */
const nameOfTier = (tier: number, names: string[], other: string) => names[tier] ?? other;
