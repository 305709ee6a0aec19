import { useState } from 'react';
import { traducir } from '../../i18n';
import { PasoMoverA, type PedidoDeMover } from '../../items/move/PasoMoverA';
import { type Ancla, MenuDeOpciones, type MenuDeOpcionesProps } from '../../ui/kit';
import { accionesDeTarea, type DatosDeMenu, etiquetaDeEstado } from './actions';

export interface MenuDeTareaProps
  extends DatosDeMenu,
    Partial<Pick<MenuDeOpcionesProps, 'forma' | 'lado' | 'zIndex'>> {
  ancla: Ancla;
  onCerrar: () => void;
  /** Adds "Mover a…", which goes on to the projects. */
  mover?: PedidoDeMover | null;
}

/** What can be done with a task, wherever it shows. */
export function MenuDeTarea({
  ancla,
  onCerrar,
  mover,
  forma = 'lista',
  lado,
  zIndex,
  ...datos
}: MenuDeTareaProps) {
  const [isMoving, setMoving] = useState(false);
  if (isMoving && mover) return <PasoMoverA ancla={ancla} mover={mover} onCerrar={onCerrar} />;

  const on = mover ? { ...datos.on, mover: () => setMoving(true) } : datos.on;
  return (
    <MenuDeOpciones
      ancla={ancla}
      onCerrar={onCerrar}
      forma={forma}
      lado={lado}
      zIndex={zIndex}
      etiqueta={traducir('Acciones de la tarea')}
      aviso={{
        texto: traducir('Estado: {{estado}}', { estado: etiquetaDeEstado(datos.estado) }),
        title: traducir('Estado actual de la tarea'),
      }}
      acciones={accionesDeTarea({ ...datos, on })}
    />
  );
}
