export default {
  'WhatsApp y Telegram': 'WhatsApp and Telegram',
  'Te avisamos por {{canales}} a esa hora': "We'll tell you through {{canales}} at that time",
  'Te avisamos con una notificación o por mail a esa hora':
    "We'll tell you with a notification or by mail at that time",

  'No se pudo cargar el documento.': 'The document could not be loaded.',
  'No se pudo cargar el documento: {{error}}': 'The document could not be loaded: {{error}}',
  'error desconocido': 'unknown error',
  'Elemento eliminado': 'Deleted item',
};
