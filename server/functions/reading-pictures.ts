import { randomUUID } from 'node:crypto';
import { z } from 'zod';
import { bloquesDeMarkdown } from '../../src/records/markdown';
import { conIds } from '../../src/records/richContent';
import { askModel, askModelFor } from '../ai/model';
import { serverFunction } from '../frame';
import { inWorkspace } from '../input';
import { can } from '../rights';

const capture = z.object({ titulo: z.string().catch(''), texto: z.string().catch('') });

/** Reads what is written in a picture: as blocks for a document, as a title and a text for a capture. */
export const processHandwritten = serverFunction({
  name: 'process-handwritten',
  costly: 'model',
  input: inWorkspace.extend({
    image_base64: z.string().regex(/^[A-Za-z0-9+/]+=*$/, 'no es una imagen'),
    mime_type: z.string().regex(/^image\/[\w.+-]+$/, 'no es una imagen'),
    type: z.enum(['document', 'captura']),
  }),
  right: ({ workspace_id }) => can('write', workspace_id),
  transaction: false,
  async run({ services, request, input }) {
    const question = {
      image: `data:${input.mime_type};base64,${input.image_base64}`,
      signal: request.signal,
    };
    if (input.type === 'captura') {
      return askModelFor(services.settings, capture, {
        ...question,
        task: 'Read a screenshot. Give {"titulo": a name of at most six words for it, "texto": everything that is written in it, in its order, line by line}, in the language of the picture.',
      });
    }
    const markdown = await askModel(services.settings, {
      ...question,
      task: 'Transcribe this page, word for word, as Markdown: headings, lists, boxes and tables as they are drawn. Nothing but the text; [?] for what nobody could read.',
    });
    return { content: JSON.stringify(conIds(bloquesDeMarkdown(markdown), randomUUID)) };
  },
});
