import { z } from 'zod';
import { eventStream } from '../ai/eventStream';
import { hasModel, requireModel } from '../ai/model';
import { sql } from '../database/sql';
import { writtenIn } from '../dateOrder';
import { documentByModel } from '../documents/writing/byModel';
import { RULES } from '../documents/writing/byRules';
import { rewritten } from '../documents/writing/rewrite';
import { surroundingsOf } from '../documents/writing/surroundings';
import { periodOf, whatHappened } from '../documents/writing/whatHappened';
import { serverFunction, type Visit } from '../frame';
import { flag, inWorkspace, itemId, text } from '../input';
import { readTexts } from '../longTexts/read';
import { mailLanguage } from '../mail/letters';
import { todayOf } from '../mcp/today';
import { refuse } from '../refusal';
import { can } from '../rights';
import { canOpen } from '../sharing/rights';

const html = text.pipe(z.string().max(2_000_000));
const wish = text.pipe(z.string().trim().max(20_000));

/** What a workspace knows of the days that a wish speaks of, in the language of whoever wishes. */
async function happenedFor(visit: Visit, workspaceId: string, wish: string) {
  const { db } = visit.services;
  const { language } = await db.one<{ language: string | null }>(
    sql`select language_of(${visit.user.id}) as language`,
  );
  const range = periodOf(wish, await todayOf(visit));
  return whatHappened(db, workspaceId, range, mailLanguage(language));
}

/** Rewrites a text of a document or a recap as somebody wishes, and tells it piece by piece. Nothing is stored. */
export const rewriteText = serverFunction({
  name: 'rewrite-text',
  costly: 'model',
  input: inWorkspace.extend({
    html: html.refine((given) => given.trim() !== '', 'no hay texto'),
    instruction: wish.pipe(z.string().min(1)),
    /** The text around it, where only a part is rewritten. */
    full_document_html: html.default(''),
    use_workspace: flag.default(false),
    document_id: itemId.nullish(),
  }),
  right: ({ workspace_id, document_id: id }) =>
    id ? canOpen('write', 'documents', id) : can('write', workspace_id),
  transaction: false,
  async run({ db, services, user, outside, request, input }) {
    const visit = { services, user, outside, request };
    const { workspace_id: searched, use_workspace: searches, instruction } = input;
    requireModel(services.settings);
    // Whoever got a single document doesn't search what lies around it.
    if (searches) await can('read', searched)({ db, userId: user.id });
    return eventStream(
      { background: services.background, label: 'rewrite-text' },
      async (send, signal) => {
        if (searches) send({ contexto: { estado: 'buscando' } });
        const happened = searches ? await happenedFor(visit, searched, instruction) : null;
        if (happened) send({ contexto: { estado: 'escribiendo', fuentes: happened.found } });
        const wanted = {
          html: input.html,
          instruction,
          around: input.full_document_html,
          found: happened?.material ?? {},
          signal,
        };
        for await (const piece of rewritten(services.settings, wanted)) send({ text: piece });
      },
    );
  },
});

/** Writes a document out of what lies inside of it, piece by piece. The page stores it. */
export const generateDocumentContent = serverFunction({
  name: 'generate-document-content',
  costly: 'model',
  input: inWorkspace.extend({
    document_id: itemId,
    length: z.enum(['concise', 'balanced', 'full']).catch('balanced'),
    template: z.string().max(100).default('brief'),
    instruction: wish.default(''),
    template_structure: wish.default(''),
    include_docs: flag.default(true),
    include_recaps: flag.default(true),
    include_canvas: flag.default(true),
    include_files: flag.default(false),
    include_workspace: flag.default(false),
  }),
  right: ({ document_id: id }) => canOpen('write', 'documents', id),
  transaction: false,
  async run({ db, services, user, outside, request, workspaceId, input }) {
    const visit = { services, user, outside, request };
    const { document_id: id, template, instruction, workspace_id: searched } = input;
    const { settings, background } = services;
    const rule = Object.hasOwn(RULES, template) ? (template as keyof typeof RULES) : null;
    if (!rule) requireModel(settings);
    if (input.include_workspace) await can('read', searched)({ db, userId: user.id });

    const around = await surroundingsOf(
      services,
      user.id,
      { id, workspaceId },
      {
        docs: input.include_docs,
        recaps: input.include_recaps,
        canvases: input.include_canvas,
        files: input.include_files && hasModel(settings),
      },
    );
    const label = 'generate-document-content';
    if (rule && !hasModel(settings)) {
      const { documents, recaps } = around;
      const texts = [
        ...documents.map(({ content }) => content),
        ...recaps.flatMap(({ notes = '', summary = '' }) => [notes, summary]),
      ];
      const content = await readTexts('document', { rule, around }, { db, workspaceId, texts });
      if (!content) refuse(409, 'No hay nada adentro de este documento con qué escribirlo.');
      return eventStream({ background, label }, async (send) => send({ text: content }));
    }
    const { name } = await db.one<{ name: string }>(
      sql`select name from documents where id = ${id}`,
    );
    return eventStream({ background, label }, async (send, signal) => {
      const happened = input.include_workspace
        ? await happenedFor(visit, searched, instruction)
        : null;
      const today = await writtenIn(db, workspaceId, await todayOf(visit));
      const wishes = { ...input, name, today, templateStructure: input.template_structure };
      const pieces = documentByModel(settings, around, happened?.material ?? {}, wishes, signal);
      for await (const piece of pieces) send({ text: piece });
    });
  },
});
