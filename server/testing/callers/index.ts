/**
 * Who may call what: each named function, or each of its actions, stands here once. A new one that is
 * missing fails `server/rights.test.ts`, which then asks it as everybody who must be refused.
 */
export type Caller =
  | 'anybody'
  /** Whoever is signed in, for what is their own. */
  | 'signedIn'
  /** Members of the workspace, also those who only read. */
  | 'readers'
  /** Members who write. */
  | 'writers'
  /** Those alone to whom it belongs or was given, whatever they are in the workspace. */
  | 'owner'
  /** Takes a form in place of JSON, so that its own tests ask. */
  | 'elsewhere';

/** With fields that the function needs to take the call for a good one, where the usual ones don't do. */
export type Callers = Record<string, Caller | [Caller, object]>;

const files = import.meta.glob<Callers>(['./*.ts', '!./index.ts'], {
  eager: true,
  import: 'default',
});

export const callers: Callers = Object.assign({}, ...Object.values(files));
