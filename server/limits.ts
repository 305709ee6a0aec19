/** What one request, one text or one person may take up, so that nobody holds up all the others. */

/** Letters of a name or title. */
export const TITLE = 500;
/** Letters of a day, task, comment or recap's text: a meeting of ten hours has some 600,000. */
export const TEXT = 2_000_000;
/** Letters of a document, pictures that were pasted into it included. */
export const DOCUMENT = 20_000_000;
/** Letters of a drawn board. */
export const BOARD = 64_000_000;
/** Letters of all the texts in one answer. */
export const ANSWER = 20_000_000;
/** Conditions of a task board; each costs a look at every task. */
export const CONDITIONS = 50;
/** Calls under way of one person that cost a model, an engine or a worker. */
export const COSTLY_CALLS = 2;
export const COSTLY_CALLS_WAITING = 20;
