export default {
  'No se pudo generar la wiki.': 'The wiki couldn’t be written.',
  Wiki: 'Wiki',
  'Generar wiki': 'Write the wiki',
  'Escribiendo…': 'Writing…',
  'Todavía no hay material asociado a esta entidad, así que no hay nada que escribir. Aparece en documentos o recaps y la wiki se arma sola.':
    'There is no material about this yet, so there is nothing to write. Once it appears in documents or recaps, the wiki writes itself.',
  'hay material nuevo': 'there is new material',
  'Actualizada el {{fecha}}': 'Updated on {{fecha}}',
  Regenerar: 'Write anew',
  'Reescribiendo…': 'Rewriting…',
  'Leer entera': 'Read all of it',
  Fuentes: 'Sources',
  'Nota del día': 'Daily note',
  fuente: 'source',
  fuentes: 'sources',
  'Se escribe sola': 'It writes itself',
  'Se escribe sola con lo que aparece de esta entidad.':
    'It writes itself out of what there is about this.',
};
