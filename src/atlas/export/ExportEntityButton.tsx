/*
 * Packs an entity's material into a ZIP and hands it to the browser as a download. A click runs
 * `write` under a key made of the entity's id, and the same key turns the spinner and wards off
 * further clicks. What couldn't be read is gathered on the way and told once the download has been
 * handed over. Whatever is thrown ends in one error message.
 */
import { Download } from 'lucide-react';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { archiveOf, tellMissing } from '../../items/export/archive';
import type { KnowledgeEntity } from '../../records/entity';
import { downloadBlob } from '../../ui/downloadBlob';
import { BotonIconoGiratorio, mostrarError } from '../../ui/kit';
import { useAtlasData, useAtlasHost } from '../contexts';
import { useIsUnderWay, whileUnderWay } from '../operations/underWay';
import { archiveName } from './names';

/** Saves everything about an entity as one archive. It goes on whatever is opened meanwhile. */
export function ExportEntityButton({ entity }: { entity: KnowledgeEntity }) {
  const { workspaceId } = useAtlasHost();
  const data = useAtlasData();
  const { getToken } = useAuth();
  const what = `export ${entity.id}`;
  const isExporting = useIsUnderWay(what);

  async function write() {
    // Loaded on click, both at once, so the button can be shown without them. A failed load ends
    // in the same error message.
    const [{ collectEntityExport }, { buildEntityExportZip }] = await Promise.all([
      import('./collectEntityExport'),
      import('./buildEntityExportZip'),
    ]);
    const missing: string[] = [];
    const onMissing = (name: string) => void missing.push(name);
    const options = { workspaceId, data, getToken, onMissing };
    const root = buildEntityExportZip(await collectEntityExport(entity, options));
    downloadBlob(await archiveOf(root), archiveName(entity.canonical_name));
    // Told last, as the list fills while the material is read: gaps don't keep the archive from
    // being saved.
    tellMissing(missing);
  }
  async function handleExportZip() {
    if (isExporting) return;
    try {
      await whileUnderWay(what, write);
    } catch (error) {
      console.error('[Atlas] export zip:', error);
      mostrarError(traducir('No se pudo exportar el ZIP. Probá de nuevo.'));
    }
  }
  return (
    <BotonIconoGiratorio
      Icono={Download}
      titulo={traducir(
        'Exportar todo (.zip): documentos, recaps, tareas, hitos, daily notes y relaciones',
      )}
      girando={isExporting}
      onClick={() => void handleExportZip()}
    />
  );
}
