import { plegar } from '../../src/records/search';
import type { Understood } from './spoken';

/** What is no more than "I'll do it tomorrow". */
const BARE = new Set(
  `yo me te le les se lo la los las nos eso esto de el al a para por esta este ya si bueno dale ok entonces vos no puedo hoy
  manana tarde noche semana lunes martes miercoles jueves viernes despues luego ahora
  i ll m will can not t could am going to do it that this them these those on by for at you me and then back up sure yes yeah
  okay ok so today tomorrow monday tuesday wednesday thursday friday afternoon morning week now later`
    .trim()
    .split(/\s+/),
);
/** So few sentences lie between the two at most. */
const NEAR = 2;

/**
 * "I'll schedule it" tells nobody what there is to do a week later: the sentence before does. Where that one was a
 * thing to do already, it now has somebody who does it.
 */
export function withSubjects(sentences: readonly Understood[]): Understood[] {
  const told: Understood[] = [];
  for (const sentence of sentences) {
    const at = told.findLastIndex(({ text }) => !isBare(text));
    const about = told[at];
    const isTaken = sentence.cls === 'T' && isBare(sentence.text) && at >= told.length - NEAR;
    if (isTaken && about && about.cls !== 'D') {
      const text = `${about.text} ${sentence.text}`;
      told[at] = { ...about, ...sentence, text, second: about.second };
    } else told.push(sentence);
  }
  return told;
}

const isBare = (text: string) =>
  (plegar(text).match(/\p{L}+/gu) ?? []).filter((word) => !BARE.has(word)).length <= 1;
