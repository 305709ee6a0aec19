import type { Browser, BrowserContext } from 'playwright-core';
import type { TestPerson } from '../server/testing/server';

/** A browser in which somebody has signed in. */
export async function signedIn(browser: Browser, person: TestPerson): Promise<BrowserContext> {
  const context = await browser.newContext();
  await context.addInitScript(
    ([token, user]) => {
      localStorage.setItem('authToken', token ?? '');
      localStorage.setItem('authUser', user ?? '');
    },
    [person.token, JSON.stringify({ id: person.id, email: person.email })],
  );
  return context;
}
