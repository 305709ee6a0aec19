import type { Services } from '../services';
import { CHANNELS, say } from './channels';
import { linksOfPerson } from './links';
import { logFailure } from './untilDone';

/** Tells a person something in every chat that they linked; false where no chat took it. */
export async function tellInChats(
  { db, settings }: Services,
  userId: string,
  text: string,
): Promise<boolean> {
  const links = await linksOfPerson(db, userId);
  const taken = await Promise.all(
    links.map(async (link) => {
      if (!CHANNELS[link.channel].bot(settings)) return false;
      try {
        await say(settings, link, text);
        return true;
      } catch (error) {
        logFailure(link.channel, error);
        return false;
      }
    }),
  );
  return taken.includes(true);
}
