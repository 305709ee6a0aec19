import { useQuery } from '@tanstack/react-query';
import { Sparkles } from 'lucide-react';
import { useEffect, useRef, useState } from 'react';
import { getDocument, updateDocumentRequest } from '../../backend/calls/documents';
import type { RowId } from '../../backend/events';
import { useAuth } from '../../backend/session';
import { useWorkspace } from '../../backend/workspace';
import { RichTextEditor, type RichTextEditorHandle, useWorkspaceReferences } from '../../editor';
import { FindReplaceBar, useFindReplace } from '../../editor/find';
import { FaltasDeOrtografia, type FaltasOptions } from '../../editor/spelling';
import { traducir } from '../../i18n';
import { DocAiPanel, GeneratedLayer, useDocAi } from '../../items/rewrite';
import { Button } from '../../ui/Button';
import { colorDeNombre } from '../../ui/coloursByText';
import { useTheme } from '../../ui/theme';
import styles from './SeccionPendiente.module.css';
import { useGuardado } from './useGuardado';

interface DocumentoAbiertoProps {
  /** The section is on the screen. */
  isActive: boolean;
  id: RowId;
  workspaceId: string;
}

/** A document to read and write. It saves itself. */
export function DocumentoAbierto({ id, workspaceId, isActive }: DocumentoAbiertoProps) {
  const { getToken, user } = useAuth();
  const editor = useRef<RichTextEditorHandle>(null);
  const [isReady, setIsReady] = useState(false);
  const { theme, isDark } = useTheme();
  const { workspaceData } = useWorkspace();
  useWorkspaceReferences(workspaceId);
  const stored = useQuery({
    queryKey: ['seccion-pendiente', workspaceId, 'texto', id],
    queryFn: async () => (await getDocument(Number(id), getToken())) ?? null,
    gcTime: 0,
    refetchOnWindowFocus: false,
  });
  const ai = useDocAi(
    { workspaceId, documentId: Number(id), editor: () => editor.current, getToken },
    stored.data?.name,
  );
  const guardar = useGuardado(`documento-${id}`, stored.data?.content, (content) =>
    updateDocumentRequest(workspaceId, Number(id), { content }, getToken()),
  );
  const find = useFindReplace({
    target: () => ({ editor: editor.current }),
    isActive,
    textKey: id,
  });
  if (stored.isError) {
    return <p className={styles.text}>{traducir('No se pudo leer lo que tiene escrito.')}</p>;
  }
  if (!stored.data) return null;
  const canEdit = stored.data.shared_permission !== 'view';
  return (
    <div className={styles.document}>
      {canEdit && (
        <Button size="sm" icon={<Sparkles size={13} />} onClick={ai.handleAiRewriteFullDoc}>
          {traducir('IA')}
        </Button>
      )}
      <FindReplaceBar find={find} canReplace={canEdit} />
      <div className={styles.sheet}>
        <RichTextEditor
          ref={editor}
          onReady={() => setIsReady(true)}
          content={stored.data.content ?? ''}
          onChange={guardar}
          onAiRewrite={canEdit ? ai.handleAiRewrite : undefined}
          theme={theme}
          isDark={isDark}
          workspaceId={workspaceId}
          documentId={id}
          knowledgeEntities={workspaceData?.knowledge}
          enableColumns
          showSelectionStats
          collab={{
            enabled: true,
            documentId: id,
            canEdit,
            user: {
              name: user?.full_name || user?.email?.split('@')[0],
              color: colorDeNombre(user?.id),
            },
          }}
        />
        <GeneratedLayer ai={ai} />
      </div>
      <DocAiPanel ai={ai} />
      {isReady && (
        <Ortografia
          editorRef={editor}
          workspaceId={workspaceId}
          documentId={id}
          getToken={getToken}
        />
      )}
    </div>
  );
}

/** Hears of changes by itself, so that no letter draws the whole document anew. */
function Ortografia(props: Omit<FaltasOptions, 'cambio'>) {
  const [cambio, setCambio] = useState(0);
  useEffect(
    () => props.editorRef.current?.onChange(() => setCambio((count) => count + 1)),
    [props.editorRef],
  );
  return <FaltasDeOrtografia {...props} cambio={cambio} />;
}
