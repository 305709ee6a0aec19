import type { Answer, FunctionName, Given } from '../../server/api';

export type { Answer, FunctionName };

export type Method = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';

/** For wrappers that build it in steps. Names of fields are then looked at where it is built. */
export type Fields<Name extends FunctionName> = Constant<Given<Name>>;

/** Lists that nobody may change can be sent, too. */
type Constant<Value> = Value extends readonly (infer Item)[]
  ? readonly Constant<Item>[]
  : Value extends object
    ? { readonly [Key in keyof Value]: Constant<Value[Key]> }
    : Value;

type KeysOf<Fields> = Fields extends unknown ? keyof Fields : never;

/** Of every request the page may say where it comes from, and which one it is. */
type AlwaysKnown = 'workspace_id' | 'request_id';

/**
 * What a named function is sent. The server drops fields that it doesn't know without a word, and the compiler looks
 * for them only in objects that are written in place: here they are looked for in all.
 */
export type Sent<Name extends FunctionName, Fields> = Fields &
  Constant<Given<Name>> & {
    [Key in Exclude<KeysOf<Fields>, KeysOf<Given<Name>> | AlwaysKnown>]: never;
  };

/** The same for callers that are told what comes back: a path, and what the function there takes. */
export type Asked = {
  [Name in FunctionName]: [path: `/${Name}`, method?: Method, body?: Fields<Name>];
}[FunctionName];

/** What an answer has in `data`. */
export type Data<Name extends FunctionName> =
  Answer<Name> extends { data: infer Data } ? Data : undefined;
