/** What one request, one text or one person may take up, so that nobody holds up all the others. */

/** Workspaces that belong to one person: each has room of its own for files and texts. */
export const OWN_WORKSPACES = 200;
/** Letters of a name or title. */
export const TITLE = 500;
/** Letters of a day, a task or one of a recap's texts: in ten hours people say some 600,000. */
export const TEXT = 2_000_000;
/** Letters of a document, with the pictures that stand in the text itself. */
export const DOCUMENT = 20_000_000;
/** Letters of all that a person prefers, apart from what belongs to one workspace. */
export const PREFERENCES = 100_000;
/** Letters of what a member keeps for themselves of one workspace, such as their boards. */
export const WORKSPACE_PREFERENCES = 1_000_000;
/** Letters of the lines of one day that somebody doesn't want to see. */
export const HIDDEN_LINES = 500_000;
/** Bytes of answers and texts that are kept for a person in case they come back to them within the hour. */
export const KEPT_FOR_A_WHILE = 50_000_000;
/** Bytes of the shared state of a text that is edited together, with what was heard since. */
export const SHARED_STATE = 1.5 * DOCUMENT;
/** Bytes of a request; a drawn board with its pictures is the largest. */
export const REQUEST = 64 * 1024 * 1024;
/** Bytes of the texts in one answer: reading and writing that many holds up everybody for a second. */
export const ANSWER = 50_000_000;
/** Lines that a program brings into a text at once: each becomes a block. */
export const ADDED_LINES = 20_000;
/** Different pictures, files and items that a document names, and entities that the lines of a day do: each is noted. */
export const REFERENCES = 20_000;
/** Pieces that one change of a text edited together consists of; bringing them in takes a second. */
export const PIECES = 300_000;
/** Conditions of a task board: each looks at every task. */
export const CONDITIONS = 50;
/** Days after the first that an event lasts, and a repetition of one, of which there may be one a day. */
export const EVENT_DAYS = 5 * 366;
export const REPETITION_DAYS = 366;
/** Bytes of what one person reports in a day, with its pictures. */
export const REPORTS_OF_A_DAY = 50_000_000;
/** Pictures and files of a published page that are shown. */
export const SHOWN_FILES = 2000;
/** Calls under way of one person that ask a model, an engine or a worker. */
export const COSTLY_CALLS = 2;
export const COSTLY_CALLS_WAITING = 20;
