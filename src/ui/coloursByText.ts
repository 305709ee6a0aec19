const OF_TEXTS = [
  '#1C82FF',
  '#10b981',
  '#f59e0b',
  '#f97316',
  '#ef4444',
  '#25AFFF',
  '#ec4899',
  '#84cc16',
] as const;

const OF_PEOPLE = [
  '#1C82FF',
  '#9951FF',
  '#16a34a',
  '#ea580c',
  '#db2777',
  '#0891b2',
  '#ca8a04',
  '#4f46e5',
] as const;

/** One colour for a person everywhere: it goes by the id. */
export function colorDeNombre(text: string | null | undefined): string {
  const hue = (text ?? '').split('').reduce((h, unit) => (h * 31 + unit.charCodeAt(0)) % 360, 0);
  return `hsl(${hue}, 65%, 55%)`;
}

/** The same text always gets the same colour, for instance the id of a workspace. */
export const colorPorTexto = (value: unknown) => pick(OF_TEXTS, String(value).split(''));

/** The colour of whoever has no picture. */
export const colorDePersona = (name: string | null | undefined) =>
  pick(OF_PEOPLE, [...(name ?? '')]);

/** Of a character outside the basic plane only the first half counts. */
function pick(colours: readonly string[], characters: string[]): string {
  const hash = characters.reduce((sum, char) => (sum * 31 + char.charCodeAt(0)) >>> 0, 0);
  return colours[hash % colours.length] as string;
}
