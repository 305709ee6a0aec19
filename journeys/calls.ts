import type { Page } from 'playwright-core';

/** Calls a named function as the person who is signed in on the page. One that is refused ends the story. */
export function call<Data = { id: number }>(
  page: Page,
  name: string,
  fields: object,
  method = 'POST',
): Promise<Data> {
  return page.evaluate(
    async ([name, body, method]) => {
      const isRead = method === 'GET';
      const query = isRead ? `?${new URLSearchParams(JSON.parse(body))}` : '';
      const reply = await fetch(`/functions/v1/${name}${query}`, {
        method,
        headers: {
          authorization: `Bearer ${localStorage.getItem('authToken')}`,
          'content-type': 'application/json',
        },
        ...(isRead ? {} : { body }),
      });
      const { data, error } = await reply.json();
      if (!reply.ok) throw new Error(`${name}: ${reply.status} ${error}`);
      return data;
    },
    [name, JSON.stringify(fields), method] as const,
  );
}

/** Makes this the text of a day, whatever stands there. */
export async function writeNote(
  page: Page,
  day: { workspace_id: string; date: string },
  content: string,
) {
  const note = await call<{ content_hash: string } | undefined>(page, 'get-daily-note', day, 'GET');
  await call(page, 'write-daily-note', { ...day, content, base_hash: note?.content_hash });
}
