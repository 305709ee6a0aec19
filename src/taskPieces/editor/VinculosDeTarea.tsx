import { Plus } from 'lucide-react';
import { type CSSProperties, useEffect, useRef, useState } from 'react';
import { ChipDeEntidadQuitable } from '../../entities/ChipDeEntidadQuitable';
import { entityTypeColors } from '../../entities/colours';
import { ElegirEntidad } from '../../entities/picker/ElegirEntidad';
import type { ContextoDeSugerencias } from '../../entities/picker/useEntitySuggestions';
import { usePrecargarSugerencias } from '../../entities/picker/useEntitySuggestions';
import { traducir } from '../../i18n';
import type { Dimension } from '../../records/board';
import type { KnowledgeEntity } from '../../records/entity';
import { estaBloqueada, type Relacionada, relacionadas } from '../../records/taskRelations';
import { TIPO_DE_DIMENSION } from '../ChipsDeEntidades';
import { VINCULOS } from '../vinculos';
import styles from './CalTaskPopup.module.css';

const PAUSE_MS = 180;

export interface CambiosDeVinculos {
  vincular: (dimension: Dimension, entity: KnowledgeEntity) => void;
  desvincular: (dimension: Dimension, item: Relacionada) => void;
}

interface VinculosDeTareaProps {
  workspaceId: string;
  /** What the task is about so far, with its title. */
  contexto: ContextoDeSugerencias;
  /** Null where they are somebody else's to change. */
  cambios: CambiosDeVinculos | null;
  /** What the cross of each says, where it isn't a task. */
  quitar?: string;
}

/** Whom and what a task is about, and the ways to add to it. */
export function VinculosDeTarea({
  workspaceId,
  contexto,
  cambios,
  quitar = traducir('Quitar de esta tarea'),
}: VinculosDeTareaProps) {
  const [open, setOpen] = useState<{ dimension: Dimension; ancla: DOMRect } | null>(null);
  const opener = useRef<HTMLButtonElement>(null);
  const precargar = usePrecargarSugerencias(workspaceId);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);

  const task = { related_entities: contexto.relatedEntities };
  const linked = VINCULOS.flatMap(({ dimension }) =>
    relacionadas(task, dimension).map((item) => ({ dimension, item })),
  );
  if (linked.length === 0 && !cambios) return null;
  return (
    <section className={styles.links} aria-label={traducir('De qué se trata')}>
      {linked.map(({ dimension, item }) => (
        <ChipDeEntidadQuitable
          key={`${dimension}-${item.id}`}
          tipo={TIPO_DE_DIMENSION[dimension]}
          nombre={item.name}
          id={item.id}
          bloqueo={bloqueoDe(item)}
          quitarTitle={quitar}
          onQuitar={cambios ? () => cambios.desvincular(dimension, item) : undefined}
        />
      ))}
      {cambios &&
        VINCULOS.map(({ dimension, tipo, label }) => (
          <button
            key={dimension}
            type="button"
            className={styles.add}
            aria-haspopup="dialog"
            aria-expanded={open?.dimension === dimension}
            style={{ '--kind': entityTypeColors[tipo] } as CSSProperties}
            onMouseEnter={() => {
              timer.current = setTimeout(() => precargar(contexto), PAUSE_MS);
            }}
            onMouseLeave={() => clearTimeout(timer.current)}
            onClick={({ currentTarget }) => {
              clearTimeout(timer.current);
              opener.current = currentTarget;
              const ancla = currentTarget.getBoundingClientRect();
              setOpen((now) => (now?.dimension === dimension ? null : { dimension, ancla }));
            }}
          >
            <Plus size={11} aria-hidden="true" />
            {label}
          </button>
        ))}
      {open && (
        <ElegirEntidad
          tipo={TIPO_DE_DIMENSION[open.dimension]}
          workspaceId={workspaceId}
          contexto={contexto}
          ancla={open.ancla}
          boton={opener}
          onCerrar={() => setOpen(null)}
          onElegir={(entity) => {
            setOpen(null);
            if (entity) cambios?.vincular(open.dimension, entity);
          }}
        />
      )}
    </section>
  );
}

function bloqueoDe(item: Relacionada): string | null {
  if (!estaBloqueada(item)) return null;
  return item.jira_locked
    ? traducir('Sincronizado desde Jira — no se puede desasociar')
    : traducir('Sincronizado desde ClickUp — no se puede desasociar');
}
