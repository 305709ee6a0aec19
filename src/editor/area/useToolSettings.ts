import { useEffect } from 'react';
import { useSuffixedEntities } from '../entities/useSuffixedEntities';
import { setEntityWords } from '../spelling/entityWords';
import type { RichTextEditorProps } from '../types';
import type { EditorParts } from './useEditor';

const NONE: readonly never[] = [];

/** Tells the tools what they depend on. */
export function useToolSettings(
  { editor, tools }: EditorParts,
  {
    knowledgeEntities = NONE,
    autocompleteEntities,
    isDark = false,
    readOnly = false,
  }: Pick<
    RichTextEditorProps,
    'knowledgeEntities' | 'autocompleteEntities' | 'isDark' | 'readOnly'
  >,
) {
  const offered = autocompleteEntities ?? knowledgeEntities;
  useEffect(() => tools.kbAutocomplete.setEntities(offered), [tools, offered]);
  useEffect(() => tools.kbAutocomplete.setEditable(!readOnly), [tools, readOnly]);
  useEffect(() => setEntityWords(knowledgeEntities), [knowledgeEntities]);
  const marked = useSuffixedEntities(knowledgeEntities);
  useEffect(() => tools.kbEntityMark.setEntities(marked), [tools, marked]);
  useEffect(() => {
    tools.kbEntityMark.setDark(isDark);
    tools.variableCalculator.setDark(isDark);
    tools.intelMark.setDark(isDark, editor);
  }, [editor, tools, isDark]);
}
