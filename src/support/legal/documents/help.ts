/*
 * Builds the help document of one firm: where to write, what to tell, and what to try when a
 * download fails. It takes only the operator's name and the shared addresses, and ends with the
 * same sections as the other documents.
 */
import { CHANGES, LANGUAGE, RIGHTS, SUPPORT, type Firm } from './firm';

/**
 * The details of deletion and privacy are left to their own pages, so a period such as the 30 days
 * needn't be kept up here. Those pages are named by their headings, as plain text, so a new
 * heading there has to be carried over by hand.
 */
export function help({ name }: Firm) {
  // That the download manager does the transfer, and not the app, is also what the content policy
  // says; the two must agree. “Report this title” and the other quoted names are labels in the
  // app.
  return {
    heading: 'Help with the app',
    body: `Lumora is an app that helps you find films and series and hands them to your download manager. It is operated by ${name}, and on this page, “we”, “us” and “our” mean ${name}.

Here you read where to find help, and what we need to know to help you quickly.

## Where to write

Write to ${SUPPORT} with any question about the app. “Help & Support” in the app has answers to many questions.

If your work appears in Lumora without your permission, write to ${RIGHTS}.

## What to tell us

- what you wanted to do, and what happened instead;
- the title that it is about, if there is one;
- your phone's model and its version of Android;
- the email address of your account, if you have one. Our team never asks for your password or for a code.

A screenshot often says more than many words.

## A download fails or is slow

The download manager on your phone does the transfer, not Lumora. These often help:

- Try again on another network, or later.
- Let the download manager use fewer connections at a time.
- If the link has run out, get a new one on the title's page.
- Make sure that there is room left on your phone.

If the download manager itself shows an error, the people who make it know best.

## Something about a title is wrong

Open the title's page and choose “Report this title”. You need an account for that. Without one, choose “Report a problem or a copyright claim” in the settings, or write to ${SUPPORT}.

This is also the way to tell us about a reference that leads to the wrong file.

## Your account and your data

You can save a copy of your data and delete your account in “Settings”. The pages Delete your account and Privacy Policy say what happens then. If you can't sign in any more, write to us from the email address of your account.

${CHANGES}

${LANGUAGE}`,
  };
}
