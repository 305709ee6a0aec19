import type { TestPerson, TestServer } from './server';

/** What a person's open pages are told from now on, by event. */
export function newsOf(
  server: TestServer,
  { id }: TestPerson,
): { event: string; payload: object }[] {
  const news: { event: string; payload: object }[] = [];
  server.services.channels.listen((channel, event, payload) => {
    if (channel === `user-notify-${id}`) news.push({ event, payload: payload as object });
  });
  return news;
}
