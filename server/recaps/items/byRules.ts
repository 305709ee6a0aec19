import { diaDeDMA } from '../../../src/records/lines/dates';
import { asNoted } from '../../../src/records/lines/fillers';
import { findHour } from '../../../src/records/lines/hours';
import type { HeardSentence } from '../gather';
import type { RecapMaterial } from '../material';
import { tellingOf } from '../telling';
import type { FoundInRecap, FoundKnowledge, FoundProposal } from './found';

/** Nobody goes through more. */
const MOST = { tasks: 100, decisions: 12, milestones: 8 };

/** What was noted down, as somebody meant it; and what was said like a thing to do, a decision or a deed. */
export function foundByRules({ sentences, atlas, day }: RecapMaterial): FoundInRecap {
  const telling = tellingOf(sentences.map(({ text }) => text));
  const best = (cls: HeardSentence['cls'], most: number, least: number) => {
    const all = sentences.filter(
      (each) => each.cls === cls && (each.isNoted || isTelling(each, least)),
    );
    const ranked = [...all].sort(
      (a, b) => Number(b.isNoted) - Number(a.isNoted) || telling(b.text) - telling(a.text),
    );
    const kept = new Set(ranked.slice(0, most));
    return all.filter((sentence) => kept.has(sentence));
  };
  return {
    proposals: best('T', MOST.tasks, 1).map((sentence): FoundProposal => {
      const { doer: who, entities, text, dates } = sentence;
      const person = who && atlas.personCalled(who);
      // Whom a thing is about has it to do as little as whoever asked for it: the first person is its owner.
      const about = entities.filter(({ type }) => person || type !== 'person').map(({ id }) => id);
      const dueDate = dueDateOf(sentence, day);
      return {
        title: titleOf(sentence),
        who,
        entityIds: [...new Set([...(person ? [person.id] : []), ...about])],
        dueDate,
        remindTime: dueDate && findHour(text, dates),
        // Words taken out of a conversation are half clear at best.
        clarity: sentence.isNoted ? sentence.clarity : 1,
        relevance: null,
      };
    }),
    decisions: best('D', MOST.decisions, 2).map(knowledgeOf),
    // "We saw it", "I sent it": what was only said counts where it is about somebody or something.
    milestones: best('M', MOST.milestones, 2)
      .filter(({ isNoted, entities }) => isNoted || entities.length > 0)
      .map(knowledgeOf),
  };
}

const isTelling = ({ clarity }: HeardSentence, least: number) => clarity >= least;

const LONGEST = 300;

const titleOf = (sentence: HeardSentence) =>
  asNoted(sentence)
    .slice(0, LONGEST)
    .replace(/[\s.,;]+$/, '');

const knowledgeOf = (sentence: HeardSentence): FoundKnowledge => ({
  title: titleOf(sentence),
  entityIds: sentence.entities.map(({ id }) => id),
});

function dueDateOf({ dates }: HeardSentence, day: string): string | null {
  const days = dates.map(({ normalized }) => diaDeDMA(normalized));
  return days.find((each) => each !== null && each >= day) ?? null;
}
