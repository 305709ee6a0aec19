import { Bookmark, House } from 'lucide-react';
import type { RowId } from '../../backend/events';
import { traducir } from '../../i18n';
import type { NombreDeFuente } from './fuentes';
import { type Abrir, SeccionPendiente } from './SeccionPendiente';

/**
 * Sections that this version doesn't have yet. Each takes, of the props that the screen gives to the
 * real one, those that tell it what to open. With its section goes its entry here.
 */

const pedido = (fuente: NombreDeFuente, id: RowId | null | undefined): Abrir | null =>
  id === null || id === undefined ? null : { fuente, id };

interface ClipsProps {
  isActive: boolean;
  initialClipId: RowId | null;
  onInitialClipConsumed: () => void;
}

export const ClipsPendiente = (props: ClipsProps) => (
  <SeccionPendiente
    nombre={traducir('Clips')}
    Icono={Bookmark}
    fuente="clip"
    isActive={props.isActive}
    abrir={pedido('clip', props.initialClipId)}
    onTomado={props.onInitialClipConsumed}
  />
);

export const WorkstreamsPendiente = () => (
  <SeccionPendiente nombre={traducir('Inicio')} Icono={House} />
);
