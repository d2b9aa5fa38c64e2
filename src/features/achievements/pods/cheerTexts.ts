/** The texts of the cheer sheet. Whoever reads no Chinese reads them in English. */
const CHEER_TEXTS = {
  en: {
    // Both languages need the same keys and the same arguments, since a caller gets one or the
    // other without knowing which.
    title: (name: string) => `Cheer ${name} on`,
    sub: "Once per podmate per day · pick an Orvo sticker",
    changeOne: "Shuffle",
    todayXpUsage: "Today's mile cheers",
    sendXp: (miles: number) => `+${miles} miles this send`,
    sendNoXp: "No miles this send",
    overQuota: (quota: number) => `Past ${quota}/day you can still send — just no miles`,
    send: "Send",
    noXpNote: "Invite-relation cheers give no miles · pure support",
    failed: "Send failed — you may have cheered them today already",
  },
  zh: {
    title: (name: string) => `给 ${name} 送一句鼓励`,
    sub: "每天每位群友 1 次 · 选一张奥沃贴纸",
    changeOne: "换一批",
    todayXpUsage: "今日海里鼓励",
    sendXp: (miles: number) => `本次 +${miles} 海里`,
    sendNoXp: "本次不产海里",
    overQuota: (quota: number) => `超过每日 ${quota} 次仍可发送，仅不再产海里`,
    send: "送出鼓励",
    noXpNote: "邀请关系互动不产海里 · 纯支持",
    failed: "发送失败，今天可能已经鼓励过 TA 了",
  },
};

/**
 * Looks at the beginning only, so "zh", "zh-CN" and "zh-Hant" all get Chinese, while "fr" gets
 * English. The test minds upper and lower case: "ZH" gets English.
 */
export const cheerTexts = (locale: string) => CHEER_TEXTS[locale.startsWith("zh") ? "zh" : "en"];
