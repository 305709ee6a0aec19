export default {
  'Plantillas de summary recaps': 'Templates of recap summaries',
  'La estructura con la que querés que se escriban tus resúmenes de recap. Se elige al resumir una grabación, junto a las que vienen por defecto.':
    'The structure that your recap summaries are to be written in. It is chosen when a recording is summarized, beside those that come with the application.',
  'Plantillas de generación de documento': 'Templates of generated documents',
  'La estructura con la que querés que se escriban los documentos que genera la IA a partir de un árbol. Se eligen en el editor, junto a las cuatro que vienen por defecto. Cada una puede traer su propia instrucción, que se precarga al elegirla y podés editar antes de generar.':
    'The structure that documents are to be written in which the AI makes from a tree. They are chosen in the editor, beside the four that come with the application. Each may bring an instruction of its own, which is filled in when it is chosen and can be edited before generating.',
  'Con instrucción propia.': 'With an instruction of its own.',
  'Nueva plantilla': 'New template',
  'Escribí la tuya, partiendo de un ejemplo.': 'Write your own, starting from an example.',
  'Guardar plantilla': 'Save template',
  'Nueva plantilla de resumen': 'New summary template',
  'Nombre — ej: Minuta para el cliente': 'Name — e.g.: Minutes for the client',
  '— se precarga en el editor al elegir este tipo, y se puede editar antes de generar. Es el tono y el foco; la estructura ya está arriba.':
    '— it is filled in in the editor when this kind is chosen, and can be edited before generating. It is the tone and the focus; the structure stands above.',
};
