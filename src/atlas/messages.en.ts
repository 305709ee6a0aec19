/**
 * Gives the English for the atlas's Spanish texts. The key is the Spanish wording itself, as code
 * passes it to `traducir`, so both have to change together. A placeholder such as {{que}} must
 * stand unchanged in both.
 */
export default {
  'Proveedor de': 'Supplier of',
  'Cliente de': 'Client of',
  'Socio de': 'Partner of',
  'Seleccioná una etiqueta': 'Choose a tag',
  'Elegí una etiqueta de la lista para ver sus detalles, relaciones y menciones.':
    'Choose a tag of the list to see its details, relations and mentions.',
  'No se pudo leer el Atlas.': 'The Atlas couldn’t be read.',
  'No se pudo leer lo que tiene esta etiqueta.': 'What this tag has couldn’t be read.',
  'No se pudo cambiar la relación.': 'The relation couldn’t be changed.',
  'Todavía no aparece en ningún lado.': 'Nothing names it yet.',
  Conexiones: 'Connections',
  Equipo: 'Team',
  Subárea: 'Subarea',
  Área: 'Area',
  Artefactos: 'Artifacts',
  'cambia: {{que}}': 'changes: {{que}}',
};
