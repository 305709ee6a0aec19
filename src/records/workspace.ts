export type WorkspaceType = 'personal' | 'team' | 'organization';
export type WorkspaceRole = 'owner' | 'admin' | 'editor' | 'viewer';

/** A workspace of the user, as the list of workspaces brings it. */
export type WorkspaceRecord = {
  id: string;
  name: string;
  settings: WorkspaceSettings;
  workspace_type: WorkspaceType;
  role: WorkspaceRole;
  member_count: number;
  created_at: string;
  report_instructions?: string | null;
  /** Whether the reader of the second address wants the digests. */
  extra_email_answer?: 'asked' | 'yes' | 'no' | null;
};

/** A workspace by itself, whoever asks. */
export type WorkspaceDetails = Omit<WorkspaceRecord, 'role' | 'member_count'>;

/** Changes are sent key by key; the server keeps every key that was not sent. */
export type WorkspaceSettings = {
  ws_type?: 'work' | 'personal' | 'study';
  /** When the set-up offered to a fresh workspace was closed, as an ISO time. */
  alta_app?: string;
  /** The daily note holds a welcome text that the person didn't write. */
  bienvenida?: boolean | string;
  /** Whether its people write 2/3 for the third of February. Stays as it was first said. */
  month_first?: boolean;
  /** Absent counts as true. */
  hide_weekends?: boolean | 'true' | 'false' | null;
  recap_templates?: TextTemplate[];
  doc_templates?: DocTemplate[];
  report_templates?: TextTemplate[];
  report_template_id?: string;
  momentum_email_enabled?: boolean;
  momentum_email_time?: string;
  momentum_skip_weekends?: boolean | 'true' | 'false';
  momentum_report_type?: DigestPeriod | null;
  /** By weekday, "0" being Sunday; a day without a period gets no digest. */
  momentum_report_schedule?: Record<string, DigestPeriod> | null;
  momentum_extra_email?: string | null;
  /** When that time was chosen, as the server notes it. */
  momentum_chosen_at?: string;
  /** Whether its tasks are published as a calendar. */
  ical_token?: boolean;
  warnings?: unknown[];
};

/** Weekends are left out of the daily notes unless somebody said otherwise. */
export const hidesWeekends = ({ hide_weekends = true }: WorkspaceSettings): boolean =>
  hide_weekends === null || hide_weekends === true || hide_weekends === 'true';

export type DigestPeriod = 'daily' | 'weekly' | 'biweekly';

/** A skeleton in Markdown that a written text follows. */
export type TextTemplate = { id: string; label: string; structure: string; emoji?: string };
export type DocTemplate = TextTemplate & { instruction?: string };
