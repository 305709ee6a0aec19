import { useMemo } from 'react';
import { traducir } from '../../i18n';
import type { AtlasGraphEdges } from '../../records/atlas';
import { useAtlasData } from '../contexts';
import { useListing } from '../list/listing';
import styles from './AtlasGraph.module.css';
import type { AtlasGraph } from './build';
import { ATLAS_EDGE_KINDS, edgeLabel, STRONGEST_FIRST } from './kinds';
import { atlasSolidity } from './solidity';

interface GraphLegendProps {
  displayed: AtlasGraph;
  edges: AtlasGraphEdges;
}

/** What the lines mean, and how well the whole atlas hangs together. */
export function GraphLegend({ displayed, edges }: GraphLegendProps) {
  const { workspaceRelations } = useAtlasData();
  const { shown } = useListing();
  const solidity = useMemo(() => {
    const pair = (from: number, to: number) => [String(from), String(to)] as const;
    return atlasSolidity(
      shown.map(({ id }) => String(id)),
      workspaceRelations.map(({ from_entity_id, to_entity_id }) =>
        pair(from_entity_id, to_entity_id),
      ),
      [
        ...edges.wiki.map(([from, to]) => pair(from, to)),
        ...edges.semantic.map(({ from_id, to_id }) => pair(from_id, to_id)),
      ],
    );
  }, [shown, workspaceRelations, edges]);
  const kinds = STRONGEST_FIRST.map((kind) => ({
    kind,
    n: displayed.links.filter(({ layer }) => layer === kind).length,
  })).filter(({ kind, n }) => n > 0 || kind !== 'sombra');
  return (
    <div className={styles.legend}>
      {kinds.map(({ kind, n }) => (
        <span key={kind} data-kind={kind}>
          <svg width="22" height="6" aria-hidden="true">
            <line
              x1="0"
              x2="22"
              y1="3"
              y2="3"
              stroke="currentColor"
              strokeWidth={ATLAS_EDGE_KINDS[kind].width + 0.4}
              strokeDasharray={ATLAS_EDGE_KINDS[kind].dash.join(' ')}
            />
          </svg>
          {edgeLabel(kind)} {n}
        </span>
      ))}
      {solidity && (
        <span
          title={[
            `${solidity.conDirectas} ${traducir('con relación cargada')}`,
            `${solidity.soloIndirectas} ${traducir('sólo de hecho')}`,
            `${solidity.aisladas} ${solidity.aisladas === 1 ? traducir('suelta') : traducir('sueltas')}`,
            `${solidity.componentes} ${solidity.componentes === 1 ? traducir('isla') : traducir('islas')}`,
          ].join(' · ')}
        >
          {traducir('solidez')} <b>{solidity.score}</b>
        </span>
      )}
      <span>
        {displayed.nodes.length} {traducir('entidades · rueda para zoom')}
      </span>
    </div>
  );
}
