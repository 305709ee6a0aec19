import { z } from 'zod';
import { rewritten } from '../../documents/rewriting/rewritten';
import { requireFewLines, storableText } from '../../documents/withLines';
import {
  addToDocument,
  createDocument,
  getDocument,
  getDocuments,
  updateDocument,
} from '../../functions/documents';
import { isStoredHere } from '../../storage/names';
import { ALL, from, idFrom, lines, markdown, oneLine, textOf, tool, workspace_id } from '../tool';

const document_id = idFrom('list_documents o search');
const name = z.string().min(1).max(300);

export const documentTools = [
  tool({
    name: 'list_documents',
    title: 'Ver documentos',
    description:
      'Los documentos de un workspace, los últimos primero. Una carpeta también es un documento.',
    input: {
      workspace_id,
      name: z.string().max(200).optional().describe('Parte del nombre que se busca.'),
      from,
    },
    does: 'reads',
    async run(visit, { workspace_id, name, from }) {
      const given = { workspace_id, limit: ALL, ...(name && { search: name }) };
      const documents = await getDocuments.runFor(visit, given);
      const told = ({ id, name, parent_document_id: folder }: (typeof documents)[number]) => {
        const place = folder ? `, en document_id ${folder}` : '';
        return `- document_id ${id}${place}: ${oneLine(name) || 'Sin título'}`;
      };
      return lines(documents, from, told, 'No hay documentos.');
    },
  }),

  tool({
    name: 'read_document',
    title: 'Leer un documento',
    description: 'El texto de un documento, en Markdown, y la versión que pide replace_document.',
    input: { document_id },
    does: 'reads',
    async run(visit, { document_id: id }) {
      const document = await getDocument.runFor(visit, { id, backups: false });
      const { name, content, content_hash: version } = document;
      return `# ${oneLine(name)}\n(version: ${version})\n\n${textOf(content)}`;
    },
  }),

  tool({
    name: 'create_document',
    title: 'Crear un documento',
    description: 'Crea un documento con un texto en Markdown.',
    input: {
      workspace_id,
      name,
      markdown: markdown.optional(),
      folder_id: document_id.optional().describe('El documento en el que queda.'),
    },
    does: 'adds',
    async run(visit, { workspace_id, name, markdown = '', folder_id }) {
      requireFewLines(markdown);
      const content = markdown && storableText(markdown, isStoredHere(visit.services.settings));
      const parent = folder_id && { parent_document_id: folder_id };
      const { id } = await createDocument.runFor(visit, { workspace_id, name, content, ...parent });
      return `Creado: document_id ${id}.`;
    },
  }),

  tool({
    name: 'add_to_document',
    title: 'Sumar a un documento',
    description: 'Suma texto al final de un documento y deja lo demás como está.',
    input: { document_id, markdown: markdown.describe('Sólo lo nuevo, en Markdown.') },
    does: 'adds',
    async run(visit, { document_id: id, markdown }) {
      const { name } = await addToDocument.runFor(visit, { id, markdown });
      return `Quedó en "${oneLine(name)}".`;
    },
  }),

  tool({
    name: 'replace_document',
    title: 'Reescribir un documento',
    description:
      'Cambia todo el texto de un documento por otro. El anterior queda entre sus versiones. Para sumar algo usá add_to_document.',
    input: {
      document_id,
      version: z.string().describe('La que dio read_document.'),
      markdown,
    },
    does: 'changes',
    async run(visit, { document_id: id, version, markdown }) {
      const { content: before } = await getDocument.runFor(visit, { id, backups: false });
      const content = rewritten(before, markdown, isStoredHere(visit.services.settings));
      const given = { id, content, base_hash: version, keep_version: true };
      const { name } = await updateDocument.runFor(visit, given);
      return `"${oneLine(name)}" tiene el texto nuevo.`;
    },
  }),
];
