import { useCallback, useMemo } from 'react';
import { isBoardWorkspaceKey } from '../../backend/calls/tasks';
import { ICONOS_DE_TIPO } from '../../entities/types';
import { traducir } from '../../i18n';
import { DIMENSION_DE_VISTA, type Dimension } from '../../records/board';
import type { ScreenTask } from '../../records/task';
import { relacionadas } from '../../records/taskRelations';
import { TIPO_DE_DIMENSION } from '../../taskPieces/ChipsDeEntidades';
import { avisarDelDuenio } from '../editing/stateNotices';
import { SIN_GRUPO, vistaDe } from '../model/vocabulary';
import {
  useTaskActions,
  useTaskOverlays,
  useTasksBoards,
  useTasksData,
  useTaskViewState,
} from '../screen/contexts';
import { BotonDeFavorito } from './BotonDeFavorito';
import { TarjetasDeGrupos } from './cards/TarjetasDeGrupos';
import type { ColumnaDeVista } from './columns';
import { agruparPorEntidad, conColumnasFijas } from './entityGroups';
import { useFavoritos } from './favorites';
import { GrupoAbierto } from './GrupoAbierto';
import { GruposDeTareas } from './GruposDeTareas';
import type { Familias } from './projectFamilies';
import { TareasDeProyecto } from './TareasDeProyecto';
import { useFamilias } from './useFamilias';

const TEXTOS: Record<Dimension, { ninguna: string; de: (n: string) => string }> = {
  persona: {
    ninguna: traducir('Nueva tarea sin persona…'),
    de: (n) => traducir('Nueva tarea con {{n}}…', { n }),
  },
  org: {
    ninguna: traducir('Nueva tarea sin organización…'),
    de: (n) => traducir('Nueva tarea para {{n}}…', { n }),
  },
  proyecto: {
    ninguna: traducir('Nueva tarea sin proyecto…'),
    de: (n) => traducir('Nueva tarea en {{n}}…', { n }),
  },
  etiqueta: {
    ninguna: traducir('Nueva tarea sin etiqueta…'),
    de: (n) => traducir('Nueva tarea en {{n}}…', { n }),
  },
};

/** As the heading of a group. */
const SIN_PROYECTO = { id: SIN_GRUPO.proyecto.id, name: traducir('Sin Proyecto') };

/** By the people, organizations or tags that tasks are about; one group alone once it is opened. */
export const EntityView = () => <PorEntidad familias={null} />;

/** By project. As a list, the tasks of a project stand with those of the project that it belongs to. */
export const ProjectsView = () => <PorEntidad familias={useFamilias()} />;

function PorEntidad({ familias }: { familias: Familias | null }) {
  const { visibles, entidades, clave } = useTasksData();
  const { renombrarEntidad } = useTaskOverlays();
  const { vista, layout, enTarjetas, columnas: config, grupo, abrirGrupo } = useTaskViewState();
  const { puedeVincular, reasignar } = useTaskActions();
  const { soloVer } = useTasksBoards();
  const [favoritos] = useFavoritos();
  const dimension = DIMENSION_DE_VISTA[vista] ?? 'proyecto';
  const none = SIN_GRUPO[dimension];
  const isRolledUp = familias !== null && (layout === 'list' || grupo !== null);

  const names = useMemo(
    () => new Map(entidades.map(({ id, canonical_name: name }) => [String(id), name])),
    [entidades],
  );
  const agrupar = useCallback(
    (tasks: readonly ScreenTask[]) =>
      agruparPorEntidad(tasks, dimension, {
        favoritos: dimension === 'persona' ? favoritos : [],
        raizDe(entity) {
          const id = String(entity.id);
          const top = isRolledUp && familias ? familias.raizDe(id) : id;
          return top === id ? entity : { id: top, name: names.get(top) ?? top };
        },
      }).map((group) => (group.id === SIN_PROYECTO.id ? { ...group, ...SIN_PROYECTO } : group)),
    [names, dimension, favoritos, familias, isRolledUp],
  );
  const groups = useMemo(() => agrupar(visibles), [agrupar, visibles]);
  const shown = useMemo(() => {
    if (layout === 'list') return groups;
    const names = entidades.map(({ id, canonical_name }) => ({ id, name: canonical_name }));
    return conColumnasFijas(groups, names, config);
  }, [layout, groups, entidades, config]);

  const star = (id: string) =>
    dimension === 'persona' && id !== none.id ? <BotonDeFavorito id={id} /> : undefined;
  if (grupo) {
    const open = groups.find(({ id }) => id === grupo) ?? { id: grupo, name: '', tasks: [] };
    return (
      <GrupoAbierto
        grupo={open}
        dimension={dimension}
        extra={star(grupo)}
        onVolver={() => abrirGrupo(null)}
      >
        {familias && <TareasDeProyecto grupo={open} familias={familias} />}
      </GrupoAbierto>
    );
  }
  if (enTarjetas) {
    return (
      <TarjetasDeGrupos
        grupos={groups}
        dimension={dimension}
        agrupar={agrupar}
        onAbrir={abrirGrupo}
        subproyectosDe={(id) => familias?.subproyectosDe(id).length ?? 0}
      />
    );
  }
  // The atlas of a board that somebody shares is theirs.
  const mayRename = !isBoardWorkspaceKey(clave) && !soloVer;
  const rename = ({ id }: ColumnaDeVista, at: { x: number; y: number }) => {
    const entity = entidades.find((each) => String(each.id) === id);
    if (entity) renombrarEntidad(entity, at);
  };
  const columnas = shown.map(
    ({ id, name, tasks }): ColumnaDeVista => ({
      id,
      tasks,
      label: name,
      Icono: ICONOS_DE_TIPO[TIPO_DE_DIMENSION[dimension]],
      seAbre: id !== SIN_PROYECTO.id,
      color: id === none.id ? 'var(--text-subtle)' : vistaDe(vista).color,
      nacimiento: { vista, id, nombre: name },
      extra: star(id),
    }),
  );
  return (
    <GruposDeTareas
      columnas={columnas}
      onAbrir={({ id }) => abrirGrupo(id)}
      onRenombrar={mayRename ? rename : undefined}
      textoDeNueva={({ id, label }) =>
        id === none.id ? TEXTOS[dimension].ninguna : TEXTOS[dimension].de(label)
      }
      onSoltar={(task, de, a) => {
        // Its group is what it is about: a guest would only put somebody else in charge of it.
        if (!puedeVincular) return avisarDelDuenio();
        const target = shown.find(({ id }) => id === a);
        const entity = target && a !== none.id ? { id: Number(a), name: target.name } : null;
        // It may stand in its group only by a project that belongs to that one.
        const left = relacionadas(task, dimension)
          .map(({ id }) => String(id))
          .filter((id) => id !== de && isRolledUp && familias?.raizDe(id) === de);
        return reasignar(task, [
          ...left.map((id) => ({ dimension, de: id, a: null })),
          { dimension, de, a: entity },
        ]);
      }}
    />
  );
}
