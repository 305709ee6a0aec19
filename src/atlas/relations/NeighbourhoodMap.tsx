/*
 * Draws the entity in the centre with lines to its neighbours, which are buttons that select them.
 * Up to ON_RING neighbours sit on an ellipse, more of them in two columns; the same coordinates
 * place the SVG lines and the HTML buttons.
 */
import { entityTypeColors } from '../../entities/colours';
import { type KnowledgeEntity, tipoDeEntidad } from '../../records/entity';
import { useAtlasActions } from '../contexts';
import type { Connection } from './connections';
import styles from './NeighbourhoodMap.module.css';

interface NeighbourhoodMapProps {
  entity: KnowledgeEntity;
  connections: readonly Connection[];
}

/**
 * The rest is cut off the end, where connectionsOf puts its weakest finds.
 */
const MOST = 14;
const [WIDTH, HEIGHT] = [320, 250];

/** Of more than these the names would touch. */
const ON_RING = 7;

const onRing = (index: number, count: number) => {
  // The quarter turn taken off puts index 0 at the top: x 160, y 119 - 92 = 27.
  const angle = (index / count) * Math.PI * 2 - Math.PI / 2;
  return { x: WIDTH / 2 + Math.cos(angle) * 112, y: HEIGHT / 2 - 6 + Math.sin(angle) * 92 };
};

/** One below the other on both sides, a little bent. */
function besides(index: number, count: number) {
  // Needs more than two entries, or rows - 1 is zero; the caller comes here with eight or more.
  // With 8 there are 4 rows, and index 0 gets height -1, reach 82, so x 78 and y 14.
  const rows = Math.ceil(count / 2);
  const height = (Math.floor(index / 2) / (rows - 1)) * 2 - 1;
  const reach = 108 - 26 * height ** 2;
  return {
    x: WIDTH / 2 + (index % 2 ? reach : -reach),
    y: HEIGHT / 2 - 6 + height * (HEIGHT / 2 - 20),
  };
}

/** The entity in the middle of what it hangs together with. */
export function NeighbourhoodMap({ entity, connections }: NeighbourhoodMapProps) {
  const { onSelectEntity } = useAtlasActions();
  const shown = connections.slice(0, MOST);
  const nodes = shown.map((connection, index) => ({
    connection,
    ...(shown.length > ON_RING ? besides : onRing)(index, shown.length),
  }));
  // Buttons are placed in percent of the view box, x 78 being 24.4%, so they follow the lines at
  // other sizes. Solid lines are saved relations, dashed ones aren't.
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
