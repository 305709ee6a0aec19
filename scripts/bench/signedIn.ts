import type { Browser, BrowserContext, BrowserContextOptions } from 'playwright-core';
import { signedIn as signIn } from '../../journeys/writers';
import type { TestPerson } from '../../server/testing/person';

/** A browser in which somebody has signed in. */
export async function signedIn(
  browser: Browser,
  person: TestPerson,
  options: BrowserContextOptions = {},
): Promise<BrowserContext> {
  const context = await browser.newContext(options);
  await signIn(context, person);
  return context;
}
