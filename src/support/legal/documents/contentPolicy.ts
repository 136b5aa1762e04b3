import { CHANGES, LANGUAGE, RIGHTS, SUPPORT, type Firm } from './firm';

/**
 * `storage` lands in the middle of a sentence, after “kept by” and before a comma, so it has to be
 * a phrase without a full stop. `noticePostal` fills a whole point after “- ”, so it is expected
 * to be a single line.
 */
export function contentPolicy({ name, storage, noticePostal }: Firm) {
  // Other texts repeat some of what is said here. The privacy policy also tells that a member
  // learns who sent a notice about their post, and the page on deleting an account says that
  // notices outlast the account. A change to either rule has to reach those texts too.
  return {
    heading: 'Content and Copyright Policy',
    body: `Lumora is an app that helps you find films and series. It is operated by ${name}, and in this policy, “we”, “us” and “our” mean ${name}.

This policy says what the app hands over, what you may do with it, and how people whose work appears in Lumora without their permission can have that changed.

## No films in the app

The app stores no films or series, plays none and serves none. It hands a reference to a download manager on your phone, and that app does the rest.

## Two kinds of references

- A download link leads to a file of the catalogue. These files are kept by ${storage}, not in the app, and each link works for a limited time.
- Another source leads to files that other people offer. We neither keep nor check them, and we show them as what they are.

## Lawful use

Get only what you have the right to get, and share only what you have the right to share. What the law allows differs from country to country; the law of the place where you are counts.

## How to send a copyright notice

Send your notice by email to ${RIGHTS}, or by post to:

- ${noticePostal}

You need no account for it. The reports inside the app are for other problems with a title and don't take the place of a notice.

## What your notice must contain

- your name, your postal address, and an email address or phone number at which we reach you;
- the work that is yours;
- where in Lumora you found it: the link to the page, or the title's name and year;
- your statement that you believe in good faith that this use isn't allowed by the copyright owner, their agent or the law;
- your statement that your notice is accurate and, under penalty of perjury, that you own the copyright or may act for its owner;
- your signature; your full name, typed, is enough.

## What happens with your notice

We look at every notice. If it is complete and well founded, we take away the references that it names. If something is missing, we ask you for it.

If a member of ours had posted what you name, we tell that member about the notice and who sent it.

Whoever claims something in a notice that they know to be wrong may have to pay for the damage.

## Counter-notices

If something of yours was taken away by mistake, write to ${RIGHTS}. Say what it was and where it stood, why you think that it was a mistake, and how we reach you, and sign with your full name.

We pass your answer on to the person who sent the notice. If they don't go to court about it, we can put back what was taken away.

## Repeat infringers

We close the accounts of members who infringe the rights of others again and again.

## Contact

Copyright matters go to ${RIGHTS}, all other questions about this policy to ${SUPPORT}.

${CHANGES}

${LANGUAGE}`,
  };
}
