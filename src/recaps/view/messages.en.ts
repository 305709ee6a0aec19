export default {
  'Las palabras de esta grabación todavía no llegaron':
    'The words of this recording haven’t arrived yet',
  'El resumen se escribe solo apenas lleguen.': 'The summary writes itself as soon as they do.',
  'No se pudo leer este recap.': "This recap couldn't be read.",
  Accionables: 'Action items',
  'Partes del recap': 'Parts of the recap',
  'Volver al listado': 'Back to the list',
  Resumen: 'Summary',
  Transcripción: 'Transcript',
  Notas: 'Notes',
  '🖥 Screen Comprensión': '🖥 Screen understanding',
  'Notas y documentos escritos durante la reunión':
    'Notes and documents written during the meeting',
  'Está tardando más de lo normal. Si no aparece, cerralo y volvé a abrirlo.':
    "It's taking longer than usual. If it doesn't appear, close it and open it again.",

  'Leer resumen en voz alta': 'Read the summary aloud',
  'Leer transcripción en voz alta': 'Read the transcript aloud',
  'No hay contenido para leer': 'There is nothing to read',

  // Summary
  'Todavía no hay resumen': 'No summary yet',
  'Grabá o agregá una transcripción para poder generar el resumen.':
    'Record or add a transcript to write the summary from.',
  'Generá un resumen con IA a partir de la transcripción y tus notas. También podés escribirlo a mano.':
    'Have the AI write one from the transcript and your notes. You can also write it yourself.',
  'Generar resumen': 'Write the summary',
  'Generando el resumen…': 'Writing the summary…',
  'Generando resumen...': 'Writing the summary…',
  'Puede tardar un minuto. Podés salir del recap: sigue generándose y aparece acá.':
    'It may take a minute. You can leave the recap: it goes on being written, and appears here.',
  'Se cortó la conexión: el resumen se está terminando en segundo plano…':
    'The connection was lost: the summary is being finished in the background…',
  'Leyendo la reunión — tramo {{n}} de {{total}}': 'Reading the meeting — part {{n}} of {{total}}',
  'Otro recap está generando resumen, esperá a que termine':
    "Another recap's summary is being written, wait until it's done",

  // Whose the names in it are
  'Confirmar etiquetas': 'Confirm labels',
  '{{n}} de {{total}}': '{{n}} of {{total}}',
  'Descartar todas': 'Dismiss all',
  '← Anterior': '← Previous',
  'Siguiente →': 'Next →',
  '¿Quién es “{{name}}”?': 'Who is “{{name}}”?',
  '+ Nombre completo': '+ Full name',
  'Nombre completo…': 'Full name…',
  'Dejar así': 'Leave it',

  // Transcript and screen
  'Sin transcripción disponible': 'No transcript available',
  'Análisis de pantalla con IA cada ~30 segundos, sincronizado con la transcripción de audio':
    'AI analysis of the screen every ~30 seconds, in step with the transcript',
  'Captura {{hora}}': 'Capture {{hora}}',
  'Captura de pantalla — {{hora}}': 'Screen capture — {{hora}}',
  'Click para ver en grande': 'Click to enlarge',

  // Speakers
  Hablantes: 'Speakers',
  'Hablantes detectados': 'Speakers found',
  '· asocialos a una persona para reconocer su voz la próxima vez':
    '· link them to a person to recognize the voice next time',
  'Detectar nombres': 'Find names',
  'No se pudieron detectar los nombres.': 'The names could not be detected.',
  'Inferir los nombres desde la conversación (cuando se nombran entre sí)':
    'Work out the names from the conversation (where they name each other)',
  'Desvincular esta persona del hablante': 'Unlink this person from the speaker',
  'Voz reconocida: ¿es {{name}}? Click para confirmar la asociación':
    'Voice recognized: is it {{name}}? Click to confirm',
  'Buscar o crear persona…': 'Find or create a person…',
  'Buscar o crear… (¿{{name}}?)': 'Find or create… ({{name}}?)',
  'Asociar a {{name}}': 'Link to {{name}}',
  'Asociar a {{name}} (Atlas) y guardar su voz': 'Link to {{name}} (Atlas) and keep the voice',
  '+ Crear «{{name}}»': '+ Create “{{name}}”',
  'Crear «{{name}}» en el Atlas y asociar su voz':
    'Create “{{name}}” in the Atlas and link the voice',
  '+ Crear «{{name}}» en el Atlas': '+ Create “{{name}}” in the Atlas',
  'detectado · crear': 'found · create',
  '«{{name}}» fue detectado en la conversación pero no está en el Atlas — crear y asociar':
    '“{{name}}” was found in the conversation but is not in the Atlas — create and link',

  // One's own part
  'Analizando lo que dijiste…': 'Looking at what you said…',
  'En la transcripción': 'In the transcript',

  // Written during the meeting
  'Nadie escribió notas durante la reunión.': 'Nobody took notes during the meeting.',
  'Documentos escritos durante la reunión': 'Documents written during the meeting',
  'Documentos que se editaron mientras se grababa y hablan de lo mismo':
    'Documents that were edited during the recording and speak of the same',
  'Anotado en el Diario durante la reunión': 'Noted in the Daily during the meeting',
  'Lo que anotaste en el Diario mientras se grababa y es de esta reunión':
    'What you noted in the Daily during the recording and belongs to this meeting',
  'Ir al Diario': 'Go to the Daily',
  'Sacar de esta reunión': 'Remove from this meeting',
  'No se distinguió quién habla': 'Nobody could be told apart',
  'Las voces se oyeron muy bajo o muy poco para separarlas: acá está la transcripción sin nombres.':
    'The voices were too quiet or too brief to be separated: this is the transcript without names.',
  'Para la próxima, acercá el micrófono o grabá también el sonido de la compu. Con tu voz registrada se marca lo que decís vos.':
    'Next time, bring the microphone closer or record the computer’s sound, too. With your voice registered, what you say is marked.',
  'Mi voz': 'My voice',
};
