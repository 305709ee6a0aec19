import type { ZodType } from 'zod';
import type { ExternalStatus } from '../../src/records/outsideTools';
import type { Herramienta } from '../../src/records/task';
import type { Settings } from '../settings';

export const TOOL_NAMES: Record<Herramienta, string> = { clickup: 'ClickUp', jira: 'Jira' };

/** What both tools are asked for. Each answers in these shapes, whatever its own ones are. */
export interface Tool {
  name: Herramienta;
  /** Null where this server has no account of its own there. */
  client(settings: Settings): ToolClient | null;
  /** Where its named requests go. */
  address(settings: Settings): string;
  authorizationUrl(settings: Settings, asked: { state: string; returnTo: string }): string;
  tokensFor(settings: Settings, grant: { code: string; returnTo: string }): Promise<Tokens>;
  /** Only where its tokens wear out. */
  renew?(settings: Settings, tokens: Tokens): Promise<Tokens>;

  whoAmI(session: ToolSession): Promise<{ id: string; name: string }>;
  sites(session: ToolSession): Promise<RemoteSite[]>;
  places(session: ToolSession, site: RemoteSite): Promise<RemotePlace[]>;
  /** What takes a request for each place, and so is asked of those alone that are in use. */
  placeDetails(session: ToolSession, place: PlaceAddress): Promise<PlaceDetails>;

  /** They come in pieces, what changed last at the end. */
  tasksSince(
    session: ToolSession,
    place: PlaceAddress,
    reading: Reading,
  ): AsyncIterable<RemoteTask[]>;
  /** One task, wherever it is by now. */
  task(session: ToolSession, place: PlaceAddress, id: string): Promise<RemoteTask>;
  /** Each answers the task as it then is there, which may be put otherwise than it was asked for. */
  create(
    session: ToolSession,
    place: PlaceAddress,
    fields: RemoteFields,
    mark: string,
  ): Promise<RemoteTask>;
  change(
    session: ToolSession,
    place: PlaceAddress,
    id: string,
    fields: RemoteFields,
  ): Promise<RemoteTask>;
  /** Into another list or project. */
  move(session: ToolSession, place: PlaceAddress, id: string): Promise<RemoteTask>;
}

export interface Reading {
  /** What changed since then. Null: what is open. */
  since: string | null;
  /** An earlier reading has come this far. */
  from?: string | null;
}

export interface ToolClient {
  id: string;
  secret: string;
}

export interface Tokens {
  access: string;
  refresh?: string | undefined;
}

export interface ToolSession {
  /** Who is asking. */
  accountId: string;
  /** Where the clocks of those are who work with them. */
  zones: readonly string[];
  ask<Answer>(shape: ZodType<Answer>, method: string, path: string, body?: object): Promise<Answer>;
}

export interface RemoteSite {
  external_id: string;
  name: string;
  url?: string | undefined;
}

export interface RemotePlace {
  external_id: string;
  name: string;
  space_name?: string | undefined;
  folder_name?: string | undefined;
  key?: string | undefined;
  category?: string | undefined;
}

export interface PlaceDetails {
  statuses: ExternalStatus[];
  issue_type?: string | undefined;
  required?: string[] | undefined;
}

export interface PlaceAddress {
  external_id: string;
  key: string | null;
  issue_type: string | null;
  site: { external_id: string; url: string | null };
}

/** What a task has here and there. The state is the name that it has in the tool. */
export interface RemoteFields {
  title?: string | undefined;
  description?: string | undefined;
  due_date?: string | null | undefined;
  start_date?: string | null | undefined;
  estado?: string | undefined;
}

export interface RemoteTask {
  id: string;
  /** Of a Jira issue, with its address. */
  key?: string;
  url?: string;
  fields: { title: string; description: string; due_date: string | null } & RemoteFields;
  status: ExternalStatus;
  /** The list or project that it is in. */
  place: string;
  created: string;
  /** The account that created it. */
  creator: string;
  /** What it was created with; null where it wasn't. Not every tool has a place for it. */
  mark?: string | null;
  updated: string;
  /** When it was done. */
  closed: string | null;
  /** It is kept there where nobody sees it. */
  isArchived?: boolean;
  /** What it didn't take of a change whose rest it took, and why. */
  refused?: string | undefined;
  /** Given to whoever is asking. */
  isMine: boolean;
  /** The larger piece of work that it is part of; null where it is part of none. */
  epic?: RemoteEpic | null;
  /** It is such a piece itself: a project here, and no task. */
  isEpic?: boolean;
}

export interface RemoteEpic {
  id: string;
  name: string;
}
