import { ChevronLeft } from 'lucide-react';
import { type CSSProperties, useMemo } from 'react';
import { ICONOS_DE_TIPO } from '../../entities/types';
import { traducir } from '../../i18n';
import { DIMENSION_DE_VISTA, type Dimension } from '../../records/board';
import { TIPO_DE_DIMENSION } from '../../taskPieces/ChipsDeEntidades';
import { SinTareas } from '../../ui/kit';
import { SIN_GRUPO, vistaDe } from '../model/vocabulary';
import { TaskRow } from '../rows/TaskRow';
import { useTaskActions, useTasksData, useTaskViewState } from '../screen/contexts';
import type { ColumnaDeVista } from './columns';
import styles from './EntityView.module.css';
import { agruparPorEntidad, conColumnasFijas, type GrupoDeVista } from './entityGroups';
import { useFavoritos } from './favorites';
import { GruposDeTareas } from './GruposDeTareas';

const TEXTOS: Record<Dimension, { volver: string; ninguna: string; de: (n: string) => string }> = {
  persona: {
    volver: traducir('Personas'),
    ninguna: traducir('Nueva tarea sin persona…'),
    de: (n) => traducir('Nueva tarea con {{n}}…', { n }),
  },
  org: {
    volver: traducir('Organizaciones'),
    ninguna: traducir('Nueva tarea sin organización…'),
    de: (n) => traducir('Nueva tarea para {{n}}…', { n }),
  },
  proyecto: {
    volver: traducir('Proyectos'),
    ninguna: traducir('Nueva tarea sin proyecto…'),
    de: (n) => traducir('Nueva tarea en {{n}}…', { n }),
  },
  etiqueta: {
    volver: traducir('Etiquetas'),
    ninguna: traducir('Nueva tarea sin etiqueta…'),
    de: (n) => traducir('Nueva tarea en {{n}}…', { n }),
  },
};

/** By the people, organizations, projects or tags that tasks are about; one group alone once it is opened. */
export function EntityView() {
  const { visibles, entidades } = useTasksData();
  const { vista, layout, columnas: config, grupo, abrirGrupo } = useTaskViewState();
  const { reasignar } = useTaskActions();
  const [favoritos] = useFavoritos();
  const dimension = DIMENSION_DE_VISTA[vista] ?? 'proyecto';
  const none = SIN_GRUPO[dimension];

  const groups = useMemo(
    () => agruparPorEntidad(visibles, dimension, dimension === 'persona' ? favoritos : []),
    [visibles, dimension, favoritos],
  );
  const shown = useMemo(() => {
    if (layout === 'list') return groups;
    const names = entidades.map(({ id, canonical_name }) => ({ id, name: canonical_name }));
    return conColumnasFijas(groups, names, config);
  }, [layout, groups, entidades, config]);

  if (grupo) {
    const open = groups.find(({ id }) => id === grupo) ?? { id: grupo, name: '', tasks: [] };
    return <GrupoAbierto grupo={open} dimension={dimension} onVolver={() => abrirGrupo(null)} />;
  }
  const columnas = shown.map(
    ({ id, name, tasks }): ColumnaDeVista => ({
      ...{ id, tasks, label: name, Icono: ICONOS_DE_TIPO[TIPO_DE_DIMENSION[dimension]] },
      color: id === none.id ? 'var(--text-subtle)' : vistaDe(vista).color,
      nacimiento: { vista, id, nombre: name },
    }),
  );
  return (
    <GruposDeTareas
      columnas={columnas}
      onAbrir={({ id }) => abrirGrupo(id)}
      textoDeNueva={({ id, label }) =>
        id === none.id ? TEXTOS[dimension].ninguna : TEXTOS[dimension].de(label)
      }
      onSoltar={(task, de, a) => {
        const target = shown.find(({ id }) => id === a);
        const entity = target && a !== none.id ? { id: Number(a), name: target.name } : null;
        return reasignar(task, [{ dimension, de, a: entity }]);
      }}
    />
  );
}

interface GrupoAbiertoProps {
  grupo: GrupoDeVista;
  dimension: Dimension;
  onVolver: () => void;
}

function GrupoAbierto({ grupo: { id, name, tasks }, dimension, onVolver }: GrupoAbiertoProps) {
  const { entidades } = useTasksData();
  const known = entidades.find((entity) => String(entity.id) === id)?.canonical_name;
  const Icono = ICONOS_DE_TIPO[TIPO_DE_DIMENSION[dimension]];
  return (
    <section className={styles.group}>
      <header className={styles.header}>
        <button type="button" className={styles.back} onClick={onVolver}>
          <ChevronLeft size={14} aria-hidden="true" />
          {TEXTOS[dimension].volver}
        </button>
        <Icono size={14} aria-hidden="true" />
        <h2>{name || known || id}</h2>
        <span className={styles.count} style={{ '--group': 'var(--blue)' } as CSSProperties}>
          {tasks.length}
        </span>
      </header>
      {tasks.length === 0 && <SinTareas />}
      {tasks.map((task) => (
        <TaskRow key={task.id} task={task} source={id} />
      ))}
    </section>
  );
}
