import { expect, it } from 'vitest';
import { stage } from './harness';
import { signedIn, type Trouble, writeTogether } from './writers';
import { makeText, makeWriters } from './writtenTexts';

const theStage = stage();

/** Of Ana's two tabs, Beto and Carla. `npm run writers` does the same with thousands of words. */
const TROUBLES: Partial<Record<number, Trouble>>[] = [
  { 4: 'late', 14: 'reload' },
  { 8: 'close' },
  { 5: 'offline', 18: 'close offline' },
  { 10: 'reload', 16: 'late' },
];

it.each(['document', 'day', 'summary', 'shared summary'] as const)(
  'three writers, a second tab and a program lose no word of a %s, whatever breaks',
  async (kind) => {
    const { server, url } = theStage;
    const { people, program, workspace } = await makeWriters(server);
    const text = await makeText(server, kind, { workspace, program });
    const devices = await Promise.all(people.map(() => theStage.profile()));
    await Promise.all(devices.map((device, index) => signedIn(device, people[index])));
    const { faults } = await writeTogether(devices, { url, text, words: 26, troubles: TROUBLES });
    expect(faults).toEqual([]);
    await Promise.all(devices.map((device) => device.close()));
  },
  180_000,
);
