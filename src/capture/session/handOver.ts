import { writeText } from '../../platform/storage';

export interface SummaryChoice {
  style: string;
  length: string;
}

/** The recap is summarised when it is next opened, which is right after it was recorded. */
export function handOver(recapId: number | string, { style, length }: SummaryChoice): void {
  writeText('qv_autosummarize', String(recapId));
  writeText('qv_autosummarize_template', style);
  writeText('qv_autosummarize_length', length);
}
