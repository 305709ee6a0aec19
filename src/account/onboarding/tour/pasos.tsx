import {
  Atom,
  AudioLines,
  CalendarDays,
  FileText,
  type LucideIcon,
  Moon,
  Newspaper,
  PenLine,
  Shapes,
  Sparkles,
  SquareCheck,
  UserPlus,
} from 'lucide-react';
import type { ReactNode } from 'react';
import { sendWindowEvent, type WindowEvents } from '../../../backend/windowEvents';
import { traducir } from '../../../i18n';
import type { StepShape } from './placeCard';

/** The sections that the tour visits. */
export type SeccionDelTour =
  'dailynotes' | 'tasks' | 'calendar' | 'transcriber' | 'docs' | 'canvas' | 'status';

export interface Paso {
  id: string;
  /** What it explains, by the names in `data-tour`: the first one that is there. */
  spot: readonly string[];
  tab: SeccionDelTour;
  sub?: 'atlas' | 'momentum';
  /** Where the person may act meanwhile, and where not within that. Nowhere, if it names nothing. */
  allow?: readonly string[];
  deny?: readonly string[];
  Glyph: LucideIcon;
  title: string;
  body: ReactNode;
  /** What the person is to do. */
  action?: ReactNode;
  cta: string;
  /** The name of a video, or the file of a picture. */
  media?: { video: string } | { picture: string };
  ancho?: true;
  /** Answers what is to happen once the step is left. */
  onEnter?: () => () => void;
  /** Tells that the person has done it. */
  autoEvent?: keyof WindowEvents;
  last?: true;
}

/** In either language it begins with its person, and is a task: the next steps show both. */
export const LINEA_DE_EJEMPLO = traducir(
  'Tomás Ibarra va a tomar un café a la tarde en Café Lantana',
);
const PERSONA = LINEA_DE_EJEMPLO.split(' ').slice(0, 2).join(' ');

const persona = <em>{PERSONA}</em>;

export const shapeOf = ({ media, ancho, allow }: Paso): StepShape => ({
  isWide: Boolean(media || ancho),
  isActedIn: Boolean(allow),
});

