import { FILMS } from '../backend/data/films';
import { SHOWCASE } from '../backend/data/showcase';
import { expect, signIn, signInOnSheet, test } from './journey';

const safetyLast = FILMS.find(({ key }) => key === 'safety-last')?.ref;

test('a member who owes two policies agrees to both, and is where they were', async ({ page, origin }) => {
  await signIn(page, origin, 'owes-policies@lumora.example');
  await page.goto('/en/community/p/robot-hands');
  await expect(page.getByRole('heading', { name: 'We have updated our policies' })).toBeVisible();
  const post = page.getByTestId('community-thread-post');
  await expect(post).toBeHidden();
  await page.getByRole('button', { name: 'Read the full policy' }).first().click();
  await expect(page.getByText('Argue about films, not about people')).toBeVisible();
  await page.goBack();

  const agree = page.getByRole('button', { name: 'I agree' });
  await agree.first().click();
  await expect(agree).toHaveCount(1);
  await agree.click();
  await expect(post).toBeVisible();
  const news = page.getByText('We have made 1 small change to our policies.').filter({ visible: true });
  await expect(news).toBeVisible();
});

test('a guest reports a reply, signs in, and gets a reference', async ({ page, origin }) => {
  await page.goto('/en/community/p/robot-hands');
  await page.getByRole('button', { name: "I'm 13 or older" }).click();
  const reply = page.getByTestId('community-reply-robot-hands-2');
  await reply.getByRole('button', { name: 'More actions' }).click();
  await page.getByTestId('community-post-menu-report').click();
  await signInOnSheet(page, origin);
  await page.getByTestId('community-report-reason-SPAM').click();
  await page.getByTestId('community-report-submit').click();
  await expect(page.getByText('Your reference: COM-3001')).toBeVisible();
  await page.getByTestId('community-report-close').click();
  await expect(page.getByText('Thanks for telling us')).toBeHidden();
});

test('an edit left with "back" is there again, and once saved, the post shows it', async ({
  page,
  origin,
}) => {
  await signIn(page, origin);
  await page.goto(`/en/movie/${safetyLast}`);
  const post = page.getByTestId('community-post-my-clock');
  await post.getByRole('button', { name: 'More actions' }).click();
  // Just opened, the menu takes no press yet.
  await page.getByTestId('community-post-menu-edit').click({ trial: true });
  // A press beside the menu closes it, and doesn't open the post below.
  await page.mouse.click(9, 9);
  await expect(page.getByTestId('community-post-menu-edit')).toBeHidden();
  await expect(page).toHaveURL(/movie/);

  const edit = async () => {
    await post.getByRole('button', { name: 'More actions' }).click();
    await page.getByTestId('community-post-menu-edit').click();
  };
  await edit();
  const body = page.getByTestId('community-post-edit-body');
  await body.fill('There was a net.');
  await page.keyboard.press('Escape');
  await expect(body).toBeHidden();

  await edit();
  await expect(body).toHaveValue('There was a net.');
  await page.getByTestId('community-post-edit-save').click();
  await expect(body).toBeHidden();
  await expect(post.getByText('There was a net.')).toBeVisible();
});

test('a moderator closes a request as a duplicate, and it shows its outcome', async ({ page, origin }) => {
  await signIn(page, origin, 'moderator@lumora.example');
  await page.goto(`/en/movie/${SHOWCASE.filmWithoutFile}`);
  const request = page.getByTestId('community-post-wanted-village');
  await request.getByText('Close as duplicate').click();
  await expect(page.getByText(/^Closed as a duplicate\./)).toBeVisible();
  await expect(request.getByText('Duplicate')).toBeVisible();
});

for (const [language, question, answer, rule, policy] of [
  [
    'de',
    'Wie verstecke ich einen Spoiler?',
    /^Markiere deinen Beitrag/,
    'Sei freundlich',
    'Inhaltsrichtlinie',
  ],
  ['ar', 'كيف أخفي حرقًا للأحداث؟', /^ضع علامة على منشورك/, 'كن لطيفًا', 'سياسة المحتوى'],
] as const) {
  test(`a question, a rule and a policy can be read in ${language}`, async ({ page }) => {
    await page.goto(`/${language}/community/guidelines`);
    await page.getByRole('button', { name: question }).click();
    await expect(page.getByText(answer)).toBeVisible();
    await page.getByRole('tab').nth(1).click();
    await expect(page.getByText(rule)).toBeVisible();

    // The one that was asked for stands below the bar, whatever grows above it.
    await page.goto(`/${language}/community/policies/content-policy`);
    await expect(page.getByRole('heading', { name: policy })).toBeInViewport();
  });
}
