/**
 * Maps the Spanish texts of the relations screens to English ones. The Spanish text is itself the
 * key, so a change of wording, accent or punctuation where it is used has to be made here too.
 * Case counts: 'Padre' and 'padre' are two entries. Names in double braces are filled in by the
 * caller and must stay the same on both sides: with juntas 9, total 10 and otro Web it reads “9 of
 * its 10 meetings were with Web”.
 */
export default {
  'Agregar relación del tipo:': 'Add a relation of the type:',
  'Sin relaciones detectadas': 'No relations found',
  Mapa: 'Map',
  'Abrir en el grafo': 'Open in the graph',
  'Ver menos': 'See less',
  'Ver todas': 'See all',
  'Abrir la nota del día': 'Open the day’s note',
  '¿Es parte de otro proyecto?': 'Is it part of another project?',
  'Casi todas las reuniones de uno fueron con el otro. Guardalo si de verdad es parte.':
    'Nearly all meetings of one were with the other. Save it if it really is a part.',
  'parece parte de': 'seems to be part of',
  '{{juntas}} de sus {{total}} reuniones fueron con {{otro}} (últimos 90 días)':
    '{{juntas}} of its {{total}} meetings were with {{otro}} (last 90 days)',
  'No sugerir más': 'Don’t suggest again',
  No: 'No',
  'Tipo de relación': 'Type of relation',
  'Quitar relación': 'Remove the relation',
  'Heredada del proyecto padre': 'Inherited from the parent project',
  'Relación guardada': 'Saved relation',
  Padre: 'Parent',
  'Sub-proyectos': 'Sub-projects',
  Sugeridas: 'Suggested',
  'Detectadas por la IA. Guardá las que valgan la pena con el tilde.':
    'Found by the AI. Save those worth it with the tick.',
  'Juntas en {{n}} textos, {{veces}} veces más de lo esperado':
    'Together in {{n}} texts, {{veces}} times more than expected',
  'Sugerencia IA': 'AI suggestion',
  'Guardar relación': 'Save the relation',
  padre: 'parent',
  'Buscar proyecto padre…': 'Search for a parent project…',
  'sub-proyecto': 'sub-project',
  'Buscar sub-proyecto…': 'Search for a sub-project…',
};
