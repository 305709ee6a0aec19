/**
 * Gives the English wording for the Notion import, with the Spanish text as the key, which must
 * match the text in the code character for character. One document and several have keys of their
 * own, since more than the number changes. The hint about creating an integration is cut in two
 * around a link: the first key ends before it and the second begins with the comma after it, so a
 * translation has to keep that order. Names in double braces, such as {{nombre}}, are filled in at
 * run time and stay untranslated.
 */
export default {
  'Importar desde Notion': 'Import from Notion',
  'Conectado a «{{nombre}}»': 'Connected to “{{nombre}}”',
  'Volver al inicio': 'Back to the start',
  'Importar páginas de Notion': 'Import pages from Notion',
  'Se importa como documentos (texto, listas, to-do, citas, código, imágenes). El token no se guarda: se usa solo durante la importación.':
    'They are imported as documents (text, lists, to-dos, quotes, code, pictures). The token isn’t kept: it is used only during the import.',
  'Esperando autorización…': 'Waiting for the authorization…',
  '⬛ Conectar con Notion': '⬛ Connect to Notion',
  'Se abre una ventana de Notion donde elegís qué páginas compartir. No necesitás tokens.':
    'A window of Notion opens, where you choose which pages to share. You need no tokens.',
  Ocultar: 'Hide',
  'Usar token de integración manual': 'Use the token of an integration',
  'Token de Notion': 'Notion token',
  'Validando…': 'Checking…',
  Validar: 'Check',
  'Creá una integración interna en': 'Create an internal integration at',
  ', compartila con tus páginas y pegá el secret.':
    ', share it with your pages and paste the secret.',
  '✓ 1 documento importado': '✓ 1 document imported',
  '✓ {{n}} documentos importados': '✓ {{n}} documents imported',
  '1 sin contenido omitido': '1 without content left out',
  '{{n}} sin contenido omitidos': '{{n}} without content left out',
  '{{n}} fallaron': '{{n}} failed',
  'Importando desde Notion…': 'Importing from Notion…',
  'No cerrés ni abandones la aplicación hasta que termine.':
    'Don’t close or leave the application until it is done.',
  páginas: 'pages',
  'Notion no acepta ese token.': 'Notion doesn’t accept that token.',
  'Notion no deja leer esa página.': 'Notion doesn’t let that page be read.',
  'Notion no responde. Probá de nuevo en unos minutos.':
    'Notion doesn’t answer. Try again in a few minutes.',
  'La conexión con Notion venció. Conectalo de nuevo.':
    'The connection with Notion has expired. Connect it again.',
};
