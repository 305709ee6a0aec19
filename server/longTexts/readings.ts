import { readNote } from '../../src/records/lines/findings';
import { sentencesOn } from '../atlas/article/sentences';
import { orderByRules } from '../days/order';
import { RULES } from '../documents/writing/byRules';
import type { Surroundings } from '../documents/writing/surroundings';
import { effortsIn } from '../projects/lines';
import { heardIn, summaryByRules } from '../recaps/heard';

/** What is read line by line out of texts that may be long. Nothing here asks the database. */
export const readings = {
  findings: (notes: readonly Parameters<typeof readNote>[0][]) => notes.map(readNote),
  efforts: effortsIn,
  sentences: sentencesOn,
  order: orderByRules,
  heard: heardIn,
  summary: summaryByRules,
  document: ({ rule, around }: { rule: keyof typeof RULES; around: Surroundings }) =>
    RULES[rule](around),
};

export type Reading = keyof typeof readings;
export type Given<Name extends Reading> = Parameters<(typeof readings)[Name]>[0];
export type Read<Name extends Reading> = ReturnType<(typeof readings)[Name]>;
