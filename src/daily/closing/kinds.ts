import { traducir } from '../../i18n';
import type { Entrada, TipoDeRevision } from './revision';

interface TextosDeTipo {
  label: string;
  plural: string;
  /** Legible as words on each theme. */
  color: { dark: string; light: string };
  /** It is saved only with somebody or something that it is about. */
  pideEntidad: boolean;
}

export const TIPOS_DE_REVISION: Record<TipoDeRevision, TextosDeTipo> = {
  task: {
    label: traducir('Tarea'),
    plural: traducir('Tareas'),
    color: { dark: '#1c82ff', light: '#0b62c4' },
    pideEntidad: false,
  },
  def: {
    label: traducir('Decisión'),
    plural: traducir('Decisiones'),
    color: { dark: '#d1b0ff', light: '#7c3aed' },
    pideEntidad: true,
  },
  wlog: {
    label: traducir('Ya hecho'),
    plural: traducir('Ya hechos'),
    color: { dark: '#22c55e', light: '#15803d' },
    pideEntidad: true,
  },
};

export const ORDEN: readonly TipoDeRevision[] = ['task', 'def', 'wlog'];

/** Who does a task, which decides whether it is created at all. */
export const RESPUESTAS_DE_DUENO = [
  {
    key: 'yo',
    label: traducir('Yo'),
    color: 'var(--blue)',
    title: traducir('La hago yo: va a pedir un bloque de trabajo tuyo'),
    pone: { selected: true, hecha: false, owner: 'yo' },
  },
  {
    key: 'otro',
    label: traducir('Otro'),
    color: 'var(--blue)',
    title: traducir('La ejecuta otro y vos controlás: reserva el seguimiento'),
    pone: { selected: true, hecha: false, owner: 'otro' },
  },
  {
    key: 'hecha',
    label: traducir('Ya está'),
    color: 'var(--green)',
    title: traducir('Llevaba dos minutos y la despachaste: se crea cerrada'),
    pone: { selected: true, hecha: true },
  },
  {
    key: 'no',
    label: traducir('No va'),
    color: 'var(--text-subtle)',
    title: traducir('No se crea'),
    pone: { selected: false, hecha: false },
  },
] as const satisfies { key: string; pone: Partial<Entrada>; [text: string]: unknown }[];

export function respuestaDe({ selected, hecha, owner }: Entrada): string {
  if (!selected) return 'no';
  if (hecha) return 'hecha';
  return owner === 'otro' ? 'otro' : 'yo';
}
