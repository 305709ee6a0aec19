import { traducir } from '../../i18n';
import {
  boxSkeleton,
  buildStickyNote,
  connectorSkeleton,
  NOTE_SIZE,
  type Skeleton,
  shapeWithLabel,
  type TemplateColour,
  textSkeleton,
} from './skeletons';

export interface CanvasTemplate {
  id: string;
  nombre: string;
  resumen: string;
  /** Around an origin of its own. The prefix makes the ids of one insertion its own. */
  crear: (prefix: string) => Skeleton[];
}

export const templateIdPrefix = (id: string): string =>
  `${id}-${Math.random().toString(36).slice(2, 9).padEnd(7, '0')}`;

type Column = [titulo: string, colour: TemplateColour, ejemplo: string];

const [COLUMN_WIDTH, COLUMN_GAP] = [340, 28];

const columnsTemplate =
  (titulo: string, columns: Column[]) =>
  (prefix: string): Skeleton[] => [
    textSkeleton(`${prefix}-titulo`, [0, 0], titulo, 34),
    ...columns.flatMap(([title, colour, example], i) => {
      const x = i * (COLUMN_WIDTH + COLUMN_GAP);
      return [
        boxSkeleton(`${prefix}-col${i}`, [x, 72, COLUMN_WIDTH, 560], 'gris'),
        textSkeleton(`${prefix}-tit${i}`, [x + 22, 94], title),
        buildStickyNote(`${prefix}-nota${i}`, [x + 90, 158], example, colour),
      ];
    }),
  ];

const QUIET = '#757575';

function lluvia(prefix: string): Skeleton[] {
  const colours: TemplateColour[] = ['amarillo', 'azul', 'verde', 'rosa', 'naranja', 'violeta'];
  return [
    boxSkeleton(`${prefix}-fondo`, [0, 72, 4 * NOTE_SIZE + 128, 2 * NOTE_SIZE + 96], 'gris'),
    textSkeleton(`${prefix}-titulo`, [0, 0], traducir('Lluvia de ideas'), 34),
    textSkeleton(
      `${prefix}-sub`,
      [0, 44],
      traducir('Una idea por nota. Después se agrupan.'),
      16,
      QUIET,
    ),
    ...Array.from({ length: 8 }, (_, k) => {
      const [row, column] = [Math.floor(k / 4), k % 4];
      const at: [number, number] = [28 + column * 184, 108 + row * 184];
      return buildStickyNote(`${prefix}-n${k}`, at, '', colours[k % colours.length]);
    }),
  ];
}

const matriz = (prefix: string): Skeleton[] => [
  textSkeleton(`${prefix}-titulo`, [0, 0], traducir('Impacto / esfuerzo'), 34),
  boxSkeleton(`${prefix}-q1`, [90, 72, 360, 300], 'verde'),
  boxSkeleton(`${prefix}-q2`, [458, 72, 360, 300], 'amarillo'),
  boxSkeleton(`${prefix}-q3`, [90, 380, 360, 300], 'azul'),
  boxSkeleton(`${prefix}-q4`, [458, 380, 360, 300], 'rosa'),
  textSkeleton(`${prefix}-l1`, [110, 90], traducir('Hacer ya'), 22),
  textSkeleton(`${prefix}-l2`, [478, 90], traducir('Planificar'), 22),
  textSkeleton(`${prefix}-l3`, [110, 398], traducir('Cuando sobre tiempo'), 22),
  textSkeleton(`${prefix}-l4`, [478, 398], traducir('Descartar'), 22),
  textSkeleton(`${prefix}-ejeY`, [0, 352], traducir('Impacto ↑'), 16, QUIET),
  textSkeleton(`${prefix}-ejeX`, [728, 696], traducir('Esfuerzo →'), 16, QUIET),
];

const foda = (prefix: string): Skeleton[] => [
  textSkeleton(`${prefix}-titulo`, [0, 0], traducir('FODA'), 34),
  boxSkeleton(`${prefix}-f`, [0, 72, 380, 290], 'verde'),
  boxSkeleton(`${prefix}-o`, [388, 72, 380, 290], 'azul'),
  boxSkeleton(`${prefix}-d`, [0, 370, 380, 290], 'naranja'),
  boxSkeleton(`${prefix}-a`, [388, 370, 380, 290], 'rosa'),
  textSkeleton(`${prefix}-lf`, [22, 94], traducir('Fortalezas')),
  textSkeleton(`${prefix}-lo`, [410, 94], traducir('Oportunidades')),
  textSkeleton(`${prefix}-ld`, [22, 392], traducir('Debilidades')),
  textSkeleton(`${prefix}-la`, [410, 392], traducir('Amenazas')),
];

