import { beforeAll, expect, it } from 'vitest';
import type { TestPerson } from '../server/testing/person';
import { stage } from './harness';
import { faultsIn, signedIn, type Trouble, Writer, writeFromOutside } from './writers';
import { makeText, makeWriters } from './writtenTexts';

const theStage = stage();
const WORDS = 26;
const OUTSIDE = 4;

/** Of Ana, who writes in two tabs, Beto and Carla. `npm run writers` does the same with thousands of words. */
const TROUBLES: Partial<Record<number, Trouble>>[] = [
  { 4: 'late', 14: 'reload' },
  { 8: 'close' },
  { 5: 'offline', 18: 'close offline' },
  { 10: 'reload', 16: 'late' },
];

let workspace: string;
let people: TestPerson[];
beforeAll(async () => {
  ({ people, workspace } = await makeWriters(theStage.server, [
    'ana',
    'beto',
    'carla',
    'programa',
  ]));
});

it.each(['document', 'day', 'summary', 'shared summary'] as const)(
  'three writers, a second tab and a program lose no word of a %s, whatever breaks',
  async (kind) => {
    const [ana, beto, carla, program] = people as [TestPerson, TestPerson, TestPerson, TestPerson];
    const text = await makeText(theStage.server, kind, { letters: 'abcdp', workspace, program });
    const profiles = [await theStage.profile(), await theStage.profile(), await theStage.profile()];
    const [anas, betos, carlas] = profiles as [
      (typeof profiles)[0],
      (typeof profiles)[0],
      (typeof profiles)[0],
    ];
    await signedIn(anas, ana);
    await signedIn(betos, beto);
    await signedIn(carlas, carla);
    const writers = [anas, anas, betos, carlas].map(
      (profile, index) => new Writer('abcd'.charAt(index), profile, theStage.url, text),
    );
    await Promise.all(writers.map((writer) => writer.open()));
    await Promise.all([
      ...writers.map((writer, index) => writer.write(1, WORDS, TROUBLES[index])),
      writeFromOutside(text, 'p', OUTSIDE),
    ]);
    for (const writer of writers) {
      await writer.reload();
      const faults = async () => {
        const words = await writer.words();
        return [...'abcd']
          .flatMap((letter) => faultsIn(words, letter, WORDS))
          .concat(faultsIn(words, 'p', OUTSIDE));
      };
      await expect.poll(faults, { timeout: 30_000 }).toEqual([]);
    }
    await Promise.all(profiles.map((profile) => profile.close()));
  },
  180_000,
);
