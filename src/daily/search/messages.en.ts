export default {
  'Buscar en todos los días': 'Search all days',
  'Buscar por texto o etiqueta…': 'Search by text or tag…',
  'Buscar en vista': 'Search in view',
  'Buscar en vista actual': 'Search in the current view',
  'Buscar en esta vista…': 'Search in this view…',
  'Todas las páginas': 'All pages',
  'Buscar en todas las páginas (o presioná ⌘F de nuevo)': 'Search all pages (or press ⌘F again)',
  'Buscando en todos los días…': 'Searching all days…',
  'Sin resultados para "{{query}}"': 'No results for "{{query}}"',
  'No se pudo buscar en los demás días.': 'The other days could not be searched.',
  'Más resultados': 'More results',
};
