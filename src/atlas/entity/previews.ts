/** How much the sections of an entity's page show before they are asked for all. */
export const DECISIONS_PREVIEW_LIMIT = 6;
export const TASK_GROUP_PREVIEW_LIMIT = 8;
export const HISTORY_PREVIEW_LIMIT = 12;

export const TASKS_COLOR = '#10b981';
export const MILESTONES_COLOR = '#64748b';
export const PROVISIONAL_TAG_COLOR = '#f97316';
export const NAMING_TAG_COLOR = '#0070F9';
