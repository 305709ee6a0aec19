// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { type Deed, type Kind, tryOut } from './testing/sequences';

/** `npm run writers sequences` has more of them. */
const { SEQUENCES = '3', FIRST_SEQUENCE = '1', STEPS = '12' } = process.env;

const MOVE: Deed[] = ['indent', 'outdent', 'up', 'down', 'heading', 'list'];
const PART: Deed[] = ['part', 'join'];
const UNDO: Deed[] = ['undo', 'undo', 'undo', 'redo'];
const ERASE: Deed = 'erase';
const ROW: Deed[] = ['row above', 'row below', 'no row'];
const COLUMN: Deed[] = ['column before', 'column after', 'no column'];
const KINDS = Object.entries({
  move: MOVE,
  part: PART,
  'move, erase and undo': [...MOVE, ERASE, ...UNDO],
  'part, erase and undo': [...PART, ERASE, ...UNDO],
});
const ALONE = Object.entries({
  'change a table': [...ROW, ...COLUMN, ERASE],
  'do anything': [...ROW, ...COLUMN, ...MOVE, ...PART, ERASE, ...UNDO],
});

const PROMPTLY = 'promptly' as const;
const cases = [
  ...ALONE.map(([name, deeds]) => ({ name, writers: 1, hears: PROMPTLY, deeds })),
  ...KINDS.flatMap(([name, deeds]) =>
    [2, 3].flatMap((writers) =>
      [PROMPTLY, 'late' as const, 'very late' as const].map((hears) => ({
        name,
        writers,
        hears,
        deeds,
      })),
    ),
  ),
];

test.each(cases)(
  'no word is lost, torn or written twice: $name, $writers writers who hear $hears',
  { timeout: 3_600_000 },
  async ({ deeds, writers, hears }) => {
    // Whoever is alone has to do more until something is wrong.
    const steps = Number(STEPS) * (writers > 1 ? 1 : 3);
    const kind: Kind = { deeds, writers, hears, steps };
    const faulty: string[] = [];
    for (let count = 0; count < Number(SEQUENCES); count++) {
      const seed = Number(FIRST_SEQUENCE) + count;
      const { faults, trail } = tryOut(seed, kind);
      // Of one alone it is told how it came to that.
      const told = SEQUENCES === '1' ? [...faults, ...trail] : faults;
      if (faults.length > 0) faulty.push(`${seed}: ${told.join('\n')}`);
      // Until then what was used for it isn't given back: hundreds of them would fill the memory.
      await new Promise((resolve) => setTimeout(resolve));
    }
    expect(faulty.length, `\n${faulty.join('\n')}\n`).toBe(0);
  },
);
