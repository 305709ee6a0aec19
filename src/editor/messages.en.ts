export default {
  'WhatsApp y Telegram': 'WhatsApp and Telegram',
  'Te avisamos por {{canales}} a esa hora': "We'll tell you through {{canales}} at that time",
  'Te avisamos con una notificación o por mail a esa hora':
    "We'll tell you with a notification or by mail at that time",
  'Sólo marca el renglón, sin aviso': 'Only marks the line, without a notice',

  'No se pudo cargar el documento.': 'The document could not be loaded.',
  'No se pudo cargar el documento: {{error}}': 'The document could not be loaded: {{error}}',
  'Sin conexión con el servidor: por ahora sólo se puede leer.':
    'No connection to the server: for now you can only read.',
  'Este texto tiene algo nuevo. Recargá la página para seguir escribiendo.':
    'This text has something new in it. Reload the page to go on writing.',
  'Lo último que escribiste todavía no se guardó. Se guarda solo al reconectar.':
    'What you wrote last isn’t saved yet. It saves itself once the connection is back.',
  Alguien: 'Someone',
  '1 falta de ortografía': '1 misspelt word',
  '{{n}} faltas de ortografía': '{{n}} misspelt words',
  'Corrigiendo…': 'Correcting…',
  Corregir: 'Correct',
  'Error al cargar el documento.': 'The document could not be shown.',
  'Error al cargar el documento: {{error}}': 'The document could not be shown: {{error}}',
  'error desconocido': 'unknown error',
  'Acá entra sólo texto. Las imágenes y los archivos van en un documento.':
    'Only text fits here. Pictures and files go into a document.',
  'Las imágenes no se pegaron: están sólo en el otro programa. Copialas de a una o arrastrá el archivo.':
    'The pictures weren’t pasted: they are only in the other program. Copy them one by one, or drag the file here.',
  'De un canvas se pegan acá sólo los textos. En un documento, el dibujo entra copiado como PNG.':
    'From a canvas, only the texts are pasted here. Into a document, paste the drawing copied as a PNG.',
  Texto: 'Text',
  'Alt+F10: formato. Escape y después Tab: salir del texto.':
    'Alt+F10: formatting. Escape and then Tab: leave the text.',
  '{{nombre}}, {{clase}}: {{tecla}} lo escribe, Escape lo deja.':
    '{{nombre}}, {{clase}}: {{tecla}} writes it, Escape leaves it.',
  'Elemento eliminado': 'Deleted item',
  'Sin resultados': 'No results',

  'Anterior (Shift+Enter)': 'Previous (Shift+Enter)',
  'Siguiente (Enter)': 'Next (Enter)',
  'Buscar y reemplazar (⌘H)': 'Find and replace (⌘H)',
  Replace: 'Replace',
  'Reemplazar por…': 'Replace with…',
  'Reemplazar este (Enter)': 'Replace this one (Enter)',
  Reemplazar: 'Replace',
  'Reemplazar todos': 'Replace all',
  'Todos ({{total}})': 'All ({{total}})',

  palabra: 'word',
  palabras: 'words',
  carácter: 'character',
  caracteres: 'characters',
  Subiendo: 'Uploading',
  'Error al subir archivo': 'The file could not be uploaded',

  'Marcar como': 'Mark as',
  Tarea: 'Task',
  Recordatorio: 'Reminder',
  'Ya hecho': 'Already done',
  Decisión: 'Decision',
  'Queda declarada como pendiente, sin depender de la IA':
    'Declared as pending, without leaving it to the AI',
  'Algo que ya pasó: se entregó, se cerró, salió':
    'Something that has happened: delivered, closed, released',
  'Algo que se decidió y desde ahora vale': 'Something decided, which holds from now on',
  Avanzado: 'Advanced',
  'Diagrama Mermaid': 'Mermaid diagram',
  'Flowchart, secuencia, Gantt, etc.': 'Flowchart, sequence, Gantt, etc.',
  'Fórmula matemática': 'Math formula',
  'Se dibuja a partir de LaTeX': 'Drawn from LaTeX',

  'Texto del diagrama': 'Text of the diagram',
  MERMAID: 'MERMAID',
  sintaxis: 'syntax',
  Renderizar: 'Render',
  'Renderizando…': 'Rendering…',
  '⚠ Error de Mermaid:': '⚠ Mermaid error:',
  'No se pudo renderizar el diagrama': 'The diagram could not be rendered',
  'Click para editar · arrastrá el borde para redimensionar':
    'Click to edit · drag the edge to resize',
  Redimensionar: 'Resize',
  'Fórmula en LaTeX': 'Formula in LaTeX',
  'Expresión LaTeX, e.g. \\frac{a}{b}': 'LaTeX expression, e.g. \\frac{a}{b}',
  'Doble clic para editar': 'Double-click to edit',
  'Bloque matemático vacío — clic para editar': 'Empty math block — click to edit',
  'Error al renderizar LaTeX': 'LaTeX could not be rendered',

  'Abrir archivo': 'Open file',
  'Reescribir con IA': 'Rewrite with AI',
  'Seleccioná texto para crear etiqueta': 'Select text to make a tag',
  'Guardar "{{texto}}" como etiqueta': 'Save "{{texto}}" as a tag',
  'Guardar como {{tipo}}': 'Save as {{tipo}}',

  'Tópico IA': 'AI topic',
  'sin confirmar': 'unconfirmed',
  'Sin confirmar: la nombraste en {{dias}} días. Elegirla la confirma.':
    'Unconfirmed: you named it on {{dias}} days. Choosing it confirms it.',
  'graph TD\n  A[Inicio] --> B{¿Decisión?}\n  B -->|Sí| C[Hacer esto]\n  B -->|No| D[Hacer aquello]':
    'graph TD\n  A[Start] --> B{Decision?}\n  B -->|Yes| C[Do this]\n  B -->|No| D[Do that]',
};
