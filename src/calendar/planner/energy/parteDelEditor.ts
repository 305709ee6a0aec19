import type { PlannerPrefs } from '../../../records/profile';

/** What each part of the energy editor is given. */
export interface ParteDelEditor {
  planner: PlannerPrefs;
  cambiar: (fields: PlannerPrefs) => void;
}
