import { useQuery } from '@tanstack/react-query';
import { Paperclip } from 'lucide-react';
import { Suspense, useReducer, useState } from 'react';
import { isAssetAddress, useSignedUrl } from '../../backend/assets';
import { useAuth } from '../../backend/session';
import { useWindowEvents } from '../../backend/useWindowEvents';
import { traducir } from '../../i18n';
import { decodedText } from '../../records/decodedText';
import { EstadoVacio } from '../../ui/kit';
import { lazyExport } from '../../ui/lazyWithReload';
import { Spinner } from '../../ui/Spinner';
import styles from './FileViewer.module.css';
import { HtmlView } from './HtmlView';
import { ImageView } from './image/ImageView';
import { type Kind, shownAs } from './kinds';
import { type Shown, ViewerTools } from './tools/ViewerTools';
import { useStoredFiles } from './useStoredFiles';

const PdfViewer = lazyExport('PdfViewer', () => import('./pdf/PdfViewer'));
const OfficeView = lazyExport('OfficeView', () => import('./office/OfficeView'));

interface FileViewerProps extends Shown {
  /** It is stored as a file of its own, and not only named in a text. */
  isRecord: boolean;
  /** The person may change it. */
  canChange: boolean;
}

/** What a stored file holds, where the page can show it. Another file gets another viewer. */
export function FileViewer(props: FileViewerProps) {
  const kind = shownAs(props.file);
  const [attempt, tryAgain] = useReducer((count: number) => count + 1, 0);
  return (
    <div className={styles.view} data-kind={kind}>
      <Suspense fallback={<Spinner size="lg" />}>
        <View key={attempt} {...props} kind={kind} onServerBack={tryAgain} />
      </Suspense>
    </div>
  );
}

interface ViewProps extends FileViewerProps {
  kind: Kind | null;
  /** Where it couldn't be opened before. */
  onServerBack: () => void;
}

function View({ kind, isRecord, canChange, onServerBack, file, workspaceId }: ViewProps) {
  const shown = { file, workspaceId };
  switch (kind) {
    case 'image':
      return (
        <ImageView
          {...shown}
          isRecord={isRecord}
          onServerBack={onServerBack}
          canCrop={isRecord && canChange}
        />
      );
    case 'pdf':
      return <PdfViewer {...shown} />;
    case 'word':
    case 'sheet':
      return <OfficeView {...shown} kind={kind} />;
    case 'video':
    case 'audio':
      return <Medium {...shown} kind={kind} onServerBack={onServerBack} />;
    case 'text':
      return <Text {...shown} />;
    case 'page':
      // A page from anywhere else stays there.
      if (isAssetAddress(file.file_url)) return <HtmlView {...shown} />;
  }
  return <NotShown {...shown} text={traducir('Este tipo de archivo se abre con otro programa.')} />;
}

type MediumProps = Shown & Pick<ViewProps, 'onServerBack'> & { kind: 'video' | 'audio' };

function Medium({ kind, onServerBack, ...shown }: MediumProps) {
  const { file, workspaceId } = shown;
  const { getToken } = useAuth();
  const owner = file.workspace_id || workspaceId;
  const { url, resolviendo } = useSignedUrl(file.file_url, owner, getToken);
  const [isBroken, setBroken] = useState(false);
  useWindowEvents({ 'qv:servidor-de-vuelta': () => isBroken && onServerBack() });
  if (resolviendo) return <Spinner size="lg" />;
  if (isBroken) return <NotShown {...shown} text={traducir('No se pudo abrir el archivo.')} />;
  const source = { src: url, controls: true, onError: () => setBroken(true) };
  return kind === 'video' ? <video {...source} /> : <audio {...source} />;
}

function Text(shown: Shown) {
  const { read } = useStoredFiles(shown.workspaceId);
  const { data, isError } = useQuery({
    queryKey: ['contents of a file', shown.file.file_url],
    queryFn: async () => decodedText(new Uint8Array(await (await read(shown.file)).arrayBuffer())),
    gcTime: 0,
    staleTime: Number.POSITIVE_INFINITY,
  });
  if (isError) return <NotShown {...shown} text={traducir('No se pudo abrir el archivo.')} />;
  if (data === undefined) return <Spinner size="lg" />;
  return (
    <>
      <pre>{data}</pre>
      <ViewerTools {...shown} />
    </>
  );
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
