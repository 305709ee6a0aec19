/*
 * Turns a history event into words: a one-line summary, a list of labelled facts and a label for
 * its origin. The shape of detalle depends on the action, and its values are treated as unknown,
 * so they pass through text or isRecord before they are printed. A missing or odd value thus ends
 * as an empty string or a dash rather than as "undefined". Facts with an empty value are dropped
 * at the end, and EventRow relies on an empty list to leave out the toggle.
 */
import { entreComillas, traducir } from '../../../i18n';
import type { AtlasHistoryEvent } from '../../../records/atlas';
import { isRecord } from '../../../records/isRecord';

/** One thing that an event tells, under a small title. */
export interface EventFact {
  label: string;
  value: string;
  /** How it was before. */
  isOld?: boolean;
}

type Details = Record<string, unknown>;

/**
 * Strings pass as they are and numbers are written out, so 0 becomes "0" and counts as present.
 * Anything else, such as null, a boolean or an object, gives an empty string.
 */
const text = (value: unknown): string =>
  typeof value === 'string' ? value : typeof value === 'number' ? String(value) : '';

/** What happened, in one line. */
export function eventText({ accion, detalle = {} }: AtlasHistoryEvent): string {
  const { antes, despues, destino, cantidad, titulo } = detalle;
  switch (accion) {
    case 'creada':
      return traducir('Entidad creada');
    case 'renombrada':
      return `${traducir('Renombrada')}: ${entreComillas(text(antes))} → ${entreComillas(text(despues))}`;
    // Names the fields and not their values; those are told by eventFacts. With descripcion before
    // and color after, the line reads "Cambió descripción, color".
    case 'editada':
      return `${traducir('Cambió')} ${changedFields(detalle).map(fieldName).join(', ')}`;
    case 'eliminada':
      return traducir('Enviada a la papelera');
    case 'fusionada':
      return `${traducir('Fusionada en')} ${entreComillas(text(destino) || '—')}`;
    case 'restaurada':
      return traducir('Restaurada de la papelera');
    case 'borrada':
      return traducir('Borrada para siempre');
    case 'wiki':
      return detalle.primera
        ? traducir('Wiki escrito por primera vez')
        : traducir('Wiki reescrito');
    case 'wikis_del_dia':
      // The singular has a sentence of its own. Otherwise a count of 3 gives "Se reescribieron 3
      // wikis ese día", and a missing count shows "?".
      return cantidad === 1
        ? traducir('Se reescribió 1 wiki ese día')
        : `${traducir('Se reescribieron')} ${text(cantidad) || '?'} ${traducir('wikis ese día')}`;
    case 'aporte':
      // Without a kind the filter removes the empty part, so no separator is left hanging.
      return [traducir('Aporte al wiki'), contributionKind(text(detalle.tipo))]
        .filter(Boolean)
        .join(' · ');
    case 'aporte_retirado':
      return detalle.reemplazado
        ? traducir('Aporte reemplazado por otro')
        : traducir('Aporte retirado');
    case 'definicion':
      return `${traducir('Nueva definición')}: ${text(titulo)}`;
    case 'definicion_descartada':
      return `${traducir('Definición descartada')}: ${text(titulo)}`;
    default:
      return accion;
  }
}

function contributionKind(kind: string): string {
  const kinds: Record<string, string> = {
    definicion: traducir('definición'),
    conclusion: traducir('conclusión'),
    correccion: traducir('corrección'),
  };
  // A kind that isn't listed is shown untranslated. The own-property check keeps inherited keys
  // such as "constructor" from being taken for a translation.
  return Object.hasOwn(kinds, kind) ? (kinds[kind] ?? '') : kind;
}

