import { useState } from 'react';
import type { Ancla } from '../../ui/kit';
import type { DestinoDeMover } from './rules';
import { SelectorDeDestino } from './SelectorDeDestino';
import type { EjecutarMovimiento, ItemAMover } from './types';
import { useDestinosDeProyecto } from './useDestinosDeProyecto';
import { useMoverAProyecto } from './useMoverAProyecto';
import { usePreguntarMoverOSumar } from './usePreguntarMoverOSumar';

export interface PedidoDeMover {
  item: ItemAMover;
  /** Of whoever holds a list in which the item has to move at once. */
  ejecutar?: EjecutarMovimiento;
  /** The projects that it is being moved out of, where it is shown in one of several. */
  desde?: readonly (number | string)[] | null;
  onHecho?: (destino: DestinoDeMover) => void;
}

interface PasoMoverAProps {
  ancla: Ancla;
  mover: PedidoDeMover;
  onCerrar: () => void;
}

/** What a menu turns into when "Mover a…" is chosen: where to, and then whether out of the rest. */
export function PasoMoverA({ ancla, mover, onCerrar }: PasoMoverAProps) {
  const { item, ejecutar, desde, onHecho } = mover;
  const [isChosen, setChosen] = useState(false);
  const { destinos, cargando } = useDestinosDeProyecto(item.workspace_id);
  const guardar = useMoverAProyecto();
  const { pedir, elemento } = usePreguntarMoverOSumar(ejecutar ?? guardar);

  async function choose(destino: DestinoDeMover) {
    setChosen(true);
    if (await pedir(item, destino, ancla, { desde })) onHecho?.(destino);
    onCerrar();
  }
  if (isChosen) return elemento;
  return (
    <SelectorDeDestino
      ancla={ancla}
      destinos={destinos}
      cargando={cargando}
      desde={desde}
      onCerrar={onCerrar}
      titulo={item.titulo}
      onElegir={choose}
    />
  );
}
