import { z } from 'zod';
import { minutoYSegundo } from '../../../src/records/durations';
import { askModel, ORDINARY_SECONDS, someWords } from '../../ai/model';
import { sql } from '../../database/sql';
import { serverFunction } from '../../frame';
import { itemId, text } from '../../input';
import { canOpen } from '../../sharing/rights';

const base64 = z.string().regex(/^[A-Za-z0-9+/]+=*$/, 'no es una imagen');

/** Describes what is on the screen during a meeting, and adds it to the recap at its second. */
export const analyzeScreenshot = serverFunction({
  name: 'analyze-screenshot',
  costly: 'model',
  input: z.object({
    meeting_id: itemId,
    image: base64,
    second: z.number().min(0).max(1_000_000),
    transcript: text.pipe(z.string().max(5000)).default(''),
    previous: text.pipe(z.string().max(20_000)).default(''),
    /** The window or screen that is looked at. */
    source: z.object({ nombre: text.optional(), tipo: text.optional() }).nullish(),
  }),
  right: ({ meeting_id }) => canOpen('write', 'meetings', meeting_id),
  transaction: false,
  async run({ db, services, request, input }) {
    const { meeting_id: id, image, second, transcript, previous, source } = input;
    const answer = await askModel(services.settings, {
      task: 'Describe what is shown on the screen of a meeting, for whoever reads its recap later: the subject, the figures and names that matter, what changed since the description before. Two to five sentences, in the language of the meeting. No introduction.',
      material: {
        'What was just said': transcript,
        ...(previous ? { 'The description before': [previous] } : {}),
        ...(source?.nombre ? { Window: source.nombre } : {}),
      },
      image: `data:image/jpeg;base64,${image}`,
      signal: request.signal,
      within: ORDINARY_SECONDS * 2,
    });
    // A blank line begins the next description.
    const description = someWords(answer.replace(/(?<!\s)\s*\n\s*/g, '\n').trim());
    const block = `[${minutoYSegundo(second)}] ${description}`;
    await db.run(sql`
      update meetings set updated_at = now(), screen_description =
        case when coalesce(screen_description, '') ~ '\\S'
          then screen_description || E'\n\n' || ${block} else ${block} end
      where id = ${id}`);
    return { description };
  },
});
