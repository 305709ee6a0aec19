import { EditorArea } from '../area/EditorArea';
import type { RichTextEditorProps } from '../types';

/** A text that several people can edit at once. */
export function TogetherEditor(props: RichTextEditorProps) {
  return <EditorArea {...props} />;
}
