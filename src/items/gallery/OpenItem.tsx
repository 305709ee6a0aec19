import { useQuery } from '@tanstack/react-query';
import { FolderInput } from 'lucide-react';
import { useState } from 'react';
import { getDocument } from '../../backend/calls/documents';
import { moverItemACarpeta } from '../../backend/calls/folders';
import { useAuth } from '../../backend/session';
import { RichTextEditor } from '../../editor';
import type { Document } from '../../records/document';
import { documentTree } from '../../records/documentTree';
import { IconButton } from '../../ui/Button';
import { useTheme } from '../../ui/theme';
import { ExportMenu } from '../export';
import { MoveItemDialog, ParentDocPicker } from '../folder';
import {
  BackButton,
  Breadcrumbs,
  EditableTitleBar,
  SaveStatusPill,
  useTitleEditing,
} from '../header';
import { PresenciaAvatares } from '../presence';

/** An open document as its section puts it together; "#7" opens the one with this id. */
export function OpenItem({ documents }: { documents: readonly Document[] }) {
  const tree = documentTree(documents);
  const [openId, open] = useState(Number(window.location.hash.slice(1)) || undefined);
  const [isMoving, setMoving] = useState(false);
  const { getToken } = useAuth();
  const document = tree.get(openId ?? documents.at(-1)?.id ?? '');
  const { data } = useQuery({
    queryKey: ['gallery text', document?.id],
    queryFn: () => getDocument(document?.id ?? 0, getToken()),
    enabled: document !== undefined,
  });
  const { theme, isDark } = useTheme();
  if (!document) return null;
  return (
    <section key={document.id} style={{ width: '100%', border: '1px solid var(--border-subtle)' }}>
      <Bar
        name={document.name}
        id={document.id}
        text={data?.content}
        onMove={() => setMoving(true)}
      />
      <Breadcrumbs
        ancestors={tree.path(document.parent_document_id)}
        raiz={{ name: 'Docs' }}
        actual={document.name}
        onNavigate={open}
        trailing={<Parent documents={documents} value={document.parent_document_id} />}
      />
      <div data-text="" style={{ height: 240, overflow: 'auto' }}>
        {data && (
          <RichTextEditor
            content={data.content ?? ''}
            onChange={() => {}}
            theme={theme}
            isDark={isDark}
            workspaceId={document.workspace_id}
            documentId={document.id}
          />
        )}
      </div>
      {isMoving && (
        <MoveItemDialog
          item={{ ...document, type: 'document' }}
          documents={documents}
          onClose={() => setMoving(false)}
          onMover={async (parent) => {
            const item = { tipo: 'document', id: document.id };
            await moverItemACarpeta(item, parent, document.workspace_id, getToken());
            setMoving(false);
          }}
        />
      )}
    </section>
  );
}

function Parent({ documents, value }: { documents: readonly Document[]; value: number | null }) {
  const [parent, choose] = useState(String(value ?? ''));
  return (
    <>
      <ParentDocPicker
        type="document"
        iconOnly
        documents={documents}
        value={parent}
        onChange={choose}
      />
      <ParentDocPicker type="document" documents={documents} value={parent} onChange={choose} />
    </>
  );
}

interface BarProps {
  name: string;
  id: number;
  text: string | undefined;
  onMove: () => void;
}

function Bar({ name, id, text, onMove }: BarProps) {
  const [shown, rename] = useState(name);
  const editing = useTitleEditing(shown, async (wanted) => {
    await new Promise((resolve) => setTimeout(resolve, 400));
    if (wanted === 'no') throw new Error('Refused');
    rename(wanted);
  });
  return (
    <EditableTitleBar
      title={shown}
      {...editing}
      leadingSlot={<BackButton />}
      additionalControls={
        <>
          <PresenciaAvatares documentId={id} />
          <SaveStatusPill state="saving" />
          <SaveStatusPill state="saved" />
          <SaveStatusPill state="error" />
          <SaveStatusPill state="saved" variant="compact" />
          <ExportMenu
            title={name}
            htmlContent={text}
            getContainer={() => document.querySelector<HTMLElement>('[data-text]')}
          />
          <IconButton label="Move" size="sm" onClick={onMove}>
            <FolderInput size={15} />
          </IconButton>
        </>
      }
    />
  );
}
