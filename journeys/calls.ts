import type { Page } from 'playwright-core';

/** Calls a named function as the person who is signed in on the page. */
export function call<Data = { id: number }>(
  page: Page,
  name: string,
  fields: object,
): Promise<Data> {
  return page.evaluate(
    async ([name, body]) => {
      const reply = await fetch(`/functions/v1/${name}`, {
        method: 'POST',
        headers: {
          authorization: `Bearer ${localStorage.getItem('authToken')}`,
          'content-type': 'application/json',
        },
        body,
      });
      return (await reply.json()).data;
    },
    [name, JSON.stringify(fields)] as const,
  );
}
