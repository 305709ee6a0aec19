/** How many days each kind of digest covers. One of chosen days has none of its own. */
export const DIAS_DE_DIGEST = {
  daily: 1,
  weekly: 7,
  biweekly: 14,
  monthly: 30,
  trimestral: 90,
  semestral: 180,
  anual: 365,
  custom: null,
} as const satisfies Record<string, number | null>;

export type TipoDeDigest = keyof typeof DIAS_DE_DIGEST;

/** Translated where they are shown. */
export const NOMBRES_DE_DIGEST: Readonly<Record<TipoDeDigest, string>> = {
  daily: 'Diario',
  weekly: 'Semanal',
  biweekly: 'Quincenal',
  monthly: 'Mensual',
  trimestral: 'Trimestral',
  semestral: 'Semestral',
  anual: 'Anual',
  custom: 'Personalizado',
};

/** What the links of a digest lead to. Everything else in its text is ordinary Markdown. */
const REFERENCIAS_DE_DIGEST = ['doc', 'recap', 'tarea', 'dia'] as const;
export type ReferenciaDeDigest = {
  tipo: (typeof REFERENCIAS_DE_DIGEST)[number];
  /** The id, or the day of a note. */
  id: string;
};

/** A name that leads to what it names: "[Plan](doc:7)". */
export const escribirReferencia = ({ tipo, id }: ReferenciaDeDigest, name: string): string =>
  `[${textoDeDigest(name) || id}](${tipo}:${id})`;

/** Where a link of a digest leads within the application; null for an address. */
export function leerReferencia(target: string): ReferenciaDeDigest | null {
  const [, tipo, id = ''] = /^([a-z]+):([\w-]+)$/.exec(target) ?? [];
  const known = REFERENCIAS_DE_DIGEST.find((each) => each === tipo);
  return known ? { tipo: known, id } : null;
}

/** What somebody wrote, so that it stays words: it can neither open a link nor end one. */
export const textoDeDigest = (text: string): string =>
  text.replace(/\s+/g, ' ').replace(/[[\]]/g, '').replace(/`/g, "'").replace(/\*+/g, '').trim();
