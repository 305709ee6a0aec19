import { TypeIcon } from '../../entities/TypeIcon';
import { traducir } from '../../i18n';
import { compararNombres } from '../../records/names';
import { useAtlasActions } from '../contexts';
import styles from './AtlasGraph.module.css';
import type { AtlasGraph, GraphLink, GraphNode } from './build';
import { edgeLabel, relationLook, STRONGEST_FIRST } from './kinds';

interface RelationsPanelProps {
  graph: AtlasGraph;
  selectedId: string | null;
}

interface Row {
  link: GraphLink;
  other: GraphNode;
}

/** With whom the selected entity hangs together, in words. */
export function RelationsPanel({ graph, selectedId }: RelationsPanelProps) {
  const { onSelectEntity } = useAtlasActions();
  if (!selectedId || !graph.nodeById.has(selectedId)) {
    return (
      <aside className={styles.panel}>
        <p className={styles.hint}>{traducir('Clickeá un nodo para ver sus relaciones.')}</p>
      </aside>
    );
  }
  const rows = graph.links.flatMap((link): Row[] => {
    if (link.from !== selectedId && link.to !== selectedId) return [];
    const other = graph.nodeById.get(link.from === selectedId ? link.to : link.from);
    return other ? [{ link, other }] : [];
  });
  return (
    <aside className={styles.panel} aria-label={traducir('Relaciones')}>
      <h3>{traducir('Relaciones')}</h3>
      {STRONGEST_FIRST.map((kind) => {
        const own = rows.filter(({ link }) => link.layer === kind).sort(byWeight);
        if (own.length === 0) return null;
        return (
          <section key={kind}>
            <h4>
              {edgeLabel(kind)} <span>{own.length}</span>
            </h4>
            {own.map(({ link, other }) => (
              <button
                key={`${other.id} ${link.type ?? ''}`}
                type="button"
                onClick={() => onSelectEntity(other.entity)}
              >
                <TypeIcon tipo={other.type} />
                <span className={styles.name}>{other.name}</span>
                <span className={styles.note}>{noteOf(link, selectedId)}</span>
              </button>
            ))}
          </section>
        );
      })}
    </aside>
  );
}

/** What was counted goes by how much, the rest by name. */
function byWeight(one: Row, other: Row): number {
  const [a, b] = [one.link, other.link];
  if (a.layer === 'near') return (b.npmi ?? 0) - (a.npmi ?? 0);
  if (a.layer === 'sombra') return (b.together ?? 1) - (a.together ?? 1);
  return compararNombres(one.other.name, other.other.name);
}

function noteOf(
  { from, layer, type = 'hierarchy', npmi = 0, together = 1 }: GraphLink,
  id: string,
) {
  if (layer === 'near') return npmi.toFixed(2);
  const words = {
    hard: relationLook(type).label,
    wiki: 'wiki',
    sombra: `${together}×`,
  }[layer];
  return `${from === id ? '→' : '←'} ${words}`;
}
