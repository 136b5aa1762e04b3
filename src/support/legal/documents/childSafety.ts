/*
 * Builds the child safety standards of one firm as a heading and a body. The body is light markup,
 * with “## ” before a section, “- ” before a point and an empty line between blocks, and it ends
 * with the two sections that the documents share.
 */
import { CHANGES, LANGUAGE, SUPPORT, type Firm } from './firm';

/**
 * The opening ties “we”, “us” and “our” to `name`, so the rest can speak in the first person
 * whichever firm is passed in.
 */
export function childSafety({ name, address }: Firm) {
  // The age of 13 also stands in the privacy policy, as plain text in both, so the two have to
  // change together.
  return {
    heading: 'Child safety standards',
    body: `Lumora is operated by ${name}. In these standards, “we”, “us” and “our” mean ${name}.

They hold for everything that people write, share and do in Lumora, and for everybody who uses it.

## No abuse, no exploitation

We do not tolerate child sexual abuse and exploitation in any form.

## What is forbidden

- showing, offering, asking for or linking to anything that sexualizes, abuses or exploits a child, drawn and computer-made images included;
- contacting a child for sexual purposes, or preparing to;
- threatening a child, or blackmailing one with images;
- trading in children;
- praising any of this, or explaining how to do it.

## Minimum age

Accounts and the community are for people aged 13 and over.

## How to report

- A post or a reply: choose “Report” in its menu and then the reason “Child safety”.
- A title, a picture, a member or anything else: write to ${SUPPORT}.

If a child is in danger now, call the emergency number of your country first.

## What we do

We look at these reports before all others. We remove what is forbidden, close the accounts of those responsible, keep the evidence that the law asks for, and report to the authorities in charge.

## Contact

Questions about child safety go to ${SUPPORT}, or by post to ${name}, ${address}.

${CHANGES}

${LANGUAGE}`,
  };
}
