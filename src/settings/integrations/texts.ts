import { traducir } from '../../i18n';
import type { Herramienta } from '../../records/task';

/** What the two panels say differently. */
export const TEXTOS = {
  clickup: {
    titulo: traducir('Sincronización con ClickUp'),
    resumen: traducir(
      'Sincronización bidireccional de tareas: tus listas de ClickUp y tus tasks se mantienen en sync.',
    ),
    conectar: traducir('Conectar con ClickUp'),
    otra: traducir('+ Conectar otra cuenta de ClickUp'),
    alConectar: traducir(
      'Se abre una ventana de ClickUp para autorizar. Después elegís qué Listas sincronizar y en qué dirección.',
    ),
    elegi: traducir('Elegí qué Listas sincronizar'),
    vacio: traducir('No se encontraron listas.'),
    leyenda: [
      [traducir('Ambas'), traducir('— cambios de ClickUp y de Quorvanelle se copian entre sí.')],
      [traducir('Traer'), traducir('— solo importás las tareas de ClickUp a Quorvanelle.')],
      [
        traducir('★ Por defecto al crear'),
        traducir(
          '— la Lista adonde van las tareas nuevas de Quorvanelle que no tengan otra elegida (una sola, entre ClickUp y Jira).',
        ),
      ],
    ],
    activar: traducir('Sincronizar esta lista'),
    apagar: traducir('Dejar de sincronizar esta lista'),
    ambas: traducir(
      'Sincronización en ambos sentidos: los cambios de ClickUp y de Quorvanelle se copian entre sí.',
    ),
    traer: traducir(
      'Solo traer (solo lectura): las tareas de esta lista de ClickUp aparecen en Quorvanelle como solo lectura; no las podés editar acá.',
    ),
    ponerDefecto: traducir(
      'Mandar acá las tareas nuevas de Quorvanelle que no tengan otra Lista elegida',
    ),
    quitarDefecto: traducir('Acá van las tareas nuevas · clic para quitarla (ninguna por defecto)'),
  },
  jira: {
    titulo: traducir('Sincronización con Jira'),
    resumen: traducir(
      'Sincronización bidireccional de tareas: los issues de tus proyectos de Jira y tus tasks se mantienen en sync.',
    ),
    conectar: traducir('Conectar con Jira'),
    otra: traducir('+ Conectar otro sitio de Jira'),
    alConectar: traducir(
      'Se abre una ventana de Atlassian para autorizar. Después elegís qué proyectos sincronizar y en qué dirección. Los proyectos y las épicas se crean en Jira; acá aparecen como proyectos del Atlas.',
    ),
    elegi: traducir('Elegí qué proyectos sincronizar'),
    vacio: traducir('No se encontraron proyectos.'),
    leyenda: [
      [traducir('Ambas'), traducir('— cambios de Jira y de Quorvanelle se copian entre sí.')],
      [traducir('Traer'), traducir('— solo importás los issues de Jira a Quorvanelle.')],
      [
        traducir('Todas / Mías'),
        traducir('— todos los issues del proyecto, o sólo los asignados a vos.'),
      ],
      [
        traducir('★ Por defecto al crear'),
        traducir(
          '— el proyecto adonde van las tareas nuevas de Quorvanelle que no tengan otro elegido (uno solo, entre Jira y ClickUp).',
        ),
      ],
    ],
    activar: traducir('Sincronizar este proyecto'),
    apagar: traducir('Dejar de sincronizar este proyecto'),
    ambas: traducir(
      'Sincronización en ambos sentidos: los cambios de Jira y de Quorvanelle se copian entre sí.',
    ),
    traer: traducir(
      'Solo traer (solo lectura): los issues de este proyecto aparecen en Quorvanelle como solo lectura; no los podés editar acá.',
    ),
    ponerDefecto: traducir(
      'Mandar acá las tareas nuevas de Quorvanelle que no tengan otro proyecto elegido',
    ),
    quitarDefecto: traducir('Acá van las tareas nuevas · clic para quitarlo (ninguno por defecto)'),
  },
} satisfies Record<Herramienta, Record<string, string | string[][]>>;
