import type { Page } from '@playwright/test';
import { sid } from '../server/ids';
import { poll, quizName, survey } from '../server/seed/texts';
import type { SurveyAnswers } from '../src/client/records';
import en from '../src/i18n/catalogues/en.json';
import { expect, test } from './fixtures';
import { seen, signIn, sortBy } from './helpers';

/** Above posts that are being read the survey takes its place once that is out of sight. */
async function passHead(page: Page): Promise<void> {
  await expect(seen(page, /^bulletin-[a-z0-9]{26}$/).first()).toBeVisible();
  await page.mouse.move(200, 400);
  await page.mouse.wheel(0, 2000);
}

test('the survey asks one question after the other, and the poll after it shows how all have answered', async ({
  app,
  server,
}) => {
  await signIn(app);
  await passHead(app);
  const card = seen(app, 'survey');
  const step = seen(app, 'survey-step');
  await server.fail({ method: 'POST', path: '{s}/plugins/survey/post', status: 500, message: 'Out of order.' });
  for (const [index, { title, choices }] of survey.entries()) {
    await expect(card).toContainText(`${index + 1}. ${title}`);
    await expect(step).toBeDisabled();
    // The first answer of each new question is the keyboard's next stop.
    if (index) await app.keyboard.press('Tab');
    else await card.getByLabel(choices[0] ?? '', { exact: true }).focus();
    await app.keyboard.press('Space');
    await expect(step).toBeEnabled();
    // The feed is drawn anew by that.
    if (index === 1) await sortBy(app, 'post.sort_by.hot');
    await step.press('Enter');
  }
  await expect(app.getByText('Out of order.')).toBeVisible();
  await card.getByText('Perhaps', { exact: true }).click();
  // The second click of a double click meets the link that has come to stand there.
  await app.evaluate((name) => {
    const observer = new MutationObserver(() => {
      const link = document.querySelector<HTMLElement>(`[aria-label="${name}"]`);
      if (link) observer.disconnect();
      link?.click();
    });
    observer.observe(document.body, { childList: true, subtree: true });
  }, en['mobile.survey.success.visit.facebook']);
  await step.click();
  await expect(card).toContainText(en['mobile.survey.success.header']);
  const { answers } = await server.record<{ answers: Record<string, SurveyAnswers> }>('survey', 'work-week');
  const [first, second] = survey.map(({ choices }) => choices.slice(0, 1));
  expect(answers[sid('user', 'anna')]).toEqual({ question1: first, question2: second, question3: ['Perhaps'] });
  await seen(app, 'survey-close').click();
  await expect(card).toHaveCount(0);

  await app.reload();
  await passHead(app);
  await expect(card).toContainText(poll.title);
  await card.getByText('1 hour', { exact: true }).click();
  await step.click();
  await expect(seen(app, 'poll-result')).toHaveText(/30 minutes56 %.*15 minutes25 %.*1 hour19 %/);
  expect(app.context().pages()).toHaveLength(1);
});

test('the quiz is the first of the banners, and opens over the board', async ({ app }) => {
  await signIn(app);
  const banners = seen(app, 'banners');
  await expect(banners.getByRole('button').first()).toHaveAccessibleName(quizName);
  await banners.getByRole('button').first().click();
  await expect(app.frameLocator('iframe').getByRole('heading', { name: quizName })).toBeVisible();
});
