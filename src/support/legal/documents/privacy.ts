/*
 * Builds the privacy policy of the firm that operates an edition. A table describes the kinds of
 * data, and each entry becomes a subsection with the same points, set between sections of fixed
 * text. The table is made once, when the module loads, with periods from the settings; the body is
 * put together anew on each call. Whether the firm is the maker changes two passages: who is
 * responsible, and who receives data.
 */
import { settings } from '../../../core/app/settings';
import { CHANGES, LANGUAGE, SUPPORT, TAVORINA, type Firm } from './firm';

/**
 * Each period is set into a sentence, after “for” or “at most”, so it has to be a length of time
 * in words and not a bare number.
 */
const { kept } = settings.legal;

/** A kind of data, and the six things that people are told about each. */
type DataKind = {
  /**
   * Becomes the subheading of the entry.
   */
  title: string;
  /**
   * This field and those below follow a label and a colon, and the template adds the full stop.
   * They read on in the middle of a sentence and leave out their last full stop, even where a
   * second sentence stands inside.
   */
  what: string;
  /**
   * Who or what the data comes from, which needn't be the person: it can also be the app, the
   * device or a service such as Google.
   */
  source: string;
  /**
   * Begins with “to”, as the answer to “What we use it for”.
   */
  purpose: string;
  /**
   * An agreement, a law, an interest or a consent. The choice has effects further down: under
   * “Your rights”, people may object to what rests on an interest, and take back a consent.
   */
  basis: string;
  /**
   * Answers “How long it stays”, so it begins with a word such as “until” or “for”, or first names
   * the part that it is about.
   */
  stays: string;
  /**
   * The section “Who receives data” sums the receivers up again by hand, so a new kind of receiver
   * has to be added there as well.
   */
  receivers: string;
};

/**
 * Used alone and also with “, and our interest in …” after it, so it has to stay a phrase that can
 * be continued.
 */
const AGREEMENT = 'our agreement with you, the Terms of Service';
/**
 * Also continued or led into: “the list until your account is deleted, a report for …”. It
 * therefore stays a bare clause in lower case.
 */
const WITH_ACCOUNT = 'until your account is deleted';

/**
 * Entries appear on the page in this order. Some periods serve two of them: `proofs`, `devices`
 * and `messages` each fill two entries, so a new value in the settings changes both. The texts
 * also state what the app does, for instance that it takes email addresses and phone numbers out
 * of an error report before sending it, so a change to such behaviour needs a change here.
 */
