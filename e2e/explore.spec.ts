import { breakOnce, expect, test } from './journey';

test('four filters together are a link that opens again', async ({ page, context }) => {
  test.slow();
  await page.goto('/en/explore');
  await page.getByRole('button', { name: 'Filters' }).click();
  const drawer = page.getByRole('dialog', { name: 'Filters' });
  for (const name of ['Movies', 'Comedy', '1920s']) await drawer.getByRole('checkbox', { name }).click();
  await drawer.getByRole('radio', { name: '8+' }).click();
  // Every way out of the drawer applies the choice, the phone's back button too.
  await page.evaluate(() => window.phone.signal('back'));

  const results = page.getByRole('link', { name: /The General|The Kid|Sherlock Jr/ });
  await expect(results).toHaveCount(3);
  await expect(page).toHaveURL(/type=MOVIE/);

  const friend = await context.newPage();
  await friend.goto(page.url());
  await expect(friend.getByRole('link', { name: /The General|The Kid|Sherlock Jr/ })).toHaveCount(3);
  await expect(friend.getByRole('button', { name: /^Remove filter/ })).toHaveCount(4);

  // Each filter taken away shows in the address, too.
  await friend.getByRole('button', { name: 'Remove filter Comedy' }).click();
  await expect(friend).toHaveURL(
    ({ searchParams }) => !searchParams.has('genre') && searchParams.has('decade'),
  );
  await friend.getByRole('button', { name: 'Clear all' }).click();
  await expect(friend).toHaveURL(({ search }) => search === '');
  await expect(friend.getByText('Night of the Living Dead')).toBeVisible();
});

test('a score from an older link stays away once it is taken away', async ({ page }) => {
  await page.goto('/en/explore?rating=8');
  await page.getByRole('button', { name: /^Remove filter .*8\+/ }).click();
  await expect(page).toHaveURL(({ search }) => search === '');
  await page.getByRole('button', { name: 'Filters' }).click();
  await page.getByRole('dialog', { name: 'Filters' }).getByRole('checkbox', { name: 'Comedy' }).click();
  await page.evaluate(() => window.phone.signal('back'));
  await expect(page).toHaveURL(/genre=comedy/);
  await expect(page.getByRole('button', { name: /^Remove filter/ })).toHaveCount(1);
});

test('filters that leave nothing show the way on', async ({ page }) => {
  await page.goto('/en/explore?genre=western&decade=1960');
  await expect(page.getByText('No results')).toBeVisible();
  await page.getByRole('button', { name: 'Remove the Genre filter to see more' }).click();
  await expect(page.getByText('Charade')).toBeVisible();
});

test('ten surprises in a row are ten titles, and a failure in between is none of them', async ({
  page,
  origin,
}) => {
  test.slow();
  const seen = new Set<string>();
  const note = async () => {
    await expect(page).toHaveURL(
      ({ pathname, search }) => search.includes('surprise') && !seen.has(pathname),
    );
    seen.add(new URL(page.url()).pathname);
  };
  await page.goto('/en/explore');
  await page.getByRole('button', { name: 'Surprise' }).click();
  await note();
  const another = page.getByRole('button', { name: 'Try another' });
  for (let draws = 1; draws < 5; draws += 1) {
    await another.click();
    await note();
  }
  await page.evaluate(() => window.phone.signal('back'));

  await breakOnce(origin, '/catalog/surprise');
  await page.getByRole('button', { name: 'Surprise' }).click();
  await expect(page.getByText('Something broke')).toBeVisible();
  for (let draws = 5; draws < 10; draws += 1) {
    await page.getByRole('button', { name: 'Surprise' }).click();
    await note();
    await page.evaluate(() => window.phone.signal('back'));
  }
  expect(seen.size).toBe(10);
});
