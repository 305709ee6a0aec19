import { CalendarDays, FileText, Newspaper, NotebookPen, SquareCheckBig } from 'lucide-react';
import { traducir } from '../../i18n';
import { type SeccionDeNavegacion, seccionesDeNavegacion } from '../chrome';
import type { NavegacionProps } from '../types';

/**
 * The five tabs at the lower edge of a phone. What the wide screen has in its menus are the children:
 * they show in a row over the section.
 */
export function seccionesDelTelefono({
  flags,
  veWorkstreams,
}: Pick<NavegacionProps, 'flags' | 'veWorkstreams'>): SeccionDeNavegacion[] {
  const wide = new Map(
    seccionesDeNavegacion(flags, veWorkstreams)
      .flat()
      .map((entry) => [entry.id, entry]),
  );
  const [recaps, memory, mind] = [wide.get('transcriber'), wide.get('memoria'), wide.get('pulse')];
  const [docs, ...others] = memory?.hijos ?? [];
  const stored = [docs, recaps, ...others].filter((entry) => entry !== undefined);
  const home = wide.get('workstreams');
  const overviews = [home, ...(mind?.hijos ?? [mind])].filter((entry) => entry !== undefined);
  const overview = mind ?? home;
  const tabs: (SeccionDeNavegacion | false | undefined)[] = [
    { ...wide.get('dailynotes'), ...tab('daily', traducir('Diario'), NotebookPen, 'dailynotes') },
    wide.has('tasks') && {
      ...wide.get('tasks'),
      ...tab('tasks', traducir('Tareas'), SquareCheckBig, 'tasks'),
    },
    stored[0] && {
      id: 'docs',
      label: traducir('Docs'),
      Icono: FileText,
      tour: 'memory',
      tabs: stored.flatMap(({ tabs: theirs }) => theirs),
      ir: stored[0].ir,
      hijos: stored,
    },
    overview && {
      ...overview,
      id: 'momentum',
      label: 'Momentum',
      Icono: Newspaper,
      tabs: [...new Set(overviews.flatMap(({ tabs: theirs }) => theirs))],
      hijos: overviews,
    },
    wide.has('calendar') && {
      ...wide.get('calendar'),
      ...tab('calendar', traducir('Calendario'), CalendarDays, 'calendar'),
    },
  ];
  return tabs.filter((each) => Boolean(each)) as SeccionDeNavegacion[];
}

const tab = (
  id: string,
  label: string,
  Icono: SeccionDeNavegacion['Icono'],
  section: SeccionDeNavegacion['ir']['tab'],
) => ({ id, label, Icono, tabs: [section], ir: { tab: section } });
