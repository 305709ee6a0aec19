import { entityTypeColors } from '../../entities/colours';
import { type KnowledgeEntity, tipoDeEntidad } from '../../records/entity';
import { useAtlasActions } from '../contexts';
import type { Connection } from './connections';
import styles from './NeighbourhoodMap.module.css';

interface NeighbourhoodMapProps {
  entity: KnowledgeEntity;
  connections: readonly Connection[];
}

const MOST = 14;
const [WIDTH, HEIGHT] = [320, 250];

/** The entity in the middle of what it hangs together with. */
export function NeighbourhoodMap({ entity, connections }: NeighbourhoodMapProps) {
  const { onSelectEntity } = useAtlasActions();
  const shown = connections.slice(0, MOST);
  const nodes = shown.map((connection, index) => {
    const angle = (index / shown.length) * Math.PI * 2 - Math.PI / 2;
    // Names of neighbours on the ring would touch: every other one lies a little further in.
    const reach = shown.length > 7 && index % 2 ? 0.62 : 1;
    return {
      connection,
      x: WIDTH / 2 + Math.cos(angle) * 112 * reach,
      y: HEIGHT / 2 - 6 + Math.sin(angle) * 92 * reach,
    };
  });
  return (
    <div className={styles.map}>
      <svg viewBox={`0 0 ${WIDTH} ${HEIGHT}`} aria-hidden="true">
        {nodes.map(({ connection, x, y }) => (
          <line
            key={connection.entity.id}
            x1={WIDTH / 2}
            y1={HEIGHT / 2 - 6}
            x2={x}
            y2={y}
            strokeDasharray={connection.state === 'saved' ? undefined : '3 4'}
          />
        ))}
      </svg>
      <span
        className={styles.centre}
        style={{ '--own': entityTypeColors[tipoDeEntidad(entity)] } as object}
      >
        {entity.canonical_name}
      </span>
      {nodes.map(({ connection, x, y }) => (
        <button
          key={connection.entity.id}
          type="button"
          title={connection.entity.canonical_name}
          style={
            {
              left: `${(x / WIDTH) * 100}%`,
              top: `${(y / HEIGHT) * 100}%`,
              '--own': entityTypeColors[tipoDeEntidad(connection.entity)],
            } as object
          }
          onClick={() => onSelectEntity(connection.entity)}
        >
          <span>{connection.entity.canonical_name}</span>
        </button>
      ))}
    </div>
  );
}
