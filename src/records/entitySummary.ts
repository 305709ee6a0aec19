import { oneLine } from './oneLine';

/** What an entity is tied to, as its card tells it. */

export type ConteosDeEntidad = {
  recaps: number;
  tareas: number;
  documentos: number;
  /** Some list was cut: there may be more. */
  tope: boolean;
};

export type ResumenDeEntidad = ConteosDeEntidad & { linea: string };

type Lists = { meetings?: unknown; tasks?: unknown; documents?: unknown };

/** `limite` is how many of each were asked for. */
export function conteosDeEntidad(
  dossier: Lists | null | undefined,
  { limite = 100 } = {},
): ConteosDeEntidad {
  const count = (list: unknown) => (Array.isArray(list) ? list.length : 0);
  const recaps = count(dossier?.meetings);
  const tareas = count(dossier?.tasks);
  const documentos = count(dossier?.documents);
  return { recaps, tareas, documentos, tope: Math.max(recaps, tareas, documentos) >= limite };
}

type Translate = (text: string, values: Record<string, string | number>) => string;

/** "3 recaps · 1 tarea", or null where there is nothing to count. */
export function resumenDeConteos(
  { recaps, tareas, documentos }: Omit<ConteosDeEntidad, 'tope'>,
  { mas = false, t = rellenarPlantilla as Translate } = {},
): string | null {
  const counted: [count: number, one: string, many: string][] = [
    [recaps, '{{n}} recap', '{{n}} recaps'],
    [tareas, '{{n}} tarea', '{{n}} tareas'],
    [documentos, '{{n}} doc', '{{n}} docs'],
  ];
  const pieces = counted
    .filter(([count]) => count > 0)
    .map(([count, one, many]) =>
      t(count === 1 && !mas ? one : many, { n: mas ? `${count}+` : count }),
    );
  return pieces.join(' · ') || null;
}

/** Fills "{{n}}" and its like. A missing value leaves nothing. */
export function rellenarPlantilla(text: string, values: Record<string, unknown> = {}): string {
  return text.replace(/\{\{([\p{L}\p{N}_]+)\}\}/gu, (_, name: string) =>
    String(values[name] ?? ''),
  );
}

/** The first sentence of a text, shortened to `max` characters. */
export function primeraOracion(text: string | null | undefined, max = 110): string {
  const plain = oneLine(text ?? '');
  const end = plain.search(/[.!?](?:\s|$)/);
  const sentence = end < 0 ? plain : plain.slice(0, end + 1);
  return sentence.length > max ? `${sentence.slice(0, max - 1).trimEnd()}…` : sentence;
}
