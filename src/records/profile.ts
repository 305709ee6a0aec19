/** Changes are sent field by field; the server keeps every field that was not sent. */
export type UserProfile = {
  first_name?: string | null;
  last_name?: string | null;
  full_name?: string | null;
  description?: string | null;
  avatar_url?: string | null;
  language?: 'es' | 'en' | null;
  dark_theme_variant?: 'dark-blue' | 'dark-gray' | 'black' | null;
  pomodoro_prefs?: PomodoroPrefs | null;
  planner_prefs?: PlannerPrefs | null;
  notification_prefs?: NotificationPrefs | null;
  /** When the account was made. */
  created_at?: string;
};

export type PomodoroPrefs = { focusMin: number; breakMin: number; checkin: boolean };

/** When the user works, eats and concentrates best. Times are texts such as "09:00". */
export type PlannerPrefs = {
  workStart?: string;
  workEnd?: string;
  peak?: string;
  peakStart?: string | null;
  peakEnd?: string | null;
  lunchStart?: string;
  lunchEnd?: string;
  dipMin?: number;
  workDays?: number[];
  avanzado?: boolean;
  configurada?: boolean;
  soloLibres?: boolean;
  cuota?: { critico: number; medio: number; operativa: number };
  collectionId?: string | null;
};

/** An absent kind of notice takes its default. */
export type NotificationPrefs = {
  reminders?: boolean;
  recaps?: boolean;
  tasks?: boolean;
  shares?: boolean;
  calendar?: boolean;
  informe_vos?: boolean;
  informe_vos_dias?: number;
  /** Minutes before a timed event. */
  calendar_alerts?: number[];
};
