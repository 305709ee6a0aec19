import type { FoundSources } from '../../backend/calls/writing';
import { idiomaActual, traducir } from '../../i18n';
import { diaEscrito } from '../../records/days';

export const WORKSPACE_SOURCES = () => [
  traducir('Recaps'),
  traducir('Diario'),
  traducir('Tareas'),
  traducir('Calendario'),
  traducir('Documentos'),
];

/** Wishes that need to know what happened in the workspace. */
export const WORKSPACE_INTENT_PATTERN =
  /(\bsemana|\bstatus\b|\bnovedades\b|qu[eé] pas[oó]|\bcomplet[aáe]|\bactualiz|\bavances?\b|\brecaps?\b|\breuni[oó]n|\breuniones\b|\bcalendario\b|\bagenda\b|con (la )?info|con (los )?datos)/i;

const COUNTED = [
  ['recaps', '{{n}} recap', '{{n}} recaps'],
  ['notas', '{{n}} día de Diario', '{{n}} días de Diario'],
  ['tareas', '{{n}} tarea', '{{n}} tareas'],
  ['eventos', '{{n}} evento', '{{n}} eventos'],
  ['documentos', '{{n}} documento', '{{n}} documentos'],
  ['pasajes', '{{n}} pasaje relacionado', '{{n}} pasajes relacionados'],
] as const;

/** "2 recaps · 1 tarea"; null where nothing was found. */
export function summarizeSources(found: FoundSources | undefined): string | null {
  const pieces = COUNTED.flatMap(([key, one, many]) => {
    const n = found?.[key];
    return n ? traducir(n === 1 ? one : many, { n }) : [];
  });
  return pieces.join(' · ') || null;
}

export const shortDay = (date: string) => diaEscrito(date.slice(0, 10), idiomaActual());

/** What "Arreglar formato" asks for. */
export const FORMAT_FIX_PROMPT =
  'Reformateá este documento con TOTAL libertad de diseño para que quede profesional, prolijo y atractivo, listo para presentar. Tenés permiso pleno para: usar títulos y subtítulos con distintos tamaños (H1/H2/H3), agregar aire y espaciado entre secciones y entre párrafos, poner negritas y cursivas donde resalten, usar viñetas y listas numeradas, armar tablas cuando haya datos que tabular, y reorganizar visualmente como mejor se lea. Podés separar o juntar párrafos libremente. Ponete creativo en serio. La ÚNICA regla inquebrantable: NO cambies ni una palabra del texto ni el ORDEN del contenido — no agregues, no quites ni reescribas información. Sólo mejorás la PRESENTACIÓN.';
