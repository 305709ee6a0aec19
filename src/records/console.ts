/** What the server keeps for whoever runs it. */
export type ReporteBreve = {
  id: number;
  title: string;
  kind: string;
  severity: string;
  area: string | null;
  email: string | null;
  created_at: string;
};

export type ReporteEntero = ReporteBreve & {
  description: string;
  steps: string;
  expected: string;
  actual: string;
  diagnostics: Record<string, unknown> | null;
  attachments: { name: string; dataUrl: string }[];
};

export type ErrorDePagina = {
  message: string;
  veces: number;
  ultima: string;
  app_version: string | null;
  stack: string | null;
};

/** Counts of the last thirty days. */
export type Uso = Record<
  'plataformas' | 'versiones' | 'origenes' | 'aperturas' | 'bajas',
  { nombre: string; cuantos: number }[]
>;
