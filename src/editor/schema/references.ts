import type { RowId } from '../../backend/events';
import { sendWindowEvent } from '../../backend/windowEvents';
import { traducir } from '../../i18n';

/** What a chip in a text can point to, besides a stored file. */
export type ReferenceKind = 'doc' | 'recap' | 'canvas';

interface Reference {
  /** The property that holds the id. */
  idProp: 'docId' | 'recapId' | 'canvasId';
  label: () => string;
  open: (id: RowId) => void;
  /** Red, green and blue. */
  colour: string;
  words: { light: string; dark: string };
}

export const REFERENCES: Record<ReferenceKind, Reference> = {
  doc: {
    idProp: 'docId',
    label: () => traducir('Documento'),
    open: (documentId) => sendWindowEvent('qv:open-document', { documentId }),
    colour: '88 86 214',
    words: { light: '#3D3BA8', dark: '#c7d2fe' },
  },
  recap: {
    idProp: 'recapId',
    label: () => traducir('Recap'),
    open: (recapId) => sendWindowEvent('qv:open-recap', { recapId }),
    colour: '239 68 68',
    words: { light: '#991b1b', dark: '#fca5a5' },
  },
  canvas: {
    idProp: 'canvasId',
    label: () => traducir('Canvas'),
    open: (canvasId) => sendWindowEvent('qv:open-canvas', { canvasId }),
    colour: '153 81 255',
    words: { light: '#5b21b6', dark: '#D1B0FF' },
  },
};
