import { useQuery } from '@tanstack/react-query';
import { idiomaActual, traducir } from '../../../i18n';
import { NoSePudoLeer } from '../../../ui/kit';
import { Spinner } from '../../../ui/Spinner';
import { askWorker } from '../askWorker';
import { type Shown, ViewerTools } from '../tools/ViewerTools';
import { useStoredFiles } from '../useStoredFiles';
import styles from './OfficeView.module.css';
import type { OfficeContents, OfficeFile } from './officeWorker';
import { Sheets } from './Sheets';
import { WordPage } from './WordPage';

/** A Word file or workbook, read on this device: no other service sees it. */
export function OfficeView({ kind, ...shown }: Shown & Pick<OfficeFile, 'kind'>) {
  const { file, workspaceId } = shown;
  const { read } = useStoredFiles(workspaceId);
  const { data, error, refetch } = useQuery({
    queryKey: ['office file', file.file_url],
    async queryFn() {
      const bytes = await (await read(file)).arrayBuffer();
      const worker = new Worker(new URL('./officeWorker.ts', import.meta.url), { type: 'module' });
      const question = { kind, file: bytes, locale: idiomaActual() } satisfies OfficeFile;
      const contents = await askWorker<OfficeContents>(worker, question, { handedOver: [bytes] });
      if (!contents) throw new Error(traducir('Puede que esté dañado o sea demasiado grande.'));
      return contents;
    },
    retry: false,
    gcTime: 0,
    staleTime: Number.POSITIVE_INFINITY,
  });
  return (
    <div className={styles.view}>
      {error ? (
        <NoSePudoLeer
          grande
          texto={traducir('No se pudo abrir el archivo.')}
          error={error}
          onReintentar={refetch}
        />
      ) : !data ? (
        <div className={styles.loading}>
          <Spinner size="lg" />
          {traducir('Cargando visualizador…')}
        </div>
      ) : 'html' in data ? (
        <WordPage html={data.html} />
      ) : (
        <Sheets sheets={data.sheets} />
      )}
      <ViewerTools {...shown} />
    </div>
  );
}
