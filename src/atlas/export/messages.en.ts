/**
 * English texts of the export button, keyed by the Spanish ones given to `traducir`.
 */
export default {
  'Exportar todo (.zip): documentos, recaps, tareas, hitos, daily notes y relaciones':
    'Export everything (.zip): documents, recaps, tasks, milestones, daily notes and relations',
  'No se pudo exportar el ZIP. Probá de nuevo.': 'The ZIP couldn’t be exported. Try again.',
};
