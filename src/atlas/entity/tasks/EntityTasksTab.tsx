import { CircleCheckBig, SquareCheckBig } from 'lucide-react';
import { useState } from 'react';
import { traducir } from '../../../i18n';
import type { KnowledgeEntity } from '../../../records/entity';
import { NuevaTareaInput } from '../../../taskPieces/NuevaTareaInput';
import { Button } from '../../../ui/Button';
import type { Icono } from '../../../ui/kit';
import { useAtlasHost } from '../../contexts';
import { EmptySection } from '../../pieces/EmptySection';
import { SectionHeader } from '../../pieces/SectionHeader';
import { MILESTONES_COLOR, TASK_GROUP_PREVIEW_LIMIT, TASKS_COLOR } from '../previews';
import type { EntityTask } from '../useDossier';
import { EntityTaskRow } from './EntityTaskRow';
import styles from './tasks.module.css';
import { type TaskChanges, useTaskChanges } from './useTaskChanges';

interface EntityTasksTabProps {
  entity: KnowledgeEntity;
  tareas: readonly EntityTask[];
  /** What has been reached. */
  hitos: readonly EntityTask[];
  /** How many more of both there are than have been read. */
  quedan: { tareas: number; hitos: number };
  leerMasTareas: () => Promise<unknown>;
  cargando: boolean;
}

/** What there is to do with an entity, and what was done. */
export function EntityTasksTab({
  entity,
  tareas,
  hitos,
  quedan,
  leerMasTareas,
  cargando,
}: EntityTasksTabProps) {
  const { workspaceId, canWrite } = useAtlasHost();
  const changes = useTaskChanges(workspaceId);
  const isEmpty = tareas.length + hitos.length === 0;
  const row = { entity, changes, leerMasTareas };
  return (
    <div className={styles.tab}>
      {canWrite && (
        <NuevaTareaInput
          placeholder={traducir('Nueva tarea de {{n}}…', { n: entity.canonical_name })}
          onCrear={(title) => changes.onCrearTarea(entity, title)}
        />
      )}
      {isEmpty && (
        <EmptySection
          Icono={SquareCheckBig}
          titulo={traducir('Sin tareas ni hitos todavía.')}
          texto={
            canWrite
              ? traducir(
                  'Las tareas y los hitos que salgan de reuniones o notas donde aparezca esta ficha se listan acá, y las podés cerrar desde esta pestaña.',
                )
              : traducir(
                  'Las tareas y los hitos que salgan de reuniones o notas donde aparezca esta ficha se listan acá.',
                )
          }
          cargando={cargando}
        />
      )}
      <EntityTaskGroup
        {...row}
        titulo={traducir('Tareas')}
        tareas={tareas}
        quedan={quedan.tareas}
        Icono={SquareCheckBig}
        color={TASKS_COLOR}
      />
      <EntityTaskGroup
        {...row}
        titulo={traducir('Hitos')}
        tareas={hitos}
        quedan={quedan.hitos}
        Icono={CircleCheckBig}
        color={MILESTONES_COLOR}
      />
    </div>
  );
}

interface EntityTaskGroupProps {
  titulo: string;
  Icono: Icono;
  color: string;
  tareas: readonly EntityTask[];
  quedan: number;
  leerMasTareas: () => Promise<unknown>;
  entity: KnowledgeEntity;
  changes: TaskChanges;
}

function EntityTaskGroup({
  titulo,
  Icono,
  color,
  tareas,
  quedan,
  leerMasTareas,
  ...row
}: EntityTaskGroupProps) {
  const [isExpanded, setExpanded] = useState(false);
  const [isReading, setReading] = useState(false);
  const all = tareas.length + quedan;
  if (tareas.length === 0) return null;
  const shown = isExpanded ? tareas : tareas.slice(0, TASK_GROUP_PREVIEW_LIMIT);
  return (
    <section>
      <SectionHeader titulo={titulo} Icono={Icono} color={color} n={all} />
      <div className={styles.rows}>
        {shown.map((task) => (
          <EntityTaskRow key={task.id} task={task} {...row} />
        ))}
      </div>
      {isExpanded && quedan > 0 && (
        <Button
          variant="quiet"
          size="sm"
          busy={isReading}
          onClick={() => {
            setReading(true);
            void leerMasTareas().finally(() => setReading(false));
          }}
        >
          {traducir('Mostrar más ({{n}})', { n: quedan })}
        </Button>
      )}
      {tareas.length > TASK_GROUP_PREVIEW_LIMIT && (
        <Button variant="quiet" size="sm" onClick={() => setExpanded(!isExpanded)}>
          {isExpanded ? traducir('Ver menos') : `${traducir('Ver todas')} (${all})`}
        </Button>
      )}
    </section>
  );
}
