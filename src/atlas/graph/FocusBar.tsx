/*
 * Shows a bar about the selected entity, with a button that switches between its surroundings and
 * the whole graph. The bar keeps no state: it looks the entity up among the nodes, and the button
 * reports the wanted focus through `onFocus`, null meaning everything.
 */
import { entityTypeColors } from '../../entities/colours';
import { ICONOS_DE_TIPO } from '../../entities/types';
import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';
import { useAtlasActions, useAtlasPlace } from '../contexts';
import { IconBadge } from '../pieces/IconBadge';
import styles from './AtlasGraph.module.css';
import type { AtlasGraph } from './build';

interface FocusBarProps {
  graph: AtlasGraph;
  displayed: AtlasGraph;
  focusId: string | null;
  selectedId: string | null;
  onFocus: (id: string | null) => void;
}

/** Who is selected, and whether the graph shows anything but their neighbours. */
export function FocusBar({ graph, displayed, focusId, selectedId, onFocus }: FocusBarProps) {
  const { selected } = useAtlasPlace();
  const { showDetail } = useAtlasActions();
  // Undefined if nobody is selected, but also if the selected entity has no node in the graph. The
  // branch below tells the two apart by `selected`: the first shows nothing, the second a remark
  // and a way to the details.
  const node = selectedId ? graph.nodeById.get(selectedId) : undefined;
  if (!node) {
    return (
      selected && (
        <div className={styles.focus} role="status">
          {traducir('«{{n}}» todavía no tiene relaciones.', { n: selected.canonical_name })}
          <Button size="sm" onClick={showDetail}>
            {traducir('Abrir ficha')}
          </Button>
        </div>
      )
    );
  }
  const hidden = graph.nodes.length - displayed.nodes.length;
  return (
    <div className={styles.focus}>
      <IconBadge Icono={ICONOS_DE_TIPO[node.type]} color={entityTypeColors[node.type]} size={24} />
      <b>{node.name}</b>
      {focusId ? (
        <Button size="sm" title={traducir('Volver al mapa completo')} onClick={() => onFocus(null)}>
          {[traducir('Mostrar todo'), hidden > 0 && hidden].filter(Boolean).join(' · ')}
        </Button>
      ) : (
        <Button
          size="sm"
          title={traducir('Mostrar sólo lo relacionado')}
          onClick={() => onFocus(node.id)}
        >
          {traducir('Ocultar otras')}
        </Button>
      )}
    </div>
  );
}
