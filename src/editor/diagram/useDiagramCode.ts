import { plainContentToString } from '@blocknote/core';
import { useEffect, useRef } from 'react';
import type { RichBlock, RichEditor } from '../schema';
import { normalizeDiagramCode } from './normalizeDiagramCode';

const LANGUAGES = new Set(['mermaid', 'mmd']);

/** Once, as soon as a text stands there that can be edited. */
export function useDiagramCode(editor: RichEditor, canConvert: boolean) {
  const isDone = useRef(false);
  useEffect(() => {
    if (!canConvert || isDone.current) return;
    isDone.current = true;
    convertDiagramCode(editor);
  }, [editor, canConvert]);
}

/** Code that is written in the language of diagrams becomes diagrams. */
function convertDiagramCode(editor: RichEditor) {
  for (const { block, code } of diagramCodeIn(editor.document)) {
    try {
      editor.updateBlock(block, { type: 'mermaid', props: { code } });
    } catch (error) {
      console.error('[BNE] mermaid:', error);
    }
  }
}

function diagramCodeIn(blocks: readonly RichBlock[]): { block: RichBlock; code: string }[] {
  return blocks.flatMap((block) => {
    const inside = diagramCodeIn(block.children);
    if (block.type !== 'codeBlock') return inside;
    const isDiagram = LANGUAGES.has(block.props.language.trim().toLowerCase());
    const code = isDiagram ? normalizeDiagramCode(plainContentToString(block.content)) : '';
    return code ? [{ block, code }, ...inside] : inside;
  });
}
