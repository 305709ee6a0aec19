/**
 * Gives the English wording for the Spanish sentences that the importing code passes to traducir.
 * A key has to match its call letter by letter, accents and full stop included, so a sentence
 * changed there has to be changed here too.
 */
export default {
  Diagrama: 'Diagram',
  'El archivo no parece un diagrama de draw.io válido.':
    "The file doesn't look like a valid draw.io diagram.",
  'No se encontró el diagrama dentro del archivo draw.io.':
    'No diagram was found in the draw.io file.',
  'Formato de diagrama no soportado.': 'Unsupported diagram format.',
  'El archivo de diagrama de texto está vacío.': 'The text diagram file is empty.',
  'No se pudo interpretar el diagrama de texto.': "The text diagram couldn't be understood.",
  'El archivo de escena no es un JSON válido.': "The scene file isn't valid JSON.",
  'El archivo de escena no tiene elementos.': 'The scene file has no elements.',
  'El diagrama de draw.io no tiene formas reconocibles para importar.':
    'The draw.io diagram has no recognizable shapes to import.',
};
