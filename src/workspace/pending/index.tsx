import { House } from 'lucide-react';
import { traducir } from '../../i18n';
import { SeccionPendiente } from './SeccionPendiente';

/** Sections that this version doesn't have yet. With its section goes its entry here. */

export const WorkstreamsPendiente = () => (
  <SeccionPendiente nombre={traducir('Inicio')} Icono={House} />
);