const DATA: readonly DataKind[] = [
  {
    title: 'Your account',
    what: 'your email addresses and phone numbers, your username, the names and the picture that you add, your preferences, and how you signed up: by email, by phone or with a Google account',
    source: 'you, and Google if you use an account there',
    purpose: 'to sign you in, to reach you, and to show other members who writes',
    basis: AGREEMENT,
    stays: WITH_ACCOUNT,
    receivers:
      'our hosting provider and the services that deliver our emails and text messages; other people see your username, your name, your picture and what you make public in the settings',
  },
  {
    title: 'What you agreed to',
    what: 'the versions of the Terms of Service and of this policy that you accepted, when you did, and your confirmation that you are at least 13 years old',
    source: 'you',
    purpose: 'to be able to prove it',
    basis: 'the laws that oblige us to prove it',
    stays: `${WITH_ACCOUNT}, and after that for ${kept.proofs}`,
    receivers: 'our hosting provider',
  },
  {
    title: 'Your devices and the safety of your account',
    what: 'the devices on which you are signed in, those that you trust and that ask for no code, when they were last used and roughly where, which we work out from the internet address, and locks after too many failed tries',
    source: 'the devices themselves',
    purpose: 'to keep others out of your account and to let you see and end your sign-ins',
    basis: 'our interest, and yours, in safe accounts',
    stays: 'until you sign out there or remove the device; a lock ends by itself',
    receivers: 'our hosting provider',
  },
  {
    title: 'The number of your device',
    what: 'a random number that the app makes for itself. It is neither the number of your phone nor the one that ads use',
    source: 'the app',
    purpose:
      'to count the downloads of a day and to remember what was agreed to on this device, also without an account',
    basis: `${AGREEMENT}, and our interest in fair limits`,
    stays: `on your device until you remove the app or clear its data, and on our servers for ${kept.devices} after its last use`,
    receivers: 'our hosting provider',
  },
  {
    title: 'The address for push messages',
    what: 'an address under which messages reach the app on your phone',
    source: 'Google, once you allow notifications',
    purpose: 'to tell you about replies, new episodes and your account',
    basis: 'your consent, which you take back by turning notifications off',
    stays: `until you sign out or the address stops working, and at most ${kept.devices} after that`,
    receivers: 'our hosting provider and Google, which delivers the messages',
  },
  {
    title: 'Posts, replies and reactions',
    what: 'what you write in the community and how you react to others',
    source: 'you',
    purpose: 'to show it to the other people in the community, and to keep to its guidelines',
    basis: AGREEMENT,
    stays: 'until you delete it; when your account is deleted, posts and replies stay without your name',
    receivers: 'everybody who reads the community, and our hosting provider',
  },
  {
    title: 'Your agreement to the content policy',
    what: 'that the content policy was agreed to, when, and on which device or for which account',
    source: 'you',
    purpose: 'to hand references over only after it was agreed to',
    basis: AGREEMENT,
    stays: `as long as the device or the account is in use, and after that for ${kept.proofs}`,
    receivers: 'our hosting provider',
  },
  {
    title: 'Your watchlist and your reports about titles',
    what: 'the titles that you save, mark or hide, and the reports that you send about titles, with your name and email address where you give them',
    source: 'you',
    purpose: 'to keep your list for you, and to put right what is wrong',
    basis: `${AGREEMENT}, and our interest in a correct catalogue`,
    stays: `the list ${WITH_ACCOUNT}, a report for ${kept.messages} after it was dealt with`,
    receivers: 'our hosting provider; our support team reads the reports',
  },
  {
    title: 'Collections',
    what: 'the collections that you make, with their names, descriptions and notes, and those of others that you save',
    source: 'you',
    purpose: 'to keep them for you, and to show others the ones that you make public',
    basis: AGREEMENT,
    stays: `until you delete them, or ${WITH_ACCOUNT}`,
    receivers: 'our hosting provider, and everybody who opens a public collection',
  },
  {
    title: 'The log of sign-ins',
    what: 'when somebody signed in or tried to, in which way, from which kind of device and from which internet address',
    source: 'the device',
    purpose: 'to notice and to follow up abuse',
    basis: 'our interest, and yours, in safe accounts',
    stays: `for ${kept.signIns}`,
    receivers: 'our hosting provider, and the authorities where the law obliges us',
  },
  {
    title: 'Crash and error reports',
    what: 'what went wrong, what the app did just before, the model of your phone and the versions of Android and of the app. Before a report leaves your phone, the app takes out email addresses, phone numbers and keys',
    source: 'the app',
    purpose: 'to find and mend errors',
    basis: 'our interest in an app that works',
    stays: `for ${kept.errorReports}`,
    receivers: 'the service that collects these reports for us',
  },
  {
    title: 'How the app is used',
    what: 'events such as that an ad was offered, and that somebody without an account visited',
    source: 'the app',
    purpose: 'to learn what works, and how many people use Lumora',
    basis: 'your consent where the law asks for it, and elsewhere our interest in a better app',
    stays: `for ${kept.analytics}`,
    receivers: 'our hosting provider, and Google, whose analytics some editions of the app contain',
  },
  {
    title: 'Messages and notices to us',
    what: 'what you write to our support team or send as a copyright notice, with your name, your address and your photos. Before a photo leaves your phone, the app takes out when and where it was taken',
    source: 'you, or whoever writes to us about you',
    purpose: 'to answer and to deal with the matter',
    basis: `${AGREEMENT}, and the laws on copyright and on unlawful content`,
    stays: `for ${kept.messages} after the matter is closed`,
    receivers:
      'our support team and our hosting provider; a member whose post is named in a copyright notice learns who sent it',
  },
];

/**
 * “### ” puts an entry one level below the “## ” section around it. For the log of sign-ins, the
 * second point reads “- Where it comes from: the device.”, with the full stop from here. There is
 * no line break at the end; whoever joins the entries adds the empty line between them.
 */
const told = ({ title, what, source, purpose, basis, stays, receivers }: DataKind) => `### ${title}

- What it is: ${what}.
- Where it comes from: ${source}.
- What we use it for: ${purpose}.
- What allows us to: ${basis}.
- How long it stays: ${stays}.
- Who receives it: ${receivers}.`;

/**
 * A constant, because the only firm that it speaks of is the maker; the other case needs the name
 * of the operator and is a function.
 */
const MAKERS_EDITION = `${TAVORINA.name} makes Lumora and operates this edition of it. If you have an edition that another firm operates, that firm's own policy holds for it.`;

/** The second firm runs what the maker built. */
const anotherEdition = (name: string) =>
  `${name} operates this edition of Lumora. The app is made by ${TAVORINA.name}, which also operates an edition of its own, under its own policy.`;

