import { useMemo } from 'react';
import { asociarConceptoAEntidad, quitarConceptoDeEntidad } from '../../backend/calls/atlasEntity';
import { type DataKind, notifyDataChanged } from '../../backend/dataChanged';
import { eventBus } from '../../backend/events';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import type { ConceptoAsociable } from '../../records/atlas';
import { avisar, ofrecerDeshacer } from '../../ui/kit';
import type { EntidadElegida } from './useElegirDestino';

interface Archivable {
  tipo: string;
  id: number | string;
  workspace_id: string;
  titulo?: string | null | undefined;
}
type Entidad = Pick<EntidadElegida, 'id' | 'nombre'>;

const KIND: Partial<Record<string, DataKind>> = {
  documento: 'document',
  recap: 'meeting',
  canvas: 'canvas',
  archivo: 'file',
  clip: 'clip',
  artefacto: 'artifact',
} satisfies Partial<Record<ConceptoAsociable, DataKind>>;

/**
 * Files items under entities and takes them off. Each says what it did, so that a slip is seen, and can be taken back.
 * What can't be saved throws.
 */
export function useArchivar() {
  const { getToken } = useAuth();
  return useMemo(() => {
    const told = ({ tipo, workspace_id: workspaceId }: Archivable) => {
      const kind = KIND[tipo];
      if (kind) notifyDataChanged(kind, workspaceId);
      // What hangs from an entity is read again with its tasks.
      eventBus.emit('tasks:updated', { workspaceId });
    };
    const file = async (concepto: Archivable, entidad: Entidad, desde?: Entidad | null) => {
      const done = await asociarConceptoAEntidad({ concepto, entidad, desde, token: getToken() });
      told(concepto);
      return done;
    };
    const takeOff = async (concepto: Archivable, entidad: Entidad) => {
      await quitarConceptoDeEntidad({ concepto, entidad, token: getToken() });
      told(concepto);
    };

    return {
      /** With `desde` it leaves that entity. */
      async archivar(concepto: Archivable, entidad: Entidad, desde: Entidad | null = null) {
        const { es_nuevo, salio, la_ve } = await file(concepto, entidad, desde);
        const names = {
          n: concepto.titulo || traducir('Sin título'),
          e: entidad.nombre,
          a: desde?.nombre ?? '',
        };
        if (!es_nuevo && !salio) return avisar(traducir('«{{n}}» ya estaba en «{{e}}».', names));
        const message = salio
          ? traducir('«{{n}}» pasó de «{{a}}» a «{{e}}».', names)
          : traducir('«{{n}}» quedó en «{{e}}».', names);
        ofrecerDeshacer({
          message: la_ve ? `${message} ${traducir('{{quien}} lo ve.', { quien: la_ve })}` : message,
          onUndo: () =>
            desde && salio
              ? file(concepto, desde, es_nuevo ? entidad : null)
              : takeOff(concepto, entidad),
        });
      },
      async quitar(concepto: Archivable, entidad: Entidad) {
        await takeOff(concepto, entidad);
        ofrecerDeshacer({
          message: traducir('«{{n}}» ya no está en «{{e}}».', {
            n: concepto.titulo || traducir('Sin título'),
            e: entidad.nombre,
          }),
          onUndo: () => file(concepto, entidad),
        });
      },
    };
  }, [getToken]);
}
