import { EditorArea } from './area/EditorArea';
import { TogetherEditor } from './together/TogetherEditor';
import type { CollabConfig } from './together/types';
import type { RichTextEditorProps } from './types';

/** The editor of every rich text. Whether it is shared with others is settled when it is mounted. */
export default function RichTextEditor(props: RichTextEditorProps) {
  return isShared(props.collab) ? <TogetherEditor {...props} /> : <EditorArea {...props} />;
}

const isShared = (collab: CollabConfig | undefined) =>
  Boolean(collab?.enabled && (collab.entityId ?? collab.documentId));
