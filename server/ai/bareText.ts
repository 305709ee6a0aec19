const MARK = /^\s*(?:#|[-*+•]\s|\d+[.)]\s|>|\*\*|\|)/m;
const SHORT = 400;

/** Whether a text that was to be Markdown has no mark of it: a refusal or a question reads like this. */
export const isBare = (markdown: string): boolean =>
  !MARK.test(markdown) && (markdown.length < SHORT || !/\n\s*\n/.test(markdown.trim()));
