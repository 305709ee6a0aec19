export type Language = 'es' | 'en';

interface Texts {
  untitled: string;
  nothing: string;
  figures: [one: string, many: string][];
  more(count: number): string;
  and: string;
  met(list: string, count: number): string;
  decided(list: string): string;
  finished(list: string): string;
  headlines: string;
  decisions: string;
  risks: string;
  next: string;
  noProject: string;
  all: string;
  doneByProject: string;
  title(from: string, to: string): string;
  week(monday: string): string;
  instructions: string;
  locale: string;
}

/** What a digest says by itself. The rest are the workspace's own words. */
export const TEXTS: Record<Language, Texts> = {
  es: {
    untitled: 'Sin título',
    nothing: 'No quedó nada registrado en estos días.',
    figures: [
      ['cosa hecha', 'cosas hechas'],
      ['reunión', 'reuniones'],
      ['decisión', 'decisiones'],
      ['tarea vencida', 'tareas vencidas'],
      ['documento escrito', 'documentos escritos'],
    ],
    more: (count) => `${count} más`,
    and: ' y ',
    met: (list, count) => `Hubo ${count === 1 ? 'una reunión' : `${count} reuniones`}: ${list}.`,
    decided: (list) => `Decisiones: ${list}.`,
    finished: (list) => `Quedó hecho: ${list}.`,
    headlines: 'Titulares',
    decisions: 'Decisiones',
    risks: 'Riesgos',
    next: 'Lo que sigue',
    noProject: 'Sin proyecto',
    all: 'Todo',
    doneByProject: 'Hecho por proyecto',
    title: (from, to) => (from === to ? `El ${to}` : `Del ${from} al ${to}`),
    week: (monday) => `Semana del ${monday}`,
    instructions: 'Las instrucciones adicionales necesitan un modelo de lenguaje (AI_URL).',
    locale: 'es-AR',
  },
  en: {
    untitled: 'Untitled',
    nothing: 'Nothing was recorded in these days.',
    figures: [
      ['thing done', 'things done'],
      ['meeting', 'meetings'],
      ['decision', 'decisions'],
      ['overdue task', 'overdue tasks'],
      ['document written', 'documents written'],
    ],
    more: (count) => `${count} more`,
    and: ' and ',
    met: (list, count) =>
      `There ${count === 1 ? 'was a meeting' : `were ${count} meetings`}: ${list}.`,
    decided: (list) => `Decisions: ${list}.`,
    finished: (list) => `Done: ${list}.`,
    headlines: 'Headlines',
    decisions: 'Decisions',
    risks: 'Risks',
    next: "What's next",
    noProject: 'No project',
    all: 'Everything',
    doneByProject: 'Done by project',
    title: (from, to) => (from === to ? to : `${from} to ${to}`),
    week: (monday) => `Week of ${monday}`,
    instructions: 'Additional instructions need a language model (AI_URL).',
    locale: 'en-US',
  },
};
