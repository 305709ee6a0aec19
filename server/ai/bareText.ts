import { refuse } from '../refusal';
import { someWords } from './model';

const MARK = /^[^\S\n]*(?:#|[-*+•]\s|\d+[.)]\s|>|\*\*|\|)/m;
const SHORT = 400;

/** Whether a text that was to be Markdown has no mark of it: a refusal or a question reads like this. */
export const isBare = (markdown: string): boolean =>
  !MARK.test(markdown) && (markdown.length < SHORT || !/\n\s*\n/.test(markdown.trim()));

/** A report that is to be read without anybody looking at it first. */
export function someReport(markdown: string): string {
  if (isBare(someWords(markdown))) {
    refuse(502, 'El modelo de lenguaje respondió algo que no se entiende. Probá de nuevo.');
  }
  return markdown;
}
