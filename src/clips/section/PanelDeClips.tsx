import { Bookmark, Plus, Puzzle, Trash2 } from 'lucide-react';
import type { EstadoDeLectura } from '../../backend/lists';
import { traducir } from '../../i18n';
import { CLIPPER_STORE_URL } from '../../platform/deployment';
import type { Artifact } from '../../records/artifact';
import type { ClipFacet, ClipType, WebClip } from '../../records/clip';
import { BotonCompartidosDeBarra } from '../../sharing';
import { IconButton } from '../../ui/Button';
import {
  EstadoVacio,
  PanelLateral,
  useAnchoRedimensionable,
  type usePanelPlegable,
} from '../../ui/kit';
import { SearchField } from '../../ui/SearchField';
import { Spinner } from '../../ui/Spinner';
import { ClipsFacetNav } from '../facets/ClipsFacetNav';
import styles from './ClipsScreen.module.css';
import type { Dialogo } from './Dialogos';

interface PanelDeClipsProps {
  workspaceId: string;
  panel: ReturnType<typeof usePanelPlegable>;
  clips: readonly WebClip[];
  artifacts: readonly Artifact[];
  clipTypes: readonly ClipType[];
  estado: EstadoDeLectura;
  search: string;
  facet: ClipFacet | null;
  canWrite: boolean;
  onSearch: (text: string) => void;
  onFacet: (facet: ClipFacet | null) => void;
  onFacetAction: (action: 'untagEntity' | 'deleteType', facet: ClipFacet) => void;
  onDialogo: (dialogo: Dialogo) => void;
}

/** The left side of the section: what to save, search and cut the list by. */
export function PanelDeClips(props: PanelDeClipsProps) {
  const { workspaceId, panel, clips, artifacts, estado, canWrite, onDialogo } = props;
  const ancho = useAnchoRedimensionable({
    storageKey: 'qv_clips_left_width',
    min: 180,
    max: 520,
    defaultWidth: 240,
  });
  const isEmpty = clips.length === 0 && artifacts.length === 0;
  return (
    <PanelLateral
      titulo={traducir('Clips')}
      Icono={Bookmark}
      cerrada={panel.cerrada}
      onAlternar={panel.alternar}
      ancho={ancho.width}
      onAgrandar={ancho.onResizeMouseDown}
      cubre={panel.esAngosto}
      acciones={
        canWrite && (
          <IconButton
            size="sm"
            label={traducir('Guardar una URL')}
            onClick={() => onDialogo({ que: 'guardar' })}
          >
            <Plus size={16} />
          </IconButton>
        )
      }
      cabecera={
        <SearchField
          clears
          value={props.search}
          label={traducir('Buscar clips…')}
          onChange={props.onSearch}
        />
      }
      pie={
        <>
          <BotonCompartidosDeBarra workspaceId={workspaceId} />
          {canWrite && (
            <IconButton
              label={traducir('Extensión del navegador')}
              onClick={() => onDialogo({ que: 'extension' })}
            >
              <Puzzle size={15} />
            </IconButton>
          )}
          <IconButton
            label={traducir('Papelera (elementos eliminados)')}
            onClick={() => onDialogo({ que: 'papelera' })}
          >
            <Trash2 size={15} />
          </IconButton>
        </>
      }
    >
      {isEmpty && estado === 'cargando' && (
        <div className={styles.waiting}>
          <Spinner label={traducir('Cargando…')} />
        </div>
      )}
      {isEmpty && estado === 'vacio' && (
        <EstadoVacio
          icon={<Bookmark size={26} />}
          title={traducir('Sin clips')}
          subtitle={
            canWrite && CLIPPER_STORE_URL
              ? traducir('Instalá la extensión y guardá cualquier página con un clic.')
              : undefined
          }
          action={
            canWrite && CLIPPER_STORE_URL
              ? {
                  label: traducir('Instalar extensión'),
                  onClick: () => onDialogo({ que: 'extension' }),
                }
              : null
          }
        />
      )}
      {!isEmpty && (
        <ClipsFacetNav
          clips={clips}
          artifacts={artifacts}
          workspaceId={workspaceId}
          clipTypes={props.clipTypes}
          selectedFacet={props.facet}
          searchQuery={props.search}
          onFacetSelect={props.onFacet}
          onFacetAction={props.onFacetAction}
        />
      )}
    </PanelLateral>
  );
}
