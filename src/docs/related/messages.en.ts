export default {
  Relacionados: 'Related',
  'Escrito en': 'Written in',
  'Se editó mientras se grababan estas reuniones, y habla de lo mismo':
    'It was edited while these meetings were recorded, and is about the same',
  'No se pudo sacar de la reunión.': 'Couldn’t take it out of the meeting.',

  'Referenciado en el contenido': 'The text refers to it',
  'No referenciado': 'No text refers to it',
  'No referenciado — arrastralo al contenido para referenciarlo':
    'No text refers to it — drag it into the text for a reference',
  'Usado en el contenido de este documento': 'Used in the text of this document',
  'No está usado en el contenido — se puede borrar': 'Not used in the text — it can be deleted',
  'Abrir en browser': 'Open in the browser',
  'Copiar URL': 'Copy the URL',
  'Leer en voz alta': 'Read aloud',
};
