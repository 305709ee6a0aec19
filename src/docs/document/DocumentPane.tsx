import { type ReactNode, useCallback, useEffect, useRef, useState } from 'react';
import { ENTITIES, useRows } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import {
  EntityAutocomplete,
  insertName,
  RichTextEditor,
  type RichTextEditorHandle,
} from '../../editor';
import { FindReplaceBar, useFindReplace } from '../../editor/find';
import { FaltasDeOrtografia } from '../../editor/spelling';
import { TextPlaceholder } from '../../editor/TextPlaceholder';
import { useCrearEntidad } from '../../entities/picker/useCrearEntidad';
import { traducir } from '../../i18n';
import { type DocAi, DocAiPanel, GeneratedLayer, useDocAi } from '../../items/rewrite';
import type { Document } from '../../records/document';
import { colorDeNombre } from '../../ui/coloursByText';
import { mostrarError } from '../../ui/kit';
import { textoDeError } from '../../ui/textoDeError';
import { useTheme } from '../../ui/theme';
import { useDocsActions, useDocsHost, useDocsLists } from '../contexts';
import { goOnInText, isNameTyped } from '../making/typedAhead';
import { RelatedItemsPanel } from '../related/RelatedItemsPanel';
import { cachedText } from './cache';
import { contextCounts } from './contextCounts';
import { DocsBreadcrumbs } from './DocsBreadcrumbs';
import { DocumentHeader } from './DocumentHeader';
import styles from './DocumentPane.module.css';
import { DocumentUnreadable } from './DocumentUnreadable';
import { awaitsFirstWord } from './focusOpenText';
import { useDocumentRecord } from './useDocumentRecord';
import { useReadingPlace } from './useReadingPlace';
import { useSavedText } from './useSavedText';
import { useTellReadOnly } from './useTellReadOnly';

/** A document to read and write, by its id. */
export function DocumentPane({ id }: { id: number }) {
  const { workspaceId } = useDocsHost();
  const { document, content, error, refetch } = useDocumentRecord(workspaceId, id);
  const unreadable = error && (
    <DocumentUnreadable id={id} error={error} onRetry={() => void refetch()} />
  );
  if (document)
    return <OpenDocument document={document} content={content} unreadable={unreadable} />;
  if (unreadable) return unreadable;
  return (
    <div className={styles.sheet}>
      <TextPlaceholder />
    </div>
  );
}

interface OpenDocumentProps {
  document: Document;
  /** As it is stored. The editor shows the shared text, and this one only where there is none. */
  content: string | undefined;
  /** Stands where the text would, if nothing of it is known. */
  unreadable: ReactNode;
}

function OpenDocument({ document, content, unreadable }: OpenDocumentProps) {
  const { id } = document;
  const { workspaceId, isActive, canWrite } = useDocsHost();
  const { fileUploaded } = useDocsActions();
  const { getToken, user } = useAuth();
  const { theme, isDark } = useTheme();
  const { rows: entities } = useRows(ENTITIES, workspaceId);
  const addEntity = useCrearEntidad(workspaceId);
  const editor = useRef<RichTextEditorHandle>(null);
  // A text that opens before the others can be reached goes on in another editor when they can.
  const [mounted, setMounted] = useState<RichTextEditorHandle | null>(null);
  const takeEditor = useCallback((handle: RichTextEditorHandle | null) => {
    editor.current = handle;
    setMounted(handle);
  }, []);
  const area = useRef<HTMLDivElement>(null);
  const [isReady, setReady] = useState(false);
  const [cached] = useState(() => cachedText(workspaceId, id));
  const stored = content ?? cached;
  const shown = isReady ? mounted : null;
  useReadingPlace(area, id, isReady);
  useEffect(() => {
    if (isReady && (isNameTyped() || awaitsFirstWord())) goOnInText();
  }, [isReady]);
  const canEdit = document.shared ? document.shared_permission !== 'view' : canWrite;
  useTellReadOnly(document.name, canEdit);

  const typed = useSavedText(workspaceId, id, content);
  const ai = useDocAi(
    {
      workspaceId,
      documentId: id,
      wishKey: `pedido_documento_${id}`,
      editor: () => editor.current,
      getToken,
    },
    document.name,
  );
  const find = useFindReplace({
    target: () => ({ editor: editor.current }),
    isActive,
    textKey: id,
    content: shown,
  });

  return (
    <>
      <DocumentHeader
        document={document}
        canEdit={canEdit}
        typed={typed}
        ai={ai}
        find={find}
        editor={editor}
        area={area}
      />
      <DocsBreadcrumbs
        item={{ ...document, type: 'document' }}
        parent={document.parent_document_id}
        canMove={document.shared ? document.is_shared_root === true : canWrite}
      />
      <FindReplaceBar find={find} canReplace={canEdit} />
      <RelatedItemsPanel document={document} canEdit={canEdit} editor={shown} />
      <div ref={area} className={styles.area} data-suelta="referencia arbol">
        {/* biome-ignore lint/a11y/noStaticElementInteractions: the keyboard goes on below by itself. */}
        <div className={styles.sheet} onMouseDown={(event) => editor.current?.writeBelow(event)}>
          {unreadable && !isReady && stored === undefined ? (
            unreadable
          ) : (
            <RichTextEditor
              ref={takeEditor}
              label={document.name || traducir('Documento')}
              content={stored}
              onReady={() => setReady(true)}
              onChange={(text, meta) =>
                meta?.remote ? typed.hear(text) : typed.type(text, QUIET_MS)
              }
              onBlur={() => void typed.flush()}
              onFileUploaded={fileUploaded}
              onAiRewrite={canEdit ? ai.handleAiRewrite : undefined}
              readOnly={!canEdit}
              theme={theme}
              isDark={isDark}
              workspaceId={document.workspace_id}
              documentId={id}
              knowledgeEntities={entities}
              onAddEntity={({ name, type }) =>
                void addEntity(name, type).catch((error) =>
                  mostrarError(textoDeError(error, traducir('No se pudo crear. Probá de nuevo.'))),
                )
              }
              enableColumns
              showSelectionStats
              collab={{
                enabled: true,
                documentId: id,
                canEdit,
                user: { name: nameOf(user), color: colorDeNombre(user?.id) },
              }}
            />
          )}
          <GeneratedLayer ai={ai} />
        </div>
      </div>
      {canEdit && (
        <EntityAutocomplete
          scopeRef={area}
          knowledgeEntities={entities}
          onInsert={(before, after, name) =>
            editor.current && insertName(editor.current, before, after, name)
          }
        />
      )}
      <Assistant ai={ai} documentId={id} />
      {shown && isActive && (
        <FaltasDeOrtografia
          editor={shown}
          documentId={id}
          workspaceId={workspaceId}
          getToken={getToken}
        />
      )}
    </>
  );
}

/** Hears by itself of what lies in the document. */
function Assistant({ ai, documentId }: { ai: DocAi; documentId: number }) {
  const lists = useDocsLists();
  const isOpen = ai.rewriting.target !== null;
  return <DocAiPanel ai={ai} counts={isOpen ? contextCounts(documentId, lists) : undefined} />;
}

const QUIET_MS = 800;

const nameOf = (user: ReturnType<typeof useAuth>['user']) =>
  user?.full_name || user?.email?.split('@')[0];
