import type { WorkspaceRole } from './workspace';

/** What the members of a workspace are called. */
export const ROLES_DE_WORKSPACE: Record<WorkspaceRole, { label: string; color: string }> = {
  owner: { label: 'Owner', color: '#eab308' },
  admin: { label: 'Admin', color: '#9E58FF' },
  editor: { label: 'Editor', color: '#1C82FF' },
  viewer: { label: 'Viewer', color: '#94a3b8' },
};

export const esDuenio = (role: string | null | undefined) => role === 'owner';
export const esAdministrador = (role: string | null | undefined) =>
  esDuenio(role) || role === 'admin';

export type Act = 'read' | 'write' | 'administer' | 'own';

/**
 * A role that may do less than 'editor' needs more than a line here: the database's views `item_access` and
 * `atlas_guests` take everybody but a 'viewer' for somebody who may write and share.
 */
const MAY_DO: Record<Act, readonly WorkspaceRole[]> = {
  read: ['owner', 'admin', 'editor', 'viewer'],
  write: ['owner', 'admin', 'editor'],
  administer: ['owner', 'admin'],
  own: ['owner'],
};

/** What a role allows in its workspace. The server decides by it, and screens offer no more. */
export const puede = (role: WorkspaceRole | null | undefined, act: Act): boolean =>
  Boolean(role && MAY_DO[act].includes(role));
