/**
 * English for the texts of the atlas screen, looked up by their Spanish wording, which must match
 * the calls to traducir exactly. Placeholders such as n and otra keep their names, as the callers
 * fill them by name.
 */
export default {
  'Alguien fusionó «{{n}}» con «{{otra}}»': 'Somebody merged “{{n}}” with “{{otra}}”',
  'Alguien eliminó «{{n}}»': 'Somebody deleted “{{n}}”',
  'Está en la papelera del Atlas.': 'It is in the trash of the Atlas.',
  '«{{n}}» ya no está en el Atlas.': '“{{n}}” isn’t in the Atlas any more.',
  'Ver la ficha de la etiqueta': 'See the tag’s page',
  Grafo: 'Graph',
  'Ver el Atlas como grafo': 'See the Atlas as a graph',
  'Revisa las entidades sin confirmar y propone en tanda qué fusionar, separar, confirmar o borrar. Revisás cada cambio antes de aplicarlo.':
    'Reviews unconfirmed entities and proposes in one go what to merge, split, confirm or delete. You review each change before it is applied.',
};
