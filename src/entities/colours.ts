import type { EntityTypeKey } from '../records/entity';

type Theme = 'light' | 'dark';
type Triple = readonly [red: number, green: number, blue: number];

/** How strongly a pill stands out: in lists and cards, over a name in a text, or not confirmed yet. */
export type Intensidad = 'chip' | 'marca' | 'fantasma';

export type EntityColours = { bg: string; text: string; border: string };

/** For what has room for one plain colour a kind. */
export const entityTypeColors: Record<EntityTypeKey, string> = {
  person: '#3590FF',
  organization: '#C98000',
  project: '#00A46E',
  category: '#AC71FF',
  entity: '#8391A2',
};

/** Of the fill and the border, which shine through. */
const TINTS: Record<EntityTypeKey, Triple> = {
  person: [0, 115, 255],
  organization: [255, 162, 0],
  project: [0, 255, 170],
  category: [106, 0, 255],
  entity: [110, 126, 145],
};

const TEXTS: Record<Theme, Record<EntityTypeKey, string>> = {
  light: {
    person: '#0061D7',
    organization: '#996100',
    project: '#008055',
    category: '#7817FF',
    entity: '#5C6A7A',
  },
  dark: {
    person: '#80B9FF',
    organization: '#FFC156',
    project: '#00FAA7',
    category: '#C195FF',
    entity: '#B1BAC4',
  },
};

type Opacities = { fill: number; border: number; text?: number };

const OPACITIES: Record<Theme, Record<Intensidad, Opacities>> = {
  light: {
    chip: { fill: 0.16, border: 0.45 },
    marca: { fill: 0.22, border: 0.65 },
    fantasma: { fill: 0.08, border: 0.28, text: 0.55 },
  },
  dark: {
    chip: { fill: 0.26, border: 0.5 },
    marca: { fill: 0.34, border: 0.8 },
    fantasma: { fill: 0.11, border: 0.34, text: 0.55 },
  },
};

/** Every word that has colours. All others are drawn as a tag: whoever holds a stored type normalises it first. */
const KINDS = {
  person: 'person',
  organization: 'organization',
  project: 'project',
  category: 'category',
  entity: 'entity',
  client: 'organization',
  type: 'entity',
  source: 'person',
  default: 'person',
} as const satisfies Record<string, EntityTypeKey>;

type ColouredWord = keyof typeof KINDS;

const kindOf = (word: string): EntityTypeKey =>
  Object.hasOwn(KINDS, word) ? KINDS[word as ColouredWord] : 'entity';

export function entityColors(
  kind: string,
  dark: boolean,
  intensity: Intensidad = 'chip',
): EntityColours {
  const theme = dark ? 'dark' : 'light';
  const { fill, border, text } = OPACITIES[theme][intensity] ?? OPACITIES[theme].chip;
  const solid = TEXTS[theme][kindOf(kind)];
  return {
    bg: entityTypeRgba(kind, fill),
    text: text === undefined ? solid : rgba(tripleOf(solid), text),
    border: entityTypeRgba(kind, border),
  };
}

export const entityTypeRgba = (kind: string, opacity: number) => rgba(TINTS[kindOf(kind)], opacity);

const rgba = (triple: Triple, opacity: number) => `rgba(${triple.join(',')},${opacity})`;

function tripleOf(hex: string): Triple {
  const value = Number.parseInt(hex.slice(1), 16);
  return [value >> 16, (value >> 8) & 255, value & 255];
}

type ColourTable = Record<Theme, Record<ColouredWord, EntityColours>>;

function tableOf(intensity: Intensidad): ColourTable {
  const words = Object.keys(KINDS);
  const of = (dark: boolean) =>
    Object.fromEntries(words.map((word) => [word, entityColors(word, dark, intensity)]));
  return { light: of(false), dark: of(true) } as ColourTable;
}

// All of them at once, for whoever has no other use for a function.
export const entityChipColors = /* @__PURE__ */ tableOf('chip');
export const entityMarkColors = /* @__PURE__ */ tableOf('marca');
export const entityGhostColors = /* @__PURE__ */ tableOf('fantasma');

/** Workstreams have colours of their own. */
export const frenteColors = {
  base: '#D6337F',
  suave: { light: 'rgba(214,51,127,0.08)', dark: 'rgba(214,51,127,0.16)' },
  borde: { light: 'rgba(214,51,127,0.45)', dark: 'rgba(214,51,127,0.55)' },
} as const;
