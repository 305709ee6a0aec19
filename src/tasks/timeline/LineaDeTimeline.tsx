import { isSameId } from '../../backend/madeHere';
import type { ArrastreDeTimeline, Lugar } from './drag';
import { type AccionesDeColumna, FilaDeColumna } from './FilaDeColumna';
import { FilaDeGrupo } from './FilaDeGrupo';
import { FilaDeTarea } from './FilaDeTarea';
import { FilaNueva } from './FilaNueva';
import type { Linea } from './lines';
import { TODO } from './rows';

interface LineaDeTimelineProps extends AccionesDeColumna {
  linea: Linea;
  arrastre: ArrastreDeTimeline | null;
  /** The line in which somebody writes. */
  escrita: string | null;
}

export function LineaDeTimeline({ linea, arrastre, escrita, ...acciones }: LineaDeTimelineProps) {
  const { clave, y, fila } = linea;
  const target = arrastre?.eje === 'y' && !arrastre.soltado ? arrastre.destino : null;
  const isTarget = ({ colId, grupoId }: Lugar) =>
    target?.colId === colId && target.grupoId === grupoId;

  switch (linea.tipo) {
    case 'col':
      return (
        <FilaDeColumna
          y={y}
          fila={fila}
          {...acciones}
          apuntada={isTarget({ colId: fila.col.id, grupoId: TODO })}
        />
      );
    case 'nueva':
      return (
        <FilaNueva
          y={y}
          inicial={linea.texto}
          onCerrar={(title) => acciones.alCrear(fila.col, title)}
        />
      );
    case 'grupo': {
      const place = { colId: fila.col.id, grupoId: linea.grupo.id };
      return <FilaDeGrupo y={y} grupo={linea.grupo} fila={fila} apuntada={isTarget(place)} />;
    }
    case 'tarea': {
      const { item, grupo } = linea;
      const dragged = arrastre && isSameId(arrastre.task.id, item.task.id) ? arrastre : null;
      // Once the change shows in the task itself, that is what counts.
      const isShown = dragged && (!dragged.soltado || dragged.task === item.task);
      return (
        <FilaDeTarea
          clave={clave}
          y={y}
          item={item}
          colId={fila.col.id}
          grupoId={grupo.id}
          honda={grupo.nombre !== null}
          arrastre={isShown ? dragged : null}
          editando={escrita === clave}
        />
      );
    }
  }
}