/**
 * Gives a heading and a body, in the same shape as the other documents. It needs more of the firm
 * than they do, because the first sentence says in full who is responsible.
 */
export function privacy(firm: Firm) {
  // `form` and `registration` stand between commas after the name, so they must read as parts of a
  // list. `country` follows “outside” and “the law of”, so a name that takes an article, as “the
  // Netherlands” does, has to bring it along.
  const { name, form, registration, address, country } = firm;
  // Compared by name and not by object, so a copy of the maker's record counts as the maker too,
  // and another firm must not carry the same name.
  const isMaker = name === TAVORINA.name;
  // For a firm that isn't the maker, the list of receivers gets one more point. Its line break is
  // inside the inserted string, so that the maker's edition has no empty line in the middle of the
  // list. The sentence after the shared “Changes” text still belongs to that section, because the
  // next “## ” comes only with the language section; placed after that, it would end up under the
  // wrong heading. The 30 days and the age of 13 are plain text here, as in the other documents.
  return {
    heading: 'Privacy Policy',
    body: `Lumora is an app that is operated by ${name}, ${form}, ${registration}, ${address}. In this policy, “we”, “us” and “our” mean ${name}.

It says which personal data we handle when you use the app, with or without an account, and what you can decide about it.

## Who is responsible

${name} is responsible for your personal data. ${isMaker ? MAKERS_EDITION : anotherEdition(name)}

## In short

- You can browse, search and get references without an account.
- For an account, an email address, a phone number or a Google account is enough, and your confirmation that you are at least 13 years old.
- What you write in the community, and collections that you make public, can be read by everybody.
- Ads pay for Lumora. Where the law asks for your consent to what they do with your data, so does the app.
- You can get a copy of your data and delete your account in the app.

## The data that we handle

${DATA.map(told).join('\n\n')}

## Profile pictures

You choose your picture from your photos, and the app makes a large one smaller before it leaves your phone. We may look at a new picture before others see it; until then, they see the one before. You can take your picture away at any time.

## Advertising

The ads in Lumora come from ad networks such as Google and AppLovin. To choose and to count ads, they use the advertising number of your phone, its internet address, and details about the phone and the app. They answer for what they do with that, under their own policies.

Where the law asks for it, a form appears before the first ad. There you say whether ads may be made to fit you and whether their effect may be measured. You can change your mind at any time: open “Settings” and choose “Privacy options”.

Some ads you start yourself, for instance to get more links on the same day. The network then tells us that you watched the ad to its end, and nothing more about you.

## What the app leaves alone

The app doesn't read your contacts, your calendar, your messages, your calls or your location, and it uses neither the camera nor the microphone. Of your photos it gets only those that you choose.

It asks Android about a few apps only: the download managers that can take a link, an app for trailers, and an older app of the maker from which you can bring your sign-in along. It needs the answer to show you the right buttons.

Your latest searches stay on your device. What your download manager does with a link, we don't learn.

## Who receives data

- the providers that run our servers;
- the services that deliver our emails, text messages and push messages;
- the service that collects crash and error reports, and the one that does our analytics;
- ad networks, and the provider of the form in which you choose about ads;
- Google, when you use an account there to sign in;
- other people, for what you make public;${isMaker ? '' : `\n- ${TAVORINA.name}, as far as it looks after the app and its servers for us;`}
- authorities and courts, where the law obliges us.

## Data in other countries

Some of them work outside ${country}, or have servers elsewhere. We give them data only where the law of ${country} and of the place where you live allows it, and with the protection that it asks for.

## Automated decisions

Software may check posts and replies. It can hide one that seems to break the community guidelines, or restrict who wrote it. “Decisions about you” in the settings shows you each decision, says whether it was made automatically, and lets you appeal to our team.

## Children

Accounts and the community are for people aged 13 and over. If you know of an account of a younger child, write to us, and we delete it.

## Your rights

- You can ask which data we have about you, and get a copy of it. You can also save one yourself: open “Settings” and choose “Export my data”.
- You can have wrong data put right and data deleted, and have us use it less or hand it to somebody else.
- You can object to what we do because of an interest of ours.
- You can take back a consent at any time; what happened before stays lawful.
- You can complain to the data protection authority of ${country} or of the place where you live.

Write to ${SUPPORT} to use your rights. We may have to make sure that it is really you.

## Deleting your account

You can delete your account in the settings. That happens 30 days after you asked for it, so that you can change your mind. The page Delete your account says how it works and what remains.

## Contact

Write to ${SUPPORT}, or by post to ${name}, ${address}.

${CHANGES}

When we change this policy, the app asks you to acknowledge the new version the next time you use it.

${LANGUAGE}`,
  };
}
