export const globalPrivacyPolicy = `
**We use personal data to help you learn a language, and for nothing else: we do not sell it, we show no advertising, and we do not read your contacts, your photos or your precise location. Your voice is recorded only while you use a feature that listens.**

## 1. Who is responsible

The controller of the personal data that is processed when you use the Selvano app on a phone, on a tablet or in a browser is {company} ("we", "us"). For every question about your data, and to use your rights, write to {email} or choose "Privacy Support" on the Support screen.

## 2. The personal data we collect

**Account.** Your e-mail address, or the address, name and picture of the Google account you sign in with; the name you choose; an invite code you used, and who invited you.

**Learning.** Your languages, level, goals and settings; your wordbook, reviews, articles, searches and test results; your text conversations with tutors, their summaries and your plans; what you choose to write under "About me"; your streaks, points, badges, leagues and study pods. Please keep sensitive details, such as your health or your beliefs, out of conversations and texts: Selvano does not need them.

**Voice.** **When you call a tutor, hold the talk button, record a text, take a speaking test or play WordSnap, your microphone is on and your speech is sent to our servers, where it is turned into text, assessed and answered.** A call goes on while the app is in the background, until it ends. We do not use your voice to identify you and create no voiceprint. You can refuse access to the microphone and still read, review words and practise in writing.

**Device and log data.** A random identifier made by the app, the model of your device, the versions of its system and of the app, its language, region code and time zone; your IP address and the time and result of requests; and, if you allow notifications, the token needed to send them.

**Use of the app.** Which screens you open, which main buttons you press and whether you finish a learning activity, under the identifier of your account. This never includes conversations, texts, recordings or your e-mail address. Before you sign in, nothing of this is recorded unless you have ticked the consent box.

**Problem reports.** The app keeps a short technical log on your device, from which personal details are removed. **It leaves your device only if you have turned on "Automatically send problem reports" in the settings and something goes wrong, or if you upload or export it yourself.** The setting is off until you turn it on, and you can clear the log at any time.

You are not obliged to give us any of this. Without an e-mail address, however, there is no account, and without the microphone no spoken practice.

## 3. How we use personal data

We use it to:

- create your account, sign you in and keep your progress the same on all your devices;
- recognise your speech, answer you, correct you and choose content of the right difficulty;
- plan your reviews and tasks, and run streaks, leagues and study pods;
- send you the invitations and reminders that you have set up;
- find faults, prevent cheating and abuse, and keep the services secure;
- learn which features help, and improve them;
- answer your questions and meet our legal duties.

Software suggests what you learn next on the basis of your level and your results. This changes what the app shows you and has no legal or similarly significant effect. You can change your level and your goals yourself. **We do not give your recordings or conversations to others for training their AI models.**

## 4. The basis for processing

| Purpose | Legal basis |
|---|---|
| Account, learning features, speech | the contract with you |
| Notifications, automatic problem reports, statistics before you sign in | your consent, which you can withdraw at any time |
| Statistics about the use of the app, security, prevention of abuse | our legitimate interest in a service that works and is safe |
| Records that the law requires | our legal obligations |

You can object to processing that rests on our legitimate interest by writing to {email}.

## 5. Disclosure and sharing

**We do not sell personal data and do not share it for advertising.** We disclose it only:

- to other learners: your name, picture, points and place on leaderboards and in leagues, your progress in a study pod that you join, and, to the person who invited you, the fact that you joined;
- to companies that work for us under contract and on our instructions: cloud hosting, e-mail delivery, speech recognition and synthesis, AI models, problem reports and usage statistics;
- to the provider of the account you sign in with, if it is one from elsewhere;
- to authorities or courts, if the law obliges us to, and to advisers where we must defend our rights;
- to a company that takes over Selvano, which stays bound by this policy. We tell you beforehand.

## 6. International transfer

Our servers and the companies that work for us may be in other countries than yours, also in countries whose law protects personal data less. For data from the European Economic Area, the United Kingdom or Switzerland we then rely on a decision that the country offers adequate protection, or on the standard contractual clauses approved for this purpose. Write to {email} if you would like a copy.

## 7. Retention

- **Account and learning data:** until you delete them or your account.
- **Voice:** until your speech has been recognised, assessed and answered. A recording that you can play again is kept, and deleted, together with the entry it belongs to.
- **Server logs:** up to 6 months.
- **Problem reports:** until the problem is solved, at most 90 days.

**When you delete your account, we keep it for 14 days, so that you can change your mind by signing in again. After that your data is deleted or made anonymous,** apart from what the law obliges us to keep.

## 8. Your rights

You can see and change most of your data in the app, and delete your account in the settings. Depending on where you live, you also have the right to:

1. know whether and how we process your data, and receive a copy of it;
2. have it corrected or deleted;
3. have its processing restricted, or object to it;
4. receive it in a common, machine-readable format, or have it passed on to somebody else;
5. withdraw a consent, without any effect on what was done before.

Write to {email}. We check that the request comes from you and answer within one month, free of charge. You can also complain to the data protection authority of the place where you live.

## 9. Security

Data is encrypted on its way to our servers. On your phone or tablet, the key to your session lies in the secure storage of the system. Few people at our side can reach personal data, and their access is recorded. No system is perfectly safe: if a breach puts you at risk, we tell you and the authorities without undue delay.

## 10. Children

Selvano is not meant for children under 13, or under the higher age at which children in your country can consent to online services, unless a parent or guardian has agreed. **If you learn that a child has given us personal data without this consent, write to {email}, and we will delete it.**

## 11. Cookies and similar technologies

The app uses no cookies. It stores on your device what it needs in order to work: your session, your settings, and copies of texts and sounds that make it faster. In a browser, the browser's local storage serves the same purpose. None of this follows you to other apps or websites. It is removed when you clear the data of the app or uninstall it.

## 12. Changes

We publish every new version of this policy in the app. We tell you at least 14 days before a change that matters to you takes effect, and ask for your consent where the law requires it.

**This policy takes effect on 7 August 2026 and was last updated on 7 August 2026.**

---

### Additional terms for California

If you live in California, the following applies as well.

- In the last 12 months we have collected the categories described in section 2: identifiers, internet activity, audio information, and inferences about your language level. We have disclosed them to service providers for the business purposes in section 3.
- **We do not sell personal information and do not share it for cross-context behavioral advertising**, also not that of people under 16. We use sensitive personal information only to provide the services.
- You have the right to know, to correct and to delete your personal information, and not to be treated worse because you use these rights. You may have somebody else make the request for you, with your written permission.
- Send your request to {email}. We answer within 45 days.
`;
