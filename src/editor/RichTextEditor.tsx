import { EditorArea } from './area/EditorArea';
import { TogetherEditor } from './together/TogetherEditor';
import type { CollabConfig } from './together/types';
import type { RichTextEditorProps } from './types';

/** The editor of every rich text. Whether it is shared with others is settled when it is mounted. */
export default function RichTextEditor(props: RichTextEditorProps) {
  if (!isShared(props.collab)) return <EditorArea {...props} />;
  // Somebody who may write from now on, or not any more, takes part anew.
  return <TogetherEditor key={`${props.collab?.canEdit !== false}`} {...props} />;
}

const isShared = (collab: CollabConfig | undefined) =>
  Boolean(collab?.enabled && (collab.entityId ?? collab.documentId));
