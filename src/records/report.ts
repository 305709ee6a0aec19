/** A digest. Lists leave out its content. */
export type Report = {
  report_id: number | string;
  report_type?: string | null;
  /** The last day that it covers. */
  report_date: string;
  generated_at: string;
  content?: string;
  graficos?: Grafico[];
  word_count?: number;
};

/** Figures that go with the text of a digest: headlines ("kpis"), or bars to compare. */
export interface Grafico {
  tipo: 'kpis' | 'barras';
  titulo?: string;
  datos: { nombre: string; valor: number }[];
}
