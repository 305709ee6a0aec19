export default {
  IA: 'AI',
  'IA · Documento': 'AI · Document',
  'No disponible con texto seleccionado': 'Not available with text selected',
  'El documento está vacío: generá contenido primero':
    'The document is empty: generate content first',
  'Editando texto seleccionado': 'Editing the selected text',
  'Editando todo el documento': 'Editing the whole document',

  'Arreglar formato': 'Fix the format',
  'Convierte el markdown en crudo a formato real y ordena la estructura (sin cambiar el contenido)':
    'Turns raw Markdown into real formats and puts the structure in order (without changing the content)',
  'Qué querés hacer con este texto': 'What you want done with this text',
  'Qué querés hacer con este texto… (⌘+Enter para enviar)':
    'What do you want done with this text… (⌘+Enter to send)',
  'Buscar y completar': 'Search and complete',
  Enviar: 'Send',
  'El documento está vacío: usá Generar para escribirlo.':
    'The document is empty: use Generate to write it.',
  'Ese texto ya no está en el documento: copiá el nuevo y pegalo donde va.':
    'That text is no longer in the document: copy the new one and paste it where it belongs.',

  'Completar con información del workspace': 'Complete with information of the workspace',
  'La IA va a buscar lo que pasó y sumarlo al documento. Sólo agrega lo que encuentre, no inventa.':
    'The AI will look for what happened and add it to the document. It adds only what it finds and makes nothing up.',
  'Que la IA busque en tu workspace lo que pasó y lo sume al texto.':
    'Have the AI look in your workspace for what happened and add it to the text.',
  'Lo prendí porque tu pedido necesita datos del workspace. Destildalo si no querés.':
    "I turned it on because your request needs data of the workspace. Untick it if you don't want that.",
  Calendario: 'Calendar',

  'Contexto a incluir': 'Context to include',
  Extensión: 'Length',
  Tipo: 'Type',
  'Documentos hijos': 'Child documents',
  'Archivos adjuntos (PDF, Word, Excel, CSV, imágenes)':
    'Attached files (PDF, Word, Excel, CSV, images)',
  Conciso: 'Concise',
  Balanceado: 'Balanced',
  Completo: 'Full',
  '~200 palabras': '~200 words',
  '~600 palabras': '~600 words',
  'Sin límite': 'No limit',
  Brief: 'Brief',
  Unificar: 'Merge',
  Acciones: 'Actions',
  'Guía de estudio': 'Study guide',
  'Conceptos, definiciones y qué conviene recordar.': 'Concepts, definitions and what to remember.',
  'Preguntas de repaso': 'Review questions',
  'Preguntas y respuestas para autoevaluarte.': 'Questions and answers to test yourself.',
  'Puntos clave de cada documento hijo.': 'Key points of each child document.',
  'Fusiona todo el árbol en un único doc.': 'Merges the whole tree into one doc.',
  Índice: 'Index',
  'Estructura jerárquica del árbol.': 'The hierarchy of the tree.',
  'Tareas y compromisos de los hijos.': 'Tasks and commitments of the children.',
  'Tipo propio de este workspace.': "This workspace's own type.",
  'Nuevo tipo': 'New type',
  'Escribí tu propia estructura.': 'Write your own structure.',
  'Editar tipo': 'Edit type',
  'Eliminar tipo': 'Delete type',
  'Instrucción adicional': 'Additional instruction',
  '(opcional)': '(optional)',
  'Ej: Enfocate en los riesgos. Usá tono ejecutivo…':
    'E.g.: Focus on the risks. Use an executive tone…',
  Generar: 'Generate',
  'Generando…': 'Generating…',
  'Error al generar contenido': 'The content could not be generated',

  'Nuevo tipo de documento': 'New type of document',
  '# [Título del documento]': '# [Title of the document]',
  '## De qué se trata\n[2-3 oraciones: qué cubre este documento y de qué material sale]':
    '## What it is about\n[2-3 sentences: what this document covers, and what it draws on]',
  '## Estado actual\n- [Tema] — [dónde está parado, en una oración densa]':
    '## Where things stand\n- [Subject] — [where it stands, in one dense sentence]',
  '## Definiciones y acuerdos\n→ [Qué quedó definido y de qué documento sale]':
    '## Definitions and agreements\n→ [What was settled, and which document says so]',
  '## Puntos abiertos\n- [Lo que todavía no está resuelto]':
    '## Open points\n- [What is still unsettled]',
  '## Próximos pasos\n- [ ] [Acción concreta] — [Responsable] [fecha si aparece]':
    '## Next steps\n- [ ] [What has to be done] — [who does it] [date, if there is one]',
  'Editar tipo de documento': 'Edit type of document',
  'Nombre — ej: Informe para el cliente': 'Name — e.g.: Report for the client',
  'Escribí la estructura con markdown:': 'Write the structure with Markdown:',
  'para el título,': 'for the title,',
  'para secciones,': 'for sections,',
  'para bullets. Entre corchetes va la indicación de qué poner en cada parte.':
    'for bullets. In brackets goes what to put in each part.',
  Estructura: 'Structure',
  '— se precarga en el campo de abajo al elegir este tipo, y la podés editar antes de generar. Es el tono y el foco; la estructura ya está arriba.':
    '— it fills the field below when this type is chosen, and you can edit it before generating. It is the tone and the focus; the structure is above.',
  'Ej: Tono ejecutivo. Enfocate en riesgos y en lo que bloquea. Nada de relato cronológico.':
    'E.g.: Executive tone. Focus on risks and on what blocks. No chronological account.',
  'Guardar tipo': 'Save type',
  'No se pudo guardar el tipo de documento.': 'The type of document could not be saved.',

  'Reescritura con IA': 'AI rewrite',
  Original: 'Original',
  'Reescribiendo…': 'Rewriting…',
  Reescrito: 'Rewritten',
  'Buscando en el workspace…': 'Searching the workspace…',
  'Buscando en tu workspace…': 'Searching your workspace…',
  'Escribiendo con lo que encontré…': 'Writing with what I found…',
  '{{n}} día de Diario': '{{n}} day of notes',
  '{{n}} días de Diario': '{{n}} days of notes',
  '{{n}} evento': '{{n}} event',
  '{{n}} eventos': '{{n}} events',
  '{{n}} documento': '{{n}} document',
  '{{n}} documentos': '{{n}} documents',
  '{{n}} pasaje relacionado': '{{n}} related passage',
  '{{n}} pasajes relacionados': '{{n}} related passages',
  'Sin datos del período': 'No data for the period',
  Con: 'With',
  'Del {{desde}} al {{hasta}}': 'From {{desde}} to {{hasta}}',
  'No encontré nada en el workspace para ese período: sólo voy a trabajar con el texto.':
    'I found nothing in the workspace for that period: I will work with the text alone.',
  'Copiar el texto generado sin aplicar el cambio':
    'Copy the generated text without applying the change',
  'Lo que se escribió mientras tanto quedó junto al texto nuevo.':
    'What was written meanwhile is beside the new text.',
  'El texto anterior quedó en el historial de versiones.':
    'The previous text is in the version history.',
  'El texto anterior no se pudo guardar en el historial.':
    'The previous text could not be kept in the history.',
};
