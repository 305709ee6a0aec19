import { z } from 'zod';
import { textoPlano } from '../../src/records/lines/noteText';
import { hasModel } from '../ai/model';
import { knownAtlas } from '../atlas/known';
import { sql } from '../database/sql';
import { writtenIn } from '../dateOrder';
import { orderNote } from '../days/order';
import { serverFunction } from '../frame';
import { inWorkspace, text } from '../input';
import { readTexts } from '../longTexts/read';
import { mailLanguage } from '../mail/letters';
import { can } from '../rights';

/** A day's note put in order, as Markdown. Nothing is stored: the page decides what to do with it. */
export const refactorDailyNote = serverFunction({
  name: 'refactor-daily-note',
  costly: 'model',
  input: inWorkspace.extend({
    content: text.pipe(z.string().trim().min(1)),
    /** Lines that are tasks already. They come back word for word. */
    protegidas: z.array(text).max(2000).default([]),
    date: z.iso.date(),
  }),
  right: ({ workspace_id }) => can('write', workspace_id),
  transaction: false,
  async run({ db, services, user, workspaceId, request, input }) {
    const { content, protegidas, date } = input;
    const { names: known } = await knownAtlas(db, workspaceId);
    const isStored = /^\s*\[/.test(content) || /<\/?[a-z][^<>]*>/i.test(content);
    const profile = await db.maybe<{ language: string | null }>(
      sql`select language from profiles where user_id = ${user.id}`,
    );
    const language = mailLanguage(profile?.language ?? request.headers.get('accept-language'));
    const written = await writtenIn(db, workspaceId, date);
    const note = {
      text: isStored ? textoPlano(content) : content,
      date: written,
      known,
      language,
    };
    const { settings } = services;
    const markdown = hasModel(settings)
      ? await orderNote(settings, note, protegidas, request.signal)
      : await readTexts('order', note, { db, workspaceId, texts: [note.text] });
    return { markdown };
  },
});