export const PASOS: readonly Paso[] = [
  {
    id: 'daily',
    spot: ['daily-today', 'daily-editor', 'daily'],
    tab: 'dailynotes',
    allow: ['daily-today'],
    deny: ['close-day'],
    Glyph: PenLine,
    title: traducir('Escribí en tu Daily Note'),
    body: traducir(
      'Escribís libre, como pensás, y la IA extrae tareas, personas y fechas por vos.',
    ),
    action: traducir('Escribí esa línea en el día de hoy'),
    cta: traducir('Ya la escribí'),
  },
  {
    id: 'intelligence',
    spot: ['intelligence-panel', 'daily'],
    tab: 'dailynotes',
    allow: ['intelligence-panel'],
    Glyph: Sparkles,
    title: traducir('El panel de Inteligencia'),
    body: (
      <>
        {traducir('A la derecha del Daily Note aparece el')}{' '}
        <b>{traducir('panel de Inteligencia')}</b>
        {traducir(': ahí ves lo que la IA detectó — la tarea, la persona (')}
        {persona}
        {traducir('), el lugar/organización (')}
        <em>Café Lantana</em>
        {traducir(') y el')} <em>{traducir('cuándo')}</em> (“{traducir('a la tarde')}”).
      </>
    ),
    cta: traducir('Lo vi'),
    onEnter: showIntelligence,
  },
  {
    id: 'person',
    spot: ['intelligence-panel', 'daily'],
    tab: 'dailynotes',
    allow: ['intelligence-panel'],
    Glyph: UserPlus,
    title: traducir('Sumá la persona al Atlas'),
    body: (
      <>
        {traducir('Guardala como')} <b>{traducir('Persona')}</b>{' '}
        {traducir('en tu Atlas — así todo lo que la mencione se conecta solo.')}
      </>
    ),
    action: (
      <>
        {traducir('Hacé click en')} {persona} → <b>{traducir('Crear ficha')}</b>
      </>
    ),
    cta: traducir('Persona agregada'),
    onEnter: showIntelligence,
  },
  {
    id: 'closeday',
    spot: ['close-day', 'daily-today', 'daily'],
    tab: 'dailynotes',
    Glyph: Moon,
    title: traducir('Tu día se cierra solo'),
    body: (
      <>
        {traducir('Al final del día')} <b>{traducir('se cierra solo')}</b>{' '}
        {traducir('y lo que detectó en la nota se vuelve tareas.')}{' '}
        {traducir(
          'Si querés cerrarlo antes, hacelo vos desde acá. Si después querés cambiar algo de un día anterior, lo reabrís.',
        )}
      </>
    ),
    cta: traducir('Entendido'),
  },
  {
    id: 'tasks',
    spot: ['tasks-view', 'tasks'],
    tab: 'tasks',
    allow: ['tasks-view'],
    Glyph: SquareCheck,
    title: traducir('Tus tareas, ya ordenadas'),
    body: (
      <>
        {traducir('Acá está la tarea que salió de tu nota.')} {traducir('En')} <b>Kanban</b>{' '}
        {traducir('cada columna es un grupo; agrupado')} <b>{traducir('Por Personas')}</b>{' '}
        {traducir('vas a ver la tarea bajo')} {persona}.
      </>
    ),
    action: traducir('Cambiá el agrupado a Persona (arriba a la izquierda)'),
    cta: traducir('Listo'),
    onEnter() {
      const stop = keepSaying(() => sendWindowEvent('qv:tasks-set-view', 'status'));
      return () => {
        stop();
        sendWindowEvent('qv:tasks-set-view', null);
      };
    },
  },
  {
    id: 'calendar',
    spot: ['cal-unscheduled', 'calendar-view', 'calendar'],
    tab: 'calendar',
    allow: ['calendar-view'],
    Glyph: CalendarDays,
    title: traducir('Llevala al Calendario'),
    body: (
      <>
        <p>
          {traducir('En')} <b>{traducir('Tareas sin fecha')}</b>{' '}
          {traducir('está tu tarea. No hace falta cerrar el día para agendarla.')}
        </p>
        <p>
          {traducir('Conectá tus calendarios de')} <b>Google</b>, <b>Microsoft (Outlook)</b>{' '}
          {traducir('o')} <b>Apple</b>
          {traducir(': sus eventos se ven acá mismo, junto a tu calendario de Quorvanelle.')}
        </p>
      </>
    ),
    action: traducir('Arrastrá la tarea a un día del calendario'),
    cta: traducir('Ubicada'),
    onEnter: () =>
      keepSaying(() => {
        sendWindowEvent('qv:cal-set-view', 'month');
        sendWindowEvent('qv:cal-show-undated');
      }),
  },
  {
    id: 'recap',
    spot: ['recap-view', 'recaps'],
    tab: 'transcriber',
    ancho: true,
    Glyph: AudioLines,
    title: traducir('¿Qué es un Recap?'),
    body: (
      <>
        {traducir('Grabás una reunión y te la devuelve')} <b>{traducir('resumida')}</b>
        {traducir(', con las')} <b>{traducir('tareas')}</b> {traducir('listas para crear.')}
      </>
    ),
    cta: traducir('Entendido'),
    autoEvent: 'qv:meeting-created',
  },
  {
    id: 'documents',
    spot: ['docs-view', 'memory'],
    tab: 'docs',
    media: { video: 'colaborando' },
    Glyph: FileText,
    title: traducir('Memory · Documentos'),
    body: traducir('Tus escritos largos, en un árbol. Se editan en equipo y en vivo.'),
    cta: traducir('Siguiente'),
    autoEvent: 'qv:documents-updated',
  },
  {
    id: 'canvas',
    spot: ['canvas-view', 'memory'],
    tab: 'canvas',
    media: { video: 'canvas' },
    Glyph: Shapes,
    title: traducir('¿Qué es un Canvas?'),
    body: traducir('Un lienzo infinito para pensar en el espacio: cajas, flechas y notas.'),
    cta: traducir('Siguiente'),
    autoEvent: 'qv:open-canvas',
  },
  {
    id: 'atlas',
    spot: ['atlas-view', 'pulse'],
    tab: 'status',
    sub: 'atlas',
    media: { video: 'ficha' },
    allow: ['atlas-view'],
    Glyph: Atom,
    title: traducir('El Atlas: todo conectado'),
    body: (
      <>
        {traducir('Cada persona tiene su ficha con las')} <b>{traducir('tareas')}</b>{' '}
        {traducir('y las')} <b>{traducir('notas')}</b> {traducir('donde aparece, enlazadas solas.')}
      </>
    ),
    action: (
      <>
        {traducir('Hacé click en')} {persona}
      </>
    ),
    cta: traducir('Genial'),
  },
  {
    id: 'reports',
    spot: ['momentum-view', 'pulse'],
    tab: 'status',
    sub: 'momentum',
    last: true,
    media: { picture: 'digest.png' },
    Glyph: Newspaper,
    title: 'Digest',
    body: (
      <>
        {traducir('Tu actividad, resumida en un reporte.')}{' '}
        {traducir('Te puede llegar por email, diario o semanal.')}
      </>
    ),
    cta: traducir('¡Terminé! 🎉'),
  },
];

let folding: ReturnType<typeof setTimeout> | undefined;

/** On a telephone the panel is folded, and covers the day otherwise. The next step may need it, too. */
function showIntelligence(): () => void {
  clearTimeout(folding);
  const stop = keepSaying(() => sendWindowEvent('qv:daily-show-intelligence', true));
  return () => {
    stop();
    folding = setTimeout(() => sendWindowEvent('qv:daily-show-intelligence', false));
  };
}

/** A section that is only being loaded doesn't hear yet. */
function keepSaying(say: () => void): () => void {
  const timers = [250, 900, 1_800].map((ms) => setTimeout(say, ms));
  return () => timers.forEach(clearTimeout);
}
