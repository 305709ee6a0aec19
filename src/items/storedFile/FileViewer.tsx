import { useQuery } from '@tanstack/react-query';
import { Paperclip } from 'lucide-react';
import { useEffect, useReducer, useState } from 'react';
import { useSignedUrl } from '../../backend/assets';
import { useAuth } from '../../backend/session';
import { useWindowEvents } from '../../backend/useWindowEvents';
import { traducir } from '../../i18n';
import type { DocumentFile } from '../../records/document';
import { EstadoVacio } from '../../ui/kit';
import { Spinner } from '../../ui/Spinner';
import styles from './FileViewer.module.css';
import { shownAs } from './kinds';
import { useStoredFiles } from './useStoredFiles';

interface Shown {
  file: DocumentFile;
  /** The one that is open. What others share lies in theirs. */
  workspaceId: string;
}

/** What a stored file holds, where the page can show it. */
export function FileViewer({ file, workspaceId }: Shown) {
  const shown = { file, workspaceId };
  const kind = shownAs(file);
  const [attempt, tryAgain] = useReducer((count: number) => count + 1, 0);
  return (
    <div className={styles.view} data-kind={kind}>
      {kind === 'image' || kind === 'video' || kind === 'audio' ? (
        <Medium key={attempt} {...shown} kind={kind} onServerBack={tryAgain} />
      ) : kind ? (
        <Contents {...shown} kind={kind} />
      ) : (
        <NotShown {...shown} text={traducir('Este tipo de archivo se abre con otro programa.')} />
      )}
    </div>
  );
}

interface MediumProps extends Shown {
  kind: 'image' | 'video' | 'audio';
  /** Where it couldn't be opened before. */
  onServerBack: () => void;
}

function Medium({ kind, onServerBack, ...shown }: MediumProps) {
  const { file, workspaceId } = shown;
  const { getToken } = useAuth();
  const address = file.cropped_url || file.file_url;
  const { url, resolviendo } = useSignedUrl(address, file.workspace_id || workspaceId, getToken);
  const [isBroken, setBroken] = useState(false);
  useWindowEvents({ 'qv:servidor-de-vuelta': () => isBroken && onServerBack() });
  if (resolviendo) return <Spinner size="lg" />;
  if (isBroken) return <NotShown {...shown} text={traducir('No se pudo abrir el archivo.')} />;
  const source = { src: url, onError: () => setBroken(true) };
  if (kind === 'image') return <img {...source} alt={file.file_name} />;
  return kind === 'video' ? <video {...source} controls /> : <audio {...source} controls />;
}

interface ContentsProps extends Shown {
  kind: 'pdf' | 'page' | 'text';
}

/** Read first: whoever made the file, nothing in it may act as a page of this one. */
function Contents({ kind, ...shown }: ContentsProps) {
  const { file, workspaceId } = shown;
  const { read } = useStoredFiles(workspaceId);
  const { data, isError } = useQuery({
    queryKey: ['contents of a file', file.file_url],
    queryFn: async () => {
      const blob = await read(file);
      return kind === 'pdf' ? new Blob([blob], { type: 'application/pdf' }) : blob.text();
    },
    gcTime: 0,
    staleTime: Number.POSITIVE_INFINITY,
  });
  if (isError) return <NotShown {...shown} text={traducir('No se pudo abrir el archivo.')} />;
  if (data === undefined) return <Spinner size="lg" />;
  if (data instanceof Blob) return <Pdf blob={data} name={file.file_name} />;
  if (kind === 'page') return <iframe sandbox="" srcDoc={data} title={file.file_name} />;
  return <pre>{data}</pre>;
}

function Pdf({ blob, name }: { blob: Blob; name: string }) {
  const [address, setAddress] = useState<string>();
  useEffect(() => {
    const made = URL.createObjectURL(blob);
    setAddress(made);
    return () => URL.revokeObjectURL(made);
  }, [blob]);
  return address && <iframe src={address} title={name} />;
}

function NotShown({ file, workspaceId, text }: Shown & { text: string }) {
  const { download } = useStoredFiles(workspaceId);
  return (
    <EstadoVacio
      icon={<Paperclip size={30} strokeWidth={1.5} aria-hidden="true" />}
      title={file.file_name}
      subtitle={text}
      accionSecundaria={{ label: traducir('Descargar'), onClick: () => void download(file) }}
    />
  );
}
