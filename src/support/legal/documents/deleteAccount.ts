/*
 * Builds the page that tells how to delete an account, with or without the app, and what goes and
 * what stays. Only the operator's name comes from the firm; the rest is the same for each edition.
 */
import { CHANGES, LANGUAGE, SUPPORT, type Firm } from './firm';

/**
 * The 30 days, and the rule that posts stay without a name, are written out here and again in the
 * privacy policy. Neither comes from the settings, so both texts have to be changed together.
 */
export function deleteAccount({ name }: Firm) {
  // Words in quotes, such as “Danger Zone”, are labels that the reader looks for in the app, so
  // they follow its wording.
  return {
    heading: 'Delete your account',
    body: `Lumora is operated by ${name}. On this page, “we”, “us” and “our” mean ${name}.

Here you read how to delete your Lumora account, and what happens to its data.

## In the app

- Open “Settings”.
- Go to “Danger Zone” and choose “Delete account”.
- Enter your password, if you have one, and ask for a code. We send it to you by email or text message.
- Enter the code and confirm.

## Without the app

If you no longer have the app or can't sign in, write to ${SUPPORT} from the email address of your account, and ask us to delete it.

## You have 30 days to change your mind

Your account is deleted 30 days after you asked for it. Until then, sign in and cancel the deletion if you want to keep your account.

## What is removed

- your profile with your names, your username and your picture;
- your email addresses, your phone numbers and the accounts that you connected;
- your watchlist, your collections and your preferences;
- your sign-ins on all devices.

## What remains, and why

- Your posts and replies stay, without your name, so that the conversations of others can still be followed.
- Copyright notices, reports and what you wrote to us stay as long as we need them to deal with the matter and with claims about it.
- Proofs of what you agreed to, and the log of sign-ins, stay as long as we need them to answer claims and to stop abuse, or as long as the law obliges us to keep them. The Privacy Policy says how long that is.

## Get a copy first

You can save a copy of your data before you go: open “Settings” and choose “Export my data”.

## Contact

Write to ${SUPPORT} if anything about this is unclear.

${CHANGES}

${LANGUAGE}`,
  };
}
