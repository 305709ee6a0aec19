/** What a person may do with something that was shared with them. */
export type Permission = 'view' | 'edit';

/** What can be shared, with one person or a team. */
export const RECURSOS = ['document', 'meeting', 'board'] as const;
export type Recurso = (typeof RECURSOS)[number];
