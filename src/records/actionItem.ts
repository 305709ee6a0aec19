import type { EntityTypeKey } from './entity';
import type { RelatedEntities, TaskStatus } from './task';

export interface EntityReference {
  id: number;
  canonical_name: string;
  type?: EntityTypeKey;
}

/** A proposal that a recap left behind, or the task that was made of it. */
export interface ActionItem {
  /** Tells the rows of one list apart. */
  id: string;
  /** Null where the recap only has the task. */
  actionable_id: number | null;
  task_id: number | null;
  title: string;
  accepted: boolean;
  task_status: TaskStatus | 'backlog' | null;
  /** Whether the task presses; null follows its date. */
  urgent: boolean | null;
  /** A task that looks like this proposal. */
  duplicate: { id?: number; title?: string } | null;
  can_delete: boolean;
  person: EntityReference | null;
  org: EntityReference | null;
  project: EntityReference | null;
  category: EntityReference | null;
  people_extra: EntityReference[];
  projects_extra: EntityReference[];
  due_date: string | null;
  /** An hour of the due day, such as "09:30". */
  remind_time: string | null;
  /** How clear it is what there is to do: 0, 1 or 2. */
  acc: number | null;
  /** Whether it moves what the meeting was about, or came out of a detour. */
  relevance: 'key' | 'secondary' | null;
  task_related_entities: RelatedEntities | null;
}

/** A decision or a milestone of a recap. */
export interface RecapKnowledgeItem {
  id: number;
  title: string;
  /** It repeats something older, or changes it. */
  relation?: 'existe' | 'cambia' | null;
  ref_title?: string | null;
  ref_task_status?: TaskStatus | null;
  related_entities: Record<'people' | 'organizations' | 'projects', { id: number; name: string }[]>;
}

/** Two people of a recap who may be one, with the number of lines that each said. */
export type SpeakerConfusion = Record<'a' | 'b', { id: number; name: string; n: number }>;

/** Everything that one recap left behind. */
export interface RecapLeftovers {
  rows: ActionItem[];
  canEdit: boolean;
  decisiones: RecapKnowledgeItem[];
  hitos: RecapKnowledgeItem[];
  confusiones: SpeakerConfusion[];
  /** It has been searched at least once. */
  buscado: boolean;
}

/** By recap id. */
export type ActionablesSummary = Record<string, { tasks: number; pending: number }>;

/** The field of a row that each kind of entity stands in. */
export const ACTION_ITEM_FIELD = {
  person: 'person',
  organization: 'org',
  project: 'project',
} as const satisfies Record<string, keyof ActionItem>;

export type ActionItemSlot = keyof typeof ACTION_ITEM_FIELD;

const WEIGHT = { key: 0, secondary: 2 };

/** What moves the meeting's subject first, then what is clear and has a date. */
export function orderProposals<Row extends ActionItem>(rows: readonly Row[]): Row[] {
  const weight = ({ relevance, acc, due_date }: ActionItem) =>
    (relevance ? WEIGHT[relevance] : 1) * 100 + (2 - (acc ?? 1)) * 10 + (due_date ? 0 : 1);
  return [...rows].sort((a, b) => weight(a) - weight(b));
}