/** What more there is to tell; empty where the line says it all. */
export function eventFacts({ accion, detalle = {} }: AtlasHistoryEvent): EventFact[] {
  const description = { label: traducir('Descripción'), value: text(detalle.descripcion) };
  const facts: EventFact[] = (() => {
    switch (accion) {
      case 'creada':
        return [description];
      case 'editada':
        // Each changed field gives two facts, before and now. The dash keeps both through the
        // filter on empty values below, so a field that was added or emptied still shows its two
        // sides.
        return changedFields(detalle).flatMap((field) => {
          const valueIn = (side: unknown) => (isRecord(side) && text(side[field])) || '—';
          const name = fieldName(field);
          return [
            { label: `${name} · ${traducir('antes')}`, value: valueIn(detalle.antes), isOld: true },
            { label: `${name} · ${traducir('ahora')}`, value: valueIn(detalle.despues) },
          ];
        });
      case 'wiki':
        return wikiFacts(detalle);
      case 'aporte':
      case 'aporte_retirado':
        return [{ label: traducir('Texto'), value: text(detalle.texto) }];
      case 'definicion':
      case 'definicion_descartada':
        return [
          description,
          { label: traducir('Toca a'), value: namesIn(detalle.entidades) },
          { label: traducir('De'), value: sourceName(text(detalle.fuente)) },
        ];
      default:
        return [];
    }
  })();
  // The branches above may list facts without checking them, since whatever has no value goes
  // here.
  return facts.filter(({ value }) => value);
}

function wikiFacts({ resumen, resumen_antes, modelo, citas }: Details): EventFact[] {
  // A summary that didn't change is shown once, as the current one.
  const before = resumen_antes === resumen ? '' : text(resumen_antes);
  // Zero, a missing count and text that isn't a number all leave the citations out. With model "x"
  // and 2 citations, written becomes "x · 2 citas".
  const count = Number(citas) ? `${text(citas)} ${traducir('citas')}` : '';
  const written = [text(modelo), count].filter(Boolean).join(' · ');
  const facts = [
    { label: traducir('Resumen anterior'), value: before, isOld: true },
    { label: traducir('Resumen'), value: text(resumen) },
  ];
  // By itself, how it was written is nothing to open a row for.
  return facts.some(({ value }) => value)
    ? [...facts, { label: traducir('Escrito con'), value: written }]
    : [];
}

/**
 * The union of the keys on both sides, without repeats: keys of antes come first, then those found
 * only in despues. A side that isn't a record adds nothing.
 */
const changedFields = ({ antes, despues }: Details): string[] => [
  ...new Set([antes, despues].flatMap((side) => (isRecord(side) ? Object.keys(side) : []))),
];

function fieldName(field: string): string {
  const names: Record<string, string> = {
    descripcion: traducir('descripción'),
    contexto: traducir('contexto'),
    tipo: traducir('tipo'),
    usuario: traducir('usuario vinculado'),
  };
  // A field without a translation keeps its own key, as color does.
  return Object.hasOwn(names, field) ? (names[field] ?? field) : field;
}

/**
 * Accepts a list of plain names or of records that carry nombre or name; nombre is preferred
 * unless it is null or undefined. Entries without a usable name are skipped, and anything but an
 * array gives an empty string.
 */
const namesIn = (entities: unknown): string =>
  Array.isArray(entities)
    ? entities
        .map((entity) => (isRecord(entity) ? text(entity.nombre ?? entity.name) : text(entity)))
        .filter(Boolean)
        .join(', ')
    : '';

/**
 * A source other than these two is shown as it came, and an empty one stays empty, so its fact is
 * dropped.
 */
function sourceName(source: string): string {
  if (source === 'recap') return traducir('un recap');
  return source === 'daily_note' ? traducir('el cierre del día') : source;
}

/** Who did it. */
export function originLabel({ origen, cliente, propio }: AtlasHistoryEvent): string {
  if (origen === 'manual') return propio ? traducir('Vos') : traducir('Manual');
  if (origen === 'desconocido') return traducir('Antes del historial');
  // Reached once manual and desconocido are settled, so any origin that isn't mcp counts as
  // automatic, even one outside the type.
  if (origen !== 'mcp') return traducir('Automático');
  // A client that says no more than "mcp" or "desconocido" adds nothing, so the label stays at
  // "MCP".
  if (!cliente || cliente === 'mcp' || cliente === 'desconocido') return 'MCP';
  const clients: Record<string, string> = { chatgpt: 'ChatGPT', claude: 'Claude' };
  // Known clients get their proper spelling, as "claude" becomes "MCP · Claude"; others are shown
  // as they came.
  return `MCP · ${Object.hasOwn(clients, cliente) ? clients[cliente] : cliente}`;
}
