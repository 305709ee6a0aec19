import { MentionChip } from '../../entities/MentionChip';
import { ICONOS_DE_TIPO } from '../../entities/types';
import { traducir } from '../../i18n';
import type { ScreenTask } from '../../records/task';
import { SIN_GRUPO } from '../model/vocabulary';
import { TaskRow } from '../rows/TaskRow';
import { useTasksData } from '../screen/contexts';
import styles from './EntityView.module.css';
import { agruparPorEntidad, type GrupoDeVista } from './entityGroups';
import { type Familias, porSubproyecto } from './projectFamilies';

interface TareasDeProyectoProps {
  grupo: GrupoDeVista;
  familias: Familias;
}

/** The tasks of a project by the projects below it, and those of each by organization. */
export function TareasDeProyecto({ grupo: { id, name, tasks }, familias }: TareasDeProyectoProps) {
  const { entidades } = useTasksData();
  if (familias.subproyectosDe(id).length === 0) return <PorOrganizacion id={id} tasks={tasks} />;
  const nameOf = (project: string) =>
    entidades.find((entity) => String(entity.id) === project)?.canonical_name ?? project;
  const Icono = ICONOS_DE_TIPO.project;
  return porSubproyecto(tasks, id, familias).map((part) => (
    <section key={part.id}>
      <h3 className={styles.part}>
        <Icono size={13} aria-hidden="true" />
        {part.id === id ? traducir('{{n}} (principal)', { n: name }) : nameOf(part.id)}
        <span>{part.tasks.length}</span>
      </h3>
      <PorOrganizacion {...part} />
    </section>
  ));
}

function PorOrganizacion({ id, tasks }: { id: string; tasks: readonly ScreenTask[] }) {
  const { repetidas } = useTasksData();
  const groups = agruparPorEntidad(tasks, 'org');
  const rows = (own: readonly ScreenTask[]) =>
    own.map((task) => (
      <TaskRow key={task.id} task={task} source={id} repetida={repetidas.has(task.id)} />
    ));
  const none = SIN_GRUPO.org;
  if (groups.every((group) => group.id === none.id)) return rows(tasks);
  const Icono = ICONOS_DE_TIPO.organization;
  return groups.map((group) => (
    <section key={group.id}>
      <h4 className={styles.organization} data-ninguna={group.id === none.id || undefined}>
        <Icono size={12} aria-hidden="true" />
        {group.id === none.id ? (
          none.name
        ) : (
          <MentionChip
            tipo="organization"
            nombre={group.name}
            id={group.id}
            render={(props) => <span {...props}>{group.name}</span>}
          />
        )}
        <span>{group.tasks.length}</span>
      </h4>
      {rows(group.tasks)}
    </section>
  ));
}
