/*
 * The English wording of the terms, written once and filled with the details of the firm that is
 * passed in. The body is plain text in the small notation that `parseLegalBody` reads: `## ` opens
 * a section, `- ` a point, and a blank line ends a paragraph or list. `CHANGES` and `LANGUAGE`
 * bring their own section headings, so the paragraph between them still belongs to the section
 * that `CHANGES` opens. The test expects these two as the last sections, so new ones go before
 * them.
 */
import { CHANGES, LANGUAGE, SUPPORT, type Firm } from './firm';

/**
 * Each value lands in the middle of an English sentence and has to read well there: `law` follows
 * “governed by”, `courts` follows “heard by”, and `storage` is the subject of “keeps”. None may
 * hold a line break, since the test takes a paragraph as a single line. `SUPPORT` stands bare in
 * its sentence, because `legalSpans` finds the mail address by itself and turns it into a link.
 */
export function terms({ name, form, registration, address, law, courts, storage }: Firm) {
  // The heading stays out of the body, which therefore starts with its preamble, two paragraphs by
  // the test. The lines of the body must start at the left edge: the parser looks for marks at the
  // very start of a line, so an indented `- point` would become part of a paragraph. “Decisions
  // about you” has to equal the English label of that settings entry, which the test compares.
  return {
    heading: 'Terms of Service',
    body: `These terms are the agreement between you and ${name}, which operates the Lumora app. In these terms, “we”, “us” and “our” mean ${name}.

They cover the app, the accounts and the community. They hold for everybody who uses Lumora, with or without an account.

## What Lumora does and doesn't do

Lumora is a catalogue of films and series. You can browse and search it, keep lists, talk with others in the community, and hand references to a download manager on your phone.

The app doesn't play, store or serve films or series. The transfer is done by the download manager, an app by somebody else that has its own terms.

Lumora costs nothing. Ads pay for it. We may change, limit or end parts of it, and there can be a limit on how many links you get in a day.

## Your age and your account

You must be at least 13 years old to have an account or to take part in the community. Where the law of your country asks for a higher age or for your parents' consent, that holds too.

An account is for one person. Give us details that are true, keep your sign-in to yourself, and write to us if you think that somebody else uses your account.

## Lawful use

Use Lumora only for what the law allows where you are. In particular, you may not:

- get or share a work without having the right to do so;
- get around limits, locks or the protection of the app, or disturb the service;
- read out the catalogue with software, or offer it as your own;
- use the account or the name of another person.

## References and where they lead

A title's page can offer two kinds of references. A download link leads to a file of the catalogue, which ${storage} keeps. Another source leads to files that other people offer; we neither keep nor check those.

Before you get your first reference, the app asks you to agree to its content policy. What you then download and what you do with it is your decision, and you answer for it.

## What you post in the community

Your posts and replies must follow the law and the community guidelines, which you find in the app. We may hide or remove what breaks them, and restrict who wrote it. “Decisions about you” in the settings shows you each such decision, and there you can appeal.

What you write stays yours. You allow us, free of charge and everywhere, to store it, to show it in Lumora, to translate it and to fit it to the screen. When you delete your account, your posts and replies stay without your name, and this permission stays with them.

## Copyright notices

If your work appears in Lumora without your permission, send us a notice. The Content and Copyright Policy says where it goes and what it must contain.

## Ending your use

You can stop using Lumora at any time, and delete your account in the settings.

We may restrict or close an account whose owner seriously or repeatedly breaks these terms or the law. Unless the law forbids it, we say why, and you can object by writing to us.

## What we don't promise

We offer Lumora as it is. We don't promise that it is always there, that the catalogue is free of mistakes, or that a reference works and leads to what you expect.

## Liability

Nothing in these terms limits a liability that the law doesn't let us limit, such as for harm done on purpose or to a person's life or health.

For everything else, our liability ends at the amount that you paid us for Lumora in the twelve months before the damage.

If others make a claim against us because you broke these terms or the law, you make good what it costs us, as far as you are to blame.

## Law and courts

These terms are governed by ${law}. Disputes about them are heard by ${courts}.

If you use Lumora as a consumer, you keep every right and every court that the law of the country where you live gives you.

## Who operates Lumora

${name}, ${form}, ${registration}, ${address}.

## Contact

Write to ${SUPPORT} with any question about these terms.

${CHANGES}

If a change is material, you have to accept the new version before you can go on using your account. We record which version you accepted.

${LANGUAGE}`,
  };
}
