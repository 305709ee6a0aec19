import { useState } from 'react';
import { MentionChip } from '../entities/MentionChip';
import type { TipoDeSelector } from '../entities/picker/kinds';
import { ESTILO_DE_PILDORA, entityPillStyle } from '../entities/pillStyle';
import type { Dimension } from '../records/board';
import type { ScreenTask } from '../records/task';
import {
  type EntidadesDeTarea,
  type Relacionada,
  splitRelatedEntities,
} from '../records/taskRelations';
import { useTheme } from '../ui/theme';

export const TIPO_DE_DIMENSION: Record<Dimension, TipoDeSelector> = {
  persona: 'person',
  org: 'organization',
  proyecto: 'project',
  etiqueta: 'entity',
};

const ORDEN = [
  ['personas', 'person'],
  ['orgs', 'organization'],
  ['proyectos', 'project'],
  ['etiquetas', 'entity'],
] as const;

type Shown =
  | { task: Pick<ScreenTask, 'related_entities'>; entidades?: undefined }
  | { entidades: EntidadesDeTarea };

/** What a task is about: the first of each kind, and how many more there are. */
export function ChipsDeEntidades(shown: Shown) {
  const entidades = shown.entidades ?? splitRelatedEntities(shown.task);
  return ORDEN.map(([kind, tipo]) => {
    const [first, ...more] = entidades[kind];
    if (!first) return null;
    return (
      <span key={kind} style={TOGETHER}>
        <ChipDeRelacionada tipo={tipo} entidad={first} />
        <ChipDeMas tipo={tipo} items={more} />
      </span>
    );
  });
}

const TOGETHER = { display: 'contents' } as const;

const ChipDeRelacionada = ({
  tipo,
  entidad,
  onTarjeta,
}: {
  tipo: TipoDeSelector;
  entidad: Relacionada;
  onTarjeta?: (isOpen: boolean) => void;
}) => <MentionChip tipo={tipo} nombre={entidad.name} id={entidad.id} onTarjeta={onTarjeta} />;

/** "+3", which opens up while it is pointed at. */
function ChipDeMas({ tipo, items }: { tipo: TipoDeSelector; items: readonly Relacionada[] }) {
  const { isDark } = useTheme();
  const [isOver, setOver] = useState(false);
  const [hasCard, setHasCard] = useState(false);
  if (items.length === 0) return null;
  const isOpen = isOver || hasCard;
  const names = items.map(({ name }) => name).join(', ');
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it only shows more of what its label says.
    <span style={IN_A_ROW} onMouseEnter={() => setOver(true)} onMouseLeave={() => setOver(false)}>
      {isOpen ? (
        items.map((entidad) => (
          <ChipDeRelacionada
            key={entidad.id}
            tipo={tipo}
            entidad={entidad}
            onTarjeta={setHasCard}
          />
        ))
      ) : (
        <span
          title={names}
          role="img"
          aria-label={names}
          style={{ ...entityPillStyle(tipo, isDark), ...ESTILO_DE_PILDORA }}
        >
          +{items.length}
        </span>
      )}
    </span>
  );
}

const IN_A_ROW = { display: 'inline-flex', flexWrap: 'wrap', gap: 4 } as const;
