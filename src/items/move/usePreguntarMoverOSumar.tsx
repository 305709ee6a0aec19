import { type ReactNode, useState } from 'react';
import { traducir } from '../../i18n';
import { type AccionDeMenu, type Ancla, MenuDeOpciones } from '../../ui/kit';
import {
  type DestinoDeMover,
  decidirMoverOSumar,
  type ModoDeMover,
  type MoveDecision,
  nombresDeProyectos,
} from './rules';
import type { EjecutarMovimiento, ItemAMover } from './types';

interface Pregunta {
  ancla: Ancla;
  destino: DestinoDeMover;
  decision: MoveDecision;
  responder: (modo: ModoDeMover | null) => void;
}

/**
 * Files an item under a destination, and asks first where it could either move there or belong to
 * both. `pedir` answers whether that was done; `elemento` is the question while there is one.
 */
export function usePreguntarMoverOSumar(ejecutar: EjecutarMovimiento): {
  pedir: (
    item: ItemAMover,
    destino: DestinoDeMover,
    ancla: Ancla,
    options?: { desde?: readonly (number | string)[] | null },
  ) => Promise<boolean>;
  elemento: ReactNode;
} {
  const [pregunta, setPregunta] = useState<Pregunta | null>(null);

  const ask = (ancla: Ancla, destino: DestinoDeMover, decision: MoveDecision) =>
    new Promise<ModoDeMover | null>((resolve) => {
      // Whoever asked before gets no answer any more.
      pregunta?.responder(null);
      const responder = (modo: ModoDeMover | null) => {
        setPregunta(null);
        resolve(modo);
      };
      setPregunta({ ancla, destino, decision, responder });
    });

  return {
    async pedir(item, destino, ancla, options) {
      const decision = decidirMoverOSumar(item.actuales, destino, options);
      if (decision.accion === 'nada') return false;
      const modo = decision.accion === 'sumar' ? 'sumar' : await ask(ancla, destino, decision);
      if (!modo) return false;
      const { sumar, sacar } = decision;
      return ejecutar(item, { sumar, sacar: modo === 'mover' ? sacar : [] }, destino);
    },
    elemento: pregunta && <PreguntaMoverOSumar {...pregunta} />,
  };
}

function PreguntaMoverOSumar({ ancla, destino, decision, responder }: Pregunta) {
  const y = destino.nombre || nombresDeProyectos(destino.proyectos);
  const x = nombresDeProyectos(decision.sacar);
  const look = { grupo: 'elegir', color: '#1c82ff' } as const;
  const acciones: Record<ModoDeMover, AccionDeMenu> = {
    mover: {
      ...look,
      label: traducir('Mover a «{{y}}»', { y }),
      detalle: traducir('sale de {{x}}', { x }),
      title: traducir('Sale de «{{x}}» y queda en «{{y}}»', { x, y }),
      onClick: () => responder('mover'),
    },
    sumar: {
      ...look,
      label: traducir('Sumar «{{y}}»', { y }),
      detalle: traducir('queda en los dos'),
      title: traducir('Queda en «{{x}}» y también en «{{y}}»', { x, y }),
      onClick: () => responder('sumar'),
    },
  };
  const title = traducir('Ya está en «{{x}}»', { x });
  return (
    <MenuDeOpciones
      forma="lista"
      ancla={ancla}
      etiqueta={traducir('¿Mover o sumar?')}
      aviso={{ texto: title, title }}
      acciones={[
        ...decision.opciones.map((modo) => acciones[modo]),
        { label: traducir('Cancelar'), grupo: 'cancelar' },
      ]}
      // After a choice the menu closes too, when the promise already has its answer.
      onCerrar={() => responder(null)}
    />
  );
}
