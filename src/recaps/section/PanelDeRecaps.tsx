import { AudioLines, LayoutTemplate, Trash2 } from 'lucide-react';
import { type ReactNode, useRef } from 'react';
import { sendWindowEvent } from '../../backend/windowEvents';
import { traducir } from '../../i18n';
import { BotonCompartidosDeBarra } from '../../sharing';
import { IconButton } from '../../ui/Button';
import { useCmdHeld } from '../../ui/CmdHeld';
import {
  EstadoVacio,
  PanelLateral,
  useAnchoRedimensionable,
  type usePanelPlegable,
} from '../../ui/kit';
import { SearchField } from '../../ui/SearchField';
import { Spinner } from '../../ui/Spinner';
import { useFindKey } from '../../ui/useFindKey';
import type { EntityFacet, Facet } from '../facets/facets';
import { RecapFacetSidebar } from '../facets/RecapFacetSidebar';
import styles from './RecapsScreen.module.css';
import { useAnswerSuggestion, type useRecaps } from './useRecaps';

interface PanelDeRecapsProps {
  workspaceId: string;
  list: ReturnType<typeof useRecaps>;
  panel: ReturnType<typeof usePanelPlegable>;
  search: string;
  facet: Facet | null;
  isActive: boolean;
  canWrite: boolean;
  /** No recap is open. */
  isListShown: boolean;
  othersRecording: boolean;
  grabar: ReactNode;
  onSearch: (text: string) => void;
  onFacet: (facet: Facet | null) => void;
  onUntag: (facet: EntityFacet) => void;
  onTrash: () => void;
}

/** The left side of the section: what to record, search and cut the list by. */
export function PanelDeRecaps(props: PanelDeRecapsProps) {
  const { workspaceId, list, panel, search, facet, onFacet } = props;
  const ancho = useAnchoRedimensionable({
    storageKey: 'qv_recaps_left_width',
    min: 180,
    max: 520,
    defaultWidth: 240,
  });
  const answer = useAnswerSuggestion(workspaceId);
  const isEmpty = list.recaps.length === 0;

  return (
    <PanelLateral
      titulo={traducir('Recaps')}
      Icono={AudioLines}
      cerrada={panel.cerrada}
      onAlternar={panel.alternar}
      ancho={ancho.width}
      onAgrandar={ancho.onResizeMouseDown}
      cubre={panel.esAngosto}
      acciones={props.grabar}
      cabecera={
        <>
          {props.othersRecording && (
            <span
              className={styles.others}
              title={traducir('Se está grabando un recap en otro dispositivo de este workspace')}
            >
              {traducir('Grabando en otro dispositivo')}
            </span>
          )}
          <Buscador
            text={search}
            hearsKeys={props.isActive && props.isListShown}
            onSearch={props.onSearch}
          />
        </>
      }
      pie={
        <>
          <BotonCompartidosDeBarra workspaceId={workspaceId} />
          {props.canWrite && (
            <IconButton
              label={traducir('Plantillas de resumen')}
              onClick={() => sendWindowEvent('qv:open-workspace-settings', { tab: 'recaps' })}
            >
              <LayoutTemplate size={15} />
            </IconButton>
          )}
          <IconButton label={traducir('Papelera (elementos eliminados)')} onClick={props.onTrash}>
            <Trash2 size={15} />
          </IconButton>
        </>
      }
    >
      {isEmpty && list.isPending && (
        <div className={styles.missing}>
          <Spinner label={traducir('Cargando…')} />
        </div>
      )}
      {isEmpty && !list.isPending && !list.isError && (
        <EstadoVacio
          icon={<AudioLines size={26} />}
          title={traducir('Sin recaps')}
          subtitle={props.canWrite && traducir('Grabá una reunión con el botón de micrófono.')}
        />
      )}
      {!isEmpty && (
        <RecapFacetSidebar
          recaps={list.recaps}
          selected={facet}
          search={search}
          suggestions={list.suggestions}
          workspaceId={workspaceId}
          onSelect={(next) => {
            onFacet(next);
            if (panel.esAngosto) panel.alternar();
          }}
          onUntag={props.onUntag}
          onAnswer={(suggestion, action) => void answer(suggestion, action)}
        />
      )}
    </PanelLateral>
  );
}

interface BuscadorProps {
  text: string;
  hearsKeys: boolean;
  onSearch: (text: string) => void;
}

/** Cmd+F leads here while the list is what the person looks at. */
function Buscador({ text, hearsKeys, onSearch }: BuscadorProps) {
  const { cmdHeld } = useCmdHeld();
  const field = useRef<HTMLLabelElement>(null);
  useFindKey(() => field.current?.querySelector('input')?.select(), hearsKeys);
  return (
    // biome-ignore lint/a11y/noLabelWithoutControl: the field names itself.
    <label ref={field} className={styles.search}>
      <SearchField clears value={text} label={traducir('Buscar recaps…')} onChange={onSearch} />
      {cmdHeld && hearsKeys && <kbd>F</kbd>}
    </label>
  );
}