function flujo(prefix: string): Skeleton[] {
  const id = (name: string) => `${prefix}-${name}`;
  return [
    textSkeleton(id('titulo'), [0, 0], traducir('Flujo'), 34),
    shapeWithLabel('ellipse', id('inicio'), [300, 72, 200, 90], traducir('Inicio'), 'verde'),
    shapeWithLabel('rectangle', id('paso'), [300, 232, 200, 100], traducir('Paso'), 'azul'),
    shapeWithLabel(
      ...(['diamond', id('decision'), [280, 402, 240, 150]] as const),
      traducir('¿Sí o no?'),
      'amarillo',
    ),
    shapeWithLabel('rectangle', id('si'), [40, 622, 200, 100], traducir('Camino sí'), 'verde'),
    shapeWithLabel('rectangle', id('no'), [560, 622, 200, 100], traducir('Camino no'), 'rosa'),
    connectorSkeleton([400, 162, 400, 232], [id('inicio'), id('paso')]),
    connectorSkeleton([400, 332, 400, 402], [id('paso'), id('decision')]),
    connectorSkeleton([280, 477, 140, 622], [id('decision'), id('si')]),
    connectorSkeleton([520, 477, 660, 622], [id('decision'), id('no')]),
  ];
}

const BRANCHES = [
  { key: 'r1', x: -80, y: 100, colour: 'azul', name: () => traducir('Rama 1') },
  { key: 'r2', x: -80, y: 460, colour: 'naranja', name: () => traducir('Rama 2') },
  { key: 'r3', x: 720, y: 100, colour: 'verde', name: () => traducir('Rama 3') },
  { key: 'r4', x: 720, y: 460, colour: 'rosa', name: () => traducir('Rama 4') },
] as const;

function mapa(prefix: string): Skeleton[] {
  const centre = `${prefix}-centro`;
  return [
    textSkeleton(`${prefix}-titulo`, [0, 0], traducir('Mapa mental'), 34),
    shapeWithLabel(
      ...(['ellipse', centre, [300, 260, 260, 120]] as const),
      traducir('Tema central'),
      'violeta',
      22,
    ),
    ...BRANCHES.map(({ key, x, y, colour, name }) =>
      shapeWithLabel('rectangle', `${prefix}-${key}`, [x, y, 220, 90], name(), colour),
    ),
    ...BRANCHES.map(({ key, x, y }) => {
      const isLeft = x < 0;
      const line: [number, number, number, number] = [
        ...([isLeft ? 300 : 560, 320] as const),
        ...([isLeft ? x + 220 : x, y + 45] as const),
      ];
      return connectorSkeleton(line, [centre, `${prefix}-${key}`], null);
    }),
  ];
}

export const CANVAS_TEMPLATES: readonly CanvasTemplate[] = [
  {
    id: 'retro',
    nombre: traducir('Retrospectiva'),
    resumen: traducir('Qué salió bien, qué mejorar y qué hacemos.'),
    crear: columnsTemplate(traducir('Retrospectiva'), [
      [traducir('Qué salió bien'), 'verde', traducir('Lo que funcionó')],
      [traducir('Qué mejorar'), 'rosa', traducir('Lo que costó')],
      [traducir('Acciones'), 'azul', traducir('Quién hace qué')],
    ]),
  },
  {
    id: 'kanban',
    nombre: 'Kanban',
    resumen: traducir('Por hacer, en curso y hecho.'),
    crear: columnsTemplate('Kanban', [
      [traducir('Por hacer'), 'gris', traducir('Una tarea')],
      [traducir('En curso'), 'amarillo', traducir('En eso estoy')],
      [traducir('Hecho'), 'verde', traducir('Terminado')],
    ]),
  },
  {
    id: 'lluvia',
    nombre: traducir('Lluvia de ideas'),
    resumen: traducir('Un área con notas listas para llenar.'),
    crear: lluvia,
  },
  {
    id: 'matriz',
    nombre: traducir('Matriz impacto / esfuerzo'),
    resumen: traducir('Qué hacer primero: los cuatro cuadrantes.'),
    crear: matriz,
  },
  {
    id: 'foda',
    nombre: traducir('FODA'),
    resumen: traducir('Fortalezas, oportunidades, debilidades y amenazas.'),
    crear: foda,
  },
  {
    id: 'flujo',
    nombre: traducir('Diagrama de flujo'),
    resumen: traducir('Inicio, paso, decisión y las dos salidas.'),
    crear: flujo,
  },
  {
    id: 'mapa',
    nombre: traducir('Mapa mental'),
    resumen: traducir('Un tema en el centro y sus ramas.'),
    crear: mapa,
  },
];
