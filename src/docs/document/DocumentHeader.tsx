import { Search, Share2, Sparkles } from 'lucide-react';
import { type RefObject, useState } from 'react';
import type { RichTextEditorHandle } from '../../editor';
import type { FindReplace } from '../../editor/find';
import { traducir } from '../../i18n';
import { ExportMenu } from '../../items/export';
import { EditableTitleBar } from '../../items/header';
import { PresenciaAvatares } from '../../items/presence';
import type { DocAi } from '../../items/rewrite';
import { ShareDocumentModal } from '../../items/share';
import type { Document } from '../../records/document';
import { IconButton } from '../../ui/Button';
import { useDocsHost } from '../contexts';
import { useDocExport } from '../export/useDocExport';
import { useRevert } from '../versions/useRevert';
import { DocMoreMenu } from './DocMoreMenu';
import { ReadAloudButton } from './ReadAloudButton';
import { TextSaveState } from './SaveState';
import { useDocumentTitle } from './useDocumentTitle';
import type { OpenText } from './useSavedText';

export interface DocumentHeaderProps {
  document: Document;
  canEdit: boolean;
  typed: OpenText;
  ai: DocAi;
  find: FindReplace;
  editor: RefObject<RichTextEditorHandle | null>;
  /** What shows the text. */
  area: RefObject<HTMLElement | null>;
}

export function DocumentHeader(props: DocumentHeaderProps) {
  const { document, canEdit, typed, ai, find, editor, area } = props;
  const title = useDocumentTitle(document);
  const { workspaceId } = useDocsHost();
  const revert = useRevert({ workspaceId, documentId: document.id, typed, editor });
  const handleExportZip = useDocExport({ document, typed });
  const [isSharing, setSharing] = useState(false);
  return (
    <>
      <EditableTitleBar
        {...title}
        title={document.name || traducir('Sin título')}
        onTitleFocus={canEdit ? title.onTitleFocus : undefined}
        additionalControls={
          <>
            <PresenciaAvatares documentId={document.id} />
            {canEdit && <TextSaveState typed={typed} />}
            {canEdit && (
              <IconButton
                label={traducir('Reescribir documento con IA')}
                size="sm"
                onClick={ai.handleAiRewriteFullDoc}
              >
                <Sparkles size={15} />
              </IconButton>
            )}
            <IconButton
              label={traducir('Buscar (Ctrl+F)')}
              size="sm"
              aria-pressed={find.findOpen}
              onClick={() => find.setFindOpen(!find.findOpen)}
            >
              <Search size={15} />
            </IconButton>
            <ExportMenu
              title={document.name || 'documento'}
              htmlContent={() => editor.current && JSON.stringify(editor.current.document)}
              getContainer={() => area.current}
              onExportZip={() => void handleExportZip()}
            />
            {/* Whoever was given a folder can't invite others to what lies in it. */}
            {canEdit && document.is_shared_root !== false && (
              <IconButton
                label={
                  document.shared ? traducir('Invitar a otros') : traducir('Publicar documento')
                }
                size="sm"
                onClick={() => setSharing(true)}
              >
                <Share2 size={15} />
              </IconButton>
            )}
            <ReadAloudButton title={document.name || traducir('Documento')} editor={editor} />
            <DocMoreMenu document={document} canEdit={canEdit} onRevert={revert} />
          </>
        }
      />
      <ShareDocumentModal
        isOpen={isSharing}
        documentId={document.id}
        documentName={document.name}
        canPublish={!document.shared_permission}
        lugar={document}
        onClose={() => setSharing(false)}
      />
    </>
  );
}
