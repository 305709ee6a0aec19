/** Looking for words in a text, whatever section shows it. */

export { FindReplaceBar } from './FindReplaceBar';
export { type FindReplace, useFindReplace } from './useFindReplace';
