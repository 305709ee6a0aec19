import type { Services } from '../services';
import { linkOfPerson } from './links';
import { say } from './telegram';

/** Tells a person something in the chat that they linked; false where there is none, or it can't be reached. */
export async function tellInChat(
  { db, settings }: Services,
  userId: string,
  text: string,
): Promise<boolean> {
  const link = settings.telegramToken ? await linkOfPerson(db, userId) : null;
  if (!link) return false;
  return say(settings, link.account, text).then(
    () => true,
    (error: Error) => {
      console.error('[telegram]', error.message);
      return false;
    },
  );
}
