import { useQueryClient } from '@tanstack/react-query';
import { useMemo } from 'react';
import { createCanvas } from '../../backend/calls/canvases';
import {
  createDocumentRequest,
  getDocument,
  updateDocumentRequest,
} from '../../backend/calls/documents';
import { DOCUMENTS, showSaved } from '../../backend/lists';
import { makeHere, newIdHere } from '../../backend/madeHere';
import { useAuth } from '../../backend/session';
import { flushTypedTexts } from '../../backend/typedText';
import { traducir } from '../../i18n';
import { addRow, DOC_CANVASES, putFile } from '../../items/changes';
import { useSayWhoSees } from '../../items/seen';
import { mostrarError } from '../../ui/kit';
import { textoDeError } from '../../ui/textoDeError';
import type { DocsActions } from '../contexts';
import { keyOf } from '../items';
import { holdsNew, placeOfNew } from '../lists/find';
import type { SectionNow } from '../screen/sectionNow';
import { nameOfCopy, nameOfNewDocument } from './names';
import {
  contentTypedAhead,
  endTypingAhead,
  nameTypedAhead,
  typeAhead,
  wordsTypedAhead,
} from './typedAhead';

type Making = Pick<
  DocsActions,
  'create' | 'createHere' | 'addDocument' | 'duplicate' | 'fileUploaded' | 'record'
>;

type MakingNeeds = Pick<DocsActions, 'open' | 'expand' | 'rename' | 'startNodeRename' | 'show'>;

/** Later than this, people have gone on with something else. */
const SOON_MS = 3_000;

/** Everything new in the tree. It shows once the server has it. */
export function useMaking(
  workspaceId: string,
  now: SectionNow,
  { open, expand, rename, startNodeRename, show }: MakingNeeds,
) {
  const client = useQueryClient();
  const { getToken } = useAuth();
  const sayWhoSees = useSayWhoSees(workspaceId);
  return useMemo((): Making => {
    const addDocument: Making['addDocument'] = async ({ name, content = '', parent: wanted }) => {
      const parent = placeOfNew(now().documents, wanted);
      const made = await createDocumentRequest(workspaceId, name, content, getToken(), parent);
      if (!made) throw new Error(traducir('No se pudo crear el documento'));
      const { content: _, ...row } = made;
      showSaved(client, DOCUMENTS, workspaceId, { ...addRow(row.id), apply: including(row) });
      expand(parent);
      return made;
    };

    const makeCanvas = async (parent: number | null) => {
      const name = traducir('Sin título');
      const made = await createCanvas(workspaceId, name, getToken(), parent);
      if (!made) throw new Error(traducir('No se pudo crear el canvas'));
      showSaved(client, DOC_CANVASES, workspaceId, { ...addRow(made.id), apply: including(made) });
      expand(parent);
      open({ ...made, type: 'canvas' });
    };

    /** Where its person has gone on elsewhere. */
    const fillUnopened = async (id: number) => {
      const named = rename({ type: 'document', id }, nameTypedAhead());
      const content = wordsTypedAhead() && contentTypedAhead();
      const written = content && updateDocumentRequest(workspaceId, id, { content }, getToken());
      endTypingAhead();
      await Promise.all([named, written]);
    };

    const telling = async (task: () => Promise<unknown>, sentence: string) => {
      try {
        await task();
      } catch (error) {
        console.error('[docs]', error);
        mostrarError(textoDeError(error, sentence));
      }
    };

    const create: Making['create'] = (type, parent, { isTold = false } = {}) => {
      if (!isTold) void sayWhoSees(type, parent, now().documents);
      return type === 'canvas'
        ? telling(() => makeCanvas(parent), traducir('No se pudo crear el canvas'))
        : telling(async () => {
            const id = newIdHere();
            typeAhead(id);
            const [asked, place] = [Date.now(), placeIn(now())];
            const add = () => addDocument({ name: nameOfNewDocument(), parent });
            const made = await makeHere(id, add).catch((error) => {
              endTypingAhead();
              throw error;
            });
            if (Date.now() - asked > SOON_MS && placeIn(now()) !== place) {
              return fillUnopened(made.id);
            }
            open({ type: 'document', id: made.id, name: made.name });
            startNodeRename(made.id);
          }, traducir('No se pudo crear el documento'));
    };

    return {
      addDocument,
      create,
      createHere(type) {
        const { documents, openDocumentId } = now();
        const inside = documents.find(({ id }) => id === openDocumentId);
        if (inside && holdsNew(inside)) show({ what: 'create', type, inside });
        else void create(type, null);
      },
      duplicate: (document) =>
        telling(async () => {
          // Also what was typed a moment ago.
          await flushTypedTexts();
          const { content } = (await getDocument(document.id, getToken())) ?? {};
          const name = nameOfCopy(document);
          const parent = document.parent_document_id;
          if (document.shared) void sayWhoSees('document', parent, now().documents);
          const { id } = await addDocument({ name, content, parent });
          open({ type: 'document', id, name });
        }, traducir('No se pudo duplicar el documento')),
      fileUploaded: (file) => showSaved(client, DOCUMENTS, workspaceId, putFile(file)),
      record(wanted) {
        const { documents, isWorkspaceRecording, onStartRecording } = now();
        if (isWorkspaceRecording) return;
        // A meeting belongs to the workspace in which it is recorded.
        const isShared = documents.some(({ id, shared }) => id === wanted && shared);
        const parent = isShared ? null : wanted;
        expand(parent);
        onStartRecording({ parentDocumentId: parent });
        void sayWhoSees('recap', parent, documents);
      },
    };
  }, [client, getToken, workspaceId, now, open, expand, rename, startNodeRename, show, sayWhoSees]);
}

/** What the person looks at. */
const placeIn = ({ isActive, activeTab }: ReturnType<SectionNow>) =>
  isActive && activeTab ? keyOf(activeTab) : isActive;

const including =
  <Row extends { id: number }>(row: Row) =>
  (rows: Row[]): Row[] =>
    rows.some(({ id }) => id === row.id) ? rows : [row, ...rows];
