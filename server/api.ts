import type { ServerFunction, TopLevel } from './frame';

/**
 * What the named functions take and answer, for the compiler alone: callers get their types from here. A new file
 * of functions takes a line; the functions in it tell their names by themselves.
 */
type Files = [
  typeof import('./functions/account'),
  typeof import('./functions/admin-console'),
  typeof import('./functions/api-tokens'),
  typeof import('./functions/artifacts'),
  typeof import('./functions/assets'),
  typeof import('./functions/assistant'),
  typeof import('./functions/atlas'),
  typeof import('./functions/atlas-filing'),
  typeof import('./functions/atlas-hints'),
  typeof import('./functions/atlas-namesakes'),
  typeof import('./functions/atlas-reading'),
  typeof import('./functions/atlas-relations'),
  typeof import('./functions/atlas-writing'),
  typeof import('./functions/bug-reports'),
  typeof import('./functions/calendar'),
  typeof import('./functions/calendar-accounts'),
  typeof import('./functions/canvases'),
  typeof import('./functions/clips'),
  typeof import('./functions/closed-tasks'),
  typeof import('./functions/co-editing'),
  typeof import('./functions/daily-notes'),
  typeof import('./functions/day-closing'),
  typeof import('./functions/devices'),
  typeof import('./functions/digest-mail'),
  typeof import('./functions/document-writing'),
  typeof import('./functions/documents'),
  typeof import('./functions/entity-links'),
  typeof import('./functions/export-account'),
  typeof import('./functions/files'),
  typeof import('./functions/mcp'),
  typeof import('./functions/messaging'),
  typeof import('./functions/moving'),
  typeof import('./functions/note-lines'),
  typeof import('./functions/note-order'),
  typeof import('./functions/notion'),
  typeof import('./functions/outside-tools'),
  typeof import('./functions/own-report'),
  typeof import('./functions/palette-search'),
  typeof import('./functions/pomodoro'),
  typeof import('./functions/profile'),
  typeof import('./functions/projects'),
  typeof import('./functions/published'),
  typeof import('./functions/reading-pictures'),
  typeof import('./functions/recap-documents'),
  typeof import('./functions/recaps'),
  typeof import('./functions/recaps/action-items'),
  typeof import('./functions/recaps/findings'),
  typeof import('./functions/recaps/people'),
  typeof import('./functions/recaps/screens'),
  typeof import('./functions/recaps/summary'),
  typeof import('./functions/registrations'),
  typeof import('./functions/report-writing'),
  typeof import('./functions/reports'),
  typeof import('./functions/search-daily-notes'),
  typeof import('./functions/second-factor'),
  typeof import('./functions/sharing/boards'),
  typeof import('./functions/sharing/lists'),
  typeof import('./functions/sharing/publications'),
  typeof import('./functions/sharing/shares'),
  typeof import('./functions/sharing/teams'),
  typeof import('./functions/sign-in'),
  typeof import('./functions/sign-up'),
  typeof import('./functions/speakers'),
  typeof import('./functions/speech'),
  typeof import('./functions/spelling'),
  typeof import('./functions/task-comments'),
  typeof import('./functions/task-insight'),
  typeof import('./functions/tasks'),
  typeof import('./functions/terms'),
  typeof import('./functions/trash'),
  typeof import('./functions/workspaces'),
];

type Declared<File> = File extends unknown ? File[keyof File] : never;

/** A function made for several names stands under each of them. */
type Contracts<Found> =
  Found extends ServerFunction<infer Name, infer Given, infer Reply>
    ? Name extends string
      ? { name: Name; given: Given; reply: Reply }
      : never
    : never;

type Api = { [Found in Contracts<Declared<Files[number]>> as Found['name']]: Found };

export type FunctionName = keyof Api;

/** What a caller sends: of functions that differ in their method alone, what either takes. */
export type Given<Name extends FunctionName> = Api[Name]['given'];

/** What comes back where it worked: most answers stand in `data`, some beside it. */
export type Answer<Name extends FunctionName> = Api[Name]['reply'] extends infer Reply
  ? Reply extends TopLevel<infer Fields>
    ? Fields
    : { data: Reply }
  : never;
