import { z } from 'zod';
import type { WorkspaceSettings } from '../src/records/workspace';
import { emailInput } from './auth/input';
import { TITLE } from './limits';

const short = z.string().max(TITLE);
const yesNo = z.union([z.boolean(), z.enum(['true', 'false'])]);
const period = z.enum(['daily', 'weekly', 'biweekly']);

/** Of a template. */
const words = z.string().max(100_000);
const template = z.looseObject({
  id: short,
  label: short,
  structure: words,
  emoji: short.optional(),
});
const templates = z.array(template).max(200);

/** What the server alone writes. */
type Own = 'momentum_chosen_at' | 'ical_token' | 'warnings';

/** What people may set in a workspace. */
const fields = {
  ws_type: z.enum(['work', 'personal', 'study']).optional(),
  alta_app: short.optional(),
  bienvenida: z.union([z.boolean(), short]).optional(),
  month_first: z.boolean().optional(),
  hide_weekends: yesNo.nullish(),
  recap_templates: templates.optional(),
  doc_templates: z
    .array(template.extend({ instruction: words.optional() }))
    .max(200)
    .optional(),
  report_templates: templates.optional(),
  report_template_id: short.optional(),
  momentum_email_enabled: z.boolean().optional(),
  momentum_email_time: z
    .string()
    .regex(/^\d\d:\d\d$/)
    .optional(),
  momentum_skip_weekends: yesNo.optional(),
  momentum_report_type: period.nullish(),
  momentum_report_schedule: z.record(z.string().regex(/^[0-6]$/), period).nullish(),
  /** One address, which is asked first. */
  momentum_extra_email: emailInput.nullish(),
} satisfies Record<Exclude<keyof WorkspaceSettings, Own>, z.ZodType>;

export const settingsInput = z.strictObject(fields) satisfies z.ZodType<WorkspaceSettings>;

/** Earlier entries may lack a part. */
const part = words.catch('');
const instruction = words.optional().catch(undefined);
const former = z
  .array(z.looseObject({ id: part, label: part, structure: part, instruction }))
  .optional();

/** The lists of templates that changed ones grew from. */
export const templatesBase = z.object({
  recap_templates: former,
  doc_templates: former,
  report_templates: former,
});
