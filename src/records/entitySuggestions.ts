/** What an item may be about besides what it names already, and why. */
export type SugerenciaDeEntidad = {
  id: number | string;
  name: string;
  type: string;
  reason: 'mention' | 'graph' | 'cooc' | 'simTask' | 'centroid' | 'prior';
  /** The entity through which it was found. */
  via?: string | null;
};

/** The best first. */
export type EntitySuggestions = Record<
  'person' | 'organization' | 'project' | 'entity',
  SugerenciaDeEntidad[]
>;
