export type TaskStatus = 'pending' | 'wip' | 'completed' | 'cancelled';

/** A task as the server sends it. Days are texts such as "2026-03-09". */
export type Task = {
  id: number;
  workspace_id: string;
  title: string;
  description?: string | null;
  status: TaskStatus;
  /** Set aside: still open, but out of every list. */
  backlog?: boolean;
  /** The bucket of its due date when the server answered. */
  urgency?: string;
  /** True or false overrule the date; null follows it. */
  urgent?: boolean | null;
  due_date?: string | null;
  start_date?: string | null;
  end_date?: string | null;
  date?: string;
  wip_since?: string | null;
  completed_at?: string | null;
  created_at?: string;
  updated_at?: string;

  assignee_entity_id?: number | string | null;
  /** Who carries it out: "otro" is somebody that the user follows up. */
  owner?: 'yo' | 'otro' | null;
  plan_bucket?: 'critico' | 'medio' | 'operativa' | null;
  plan_snooze_until?: string | null;
  related_entities?: RelatedEntities | null;

  source_type?: string;
  source?: string | null;
  source_id?: number | string | null;
  source_meeting_id?: number | null;
  source_meeting_name?: string | null;
  source_date?: string | null;
  read_only?: boolean;
  private?: boolean;
  deleted?: boolean;
};

export type RelatedEntity = {
  id: number | string;
  name?: string;
  canonical_name?: string;
  aliases?: string[];
  clickup_locked?: boolean;
  jira_locked?: boolean;
  external_source?: 'clickup' | 'jira';
};

/** Older rows hold plain names among the records. */
export type RelatedEntities = {
  people?: (RelatedEntity | string)[];
  organizations?: (RelatedEntity | string)[];
  clients?: (RelatedEntity | string)[];
  projects?: (RelatedEntity | string)[];
  entities?: (RelatedEntity | string)[];
  tags?: (RelatedEntity | string)[];
  clickup_list?: { id: string; name: string; space_name?: string };
  clickup_target_list_id?: string;
  jira_target_project_id?: string;
  jira_issue?: { key: string; url: string; project_id?: string };
  estado_externo?: { nombre: string; color?: string; categoria?: string; herramienta: string };
};
