import { createExtension } from '@blocknote/core';
import type { RichEditor } from '../schema';
import type { Slot } from '../slots';
import type { EstadosDeLineas, IntelSentence } from './types';

export interface IntelMark extends Slot {
  setSentences(sentences: readonly IntelSentence[], editor: RichEditor): void;
  setEstados(estados: EstadosDeLineas, editor: RichEditor): void;
  setDark(isDark: boolean, editor: RichEditor): void;
}

/** The classes of a note's lines, drawn before them. */
export function intelMark(_options: { interactiva?: boolean } = {}): IntelMark {
  return {
    extension: createExtension({ key: 'intelMark' }),
    setSentences() {},
    setEstados() {},
    setDark() {},
  };
}
