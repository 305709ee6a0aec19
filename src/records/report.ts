/** A digest. Lists leave out its content. */
export type Report = {
  report_id: number | string;
  report_type?: string | null;
  /** The last day that it covers. */
  report_date: string;
  generated_at: string;
  content?: string;
  graficos?: { tipo: string }[];
  word_count?: number;
};
