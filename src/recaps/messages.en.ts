export default {
  '¿Reemplazar el resumen?': 'Replace the summary?',
  'Lo que se escribió mientras tanto quedó debajo del resumen nuevo.':
    'What was written meanwhile stands below the new summary.',
  'Alguien lo editó. El resumen nuevo ocupa el lugar de lo que escribió.':
    'Somebody edited it. The new summary takes the place of what they wrote.',
  Seguir: 'Go on',

  // Summaries
  'La IA no devolvió un resumen': 'The AI returned no summary',
  'Error al generar el resumen': 'The summary could not be written',
  'El resumen no llegó a guardarse. Probá generarlo de nuevo.':
    'The summary was never stored. Try writing it again.',

  'Generar resumen con IA': 'Write the summary with AI',
  'Análisis de contenido': 'Analysis of the content',
  palabras: 'words',
  'Contenido variado': 'Varied content',
  'Contenido moderado': 'Somewhat varied content',
  'Contenido repetitivo': 'Repetitive content',
  'Extensión del resumen': 'Length of the summary',
  Automática: 'Automatic',
  'Según lo hablado': 'By how much was said',
  Breve: 'Brief',
  'Lo esencial': 'The essentials',
  Media: 'Medium',
  'Una o dos páginas': 'One page or two',
  Completa: 'Full',
  'Sin dejar nada afuera': 'Nothing left out',
  Recomendada: 'Recommended',
  Estilo: 'Style',
  'Instrucciones adicionales': 'Additional instructions',
  'Lo que escribas acá manda sobre el estilo y la extensión elegidos.':
    'What you write here counts for more than the style and length you chose.',
  'Ej: Enfocate en las decisiones técnicas. Incluí los nombres de los sistemas mencionados…':
    'E.g.: Focus on the technical decisions. Include the names of the systems that were mentioned…',

  // Styles of summaries
  Automático: 'Automatic',
  'La estructura que mejor le quede a la reunión.': 'Whatever structure suits the meeting best.',
  Estructurado: 'Structured',
  'Por temas, con decisiones, tareas y preguntas abiertas.':
    'By subject, with decisions, tasks and open questions.',
  Narrativo: 'Narrative',
  'Lo que pasó, contado en prosa y en orden.': 'What happened, told in prose and in order.',
  Ejecutivo: 'Executive',
  'Decisiones, riesgos y próximos pasos. Para leer apurado.':
    'Decisions, risks and next steps. For somebody in a hurry.',
  Tareas: 'Tasks',
  'Sobre todo qué hay que hacer, quién y para cuándo.':
    'Mainly what there is to do, who does it and by when.',
  Daily: 'Daily',
  'Por persona: qué hizo, qué va a hacer y qué la frena.':
    'By person: what they did, what they will do and what holds them up.',
  Entrevista: 'Interview',
  'Preguntas y respuestas por tema, con citas.': 'Questions and answers by subject, with quotes.',
  Legal: 'Legal',
  'Hechos, posturas, acuerdos y obligaciones con fecha.':
    'Facts, positions, agreements and obligations with their dates.',
  Clase: 'Lecture',
  'El hilo de lo expuesto: ideas, razones, ejemplos y referencias.':
    'The line of the talk: ideas, reasons, examples and references.',
  'Diario personal': 'Journal',
  'En primera persona: qué pasó y qué queda.': 'In the first person: what happened and what stays.',
  Prédica: 'Sermon',
  'El mensaje, los pasajes en que se apoya y qué propone.':
    'The message, the passages it rests on and what it proposes.',
  Ensayo: 'Rehearsal',
  'Qué se ensayó, qué salió bien y qué hay que corregir.':
    'What was rehearsed, what went well and what to correct.',
  'Consulta clínica': 'Clinical visit',
  'Subjetivo, objetivo, evaluación y plan.': 'Subjective, objective, assessment and plan.',
  'Plantilla propia de este workspace.': "This workspace's own template.",
  'Nuevo estilo': 'New style',
  'Escribí tu propia estructura de resumen.': 'Write your own structure for summaries.',
  'Editar plantilla': 'Edit template',
  'Eliminar plantilla': 'Delete template',
  'No se pudo guardar el estilo de resumen.': 'The summary style could not be saved.',
  'Nuevo estilo de resumen': 'New summary style',
  '# [Título de la reunión]': '# [Title of the meeting]',
  '## En pocas palabras\n[2-3 oraciones: para qué se juntaron y en qué quedaron]':
    '## In a few words\n[2-3 sentences: why you met, and what you agreed on]',
  '## Temas\n- [Tema] — [qué se dijo, con el dato concreto]':
    '## Subjects\n- [Subject] — [what was said, with the figures]',
  '## Decisiones\n- [Qué se decidió] — [por qué]': '## Decisions\n- [What was decided] — [why]',
  '## Próximos pasos\n- [ ] [Acción concreta] — [responsable] [fecha si se dijo]':
    '## Next steps\n- [ ] [What has to be done] — [who does it] [date, if it was said]',
  '## Preguntas abiertas\n- [Lo que quedó sin resolver]':
    '## Open questions\n- [What is still unsettled]',
  'Editar estilo de resumen': 'Edit summary style',
  'Guardar estilo': 'Save style',
  'Nombre — ej: Minuta de directorio': 'Name — e.g.: Minutes of the board',

  // An open recap
  'No pudimos abrir este recap': "We couldn't open this recap",
  'Puede que ya no exista o que no lo compartan con vos.':
    'It may be gone, or no longer shared with you.',
  'Cargando el recap…': 'Loading the recap…',

  // The section
  Grabar: 'Record',
  'Nueva grabación': 'New recording',
  'Grabando en otro dispositivo': 'Recording on another device',
  'Se está grabando un recap en otro dispositivo de este workspace':
    'A recap is being recorded on another device of this workspace',
  'Buscar recaps…': 'Search recaps…',
  'Sin recaps': 'No recaps',
  'Grabá una reunión con el botón de micrófono.': 'Record a meeting with the microphone button.',
  'Plantillas de resumen': 'Summary templates',
  'Papelera (elementos eliminados)': 'Trash (deleted items)',
  'No se pudieron leer los recaps.': "The recaps couldn't be read.",
  'Eliminar recap': 'Delete recap',
  'Eliminar recaps': 'Delete recaps',
  'Se moverá a la papelera. Podés restaurarlo después.':
    'It goes to the trash. You can restore it later.',
  'No se pudieron eliminar algunos recaps': "Some recaps couldn't be deleted",
  'Fundir {{n}} recaps': 'Merge {{n}} recaps',
  'Se van a unir en uno solo, en orden cronológico: transcripción, comprensión de pantalla y notas quedan en una línea de tiempo continua, y el resumen y el título se recalculan. Los originales van a la papelera.':
    'They become one, in chronological order: transcript, screen descriptions and notes follow one timeline, and the summary and the title are written anew. The originals go to the trash.',
  'El merge no devolvió el recap nuevo': 'The merge returned no new recap',
  'No se pudieron fundir los recaps': 'The recaps could not be merged',
  'Select a workspace to begin': 'Select a workspace to begin',

  // What they are about
  Cronológico: 'By date',
  'Tópicos IA': 'AI topics',
  'Tópico IA': 'AI topic',
  'Cómo se ordenan los recaps': 'How the recaps are arranged',
  'Todavía no hay recaps clasificados. Grabá o esperá a que la IA los organice por proyecto y tópico.':
    'No recaps are filed yet. Record one, or wait until the AI files them by project and topic.',
  'Sugerencias ·': 'Suggestions ·',
  'Crear {{tipo}} y asociar': 'Create {{tipo}} and link it',
  'Descartar sugerencia': 'Dismiss suggestion',

  // The list
  'Todos los recaps': 'All recaps',
  '1 recap': '1 recap',
  'más nuevo primero': 'newest first',
  '{{series}} series · {{sueltos}} sin serie': '{{series}} series · {{sueltos}} in no series',
  'Filtrando por': 'Filtering by',
  'Sin recaps para esta faceta.': 'No recaps for this facet.',
  'Sin recaps todavía': 'No recaps yet',
  'Grabá tu primera reunión: vuelve transcrita y resumida.':
    'Record your first meeting: it comes back transcribed and summed up.',
  'Sin resultados': 'No results',
  'Sin serie': 'No series',
  'Recaps sueltos, aún sin serie asignada': 'Single recaps, in no series yet',
  Guardando: 'Saving',
  Serie: 'Series',
  'Serie recurrente': 'Recurring series',
  grabando: 'recording',
  '1 seleccionado': '1 selected',
  '{{n}} seleccionados': '{{n}} selected',
  'Cancelar selección': 'Cancel selection',
  Mergear: 'Merge',
  'Elegí 2 recaps o más para fundirlos': 'Choose 2 recaps or more to merge them',
  'Los recaps compartidos con vos no se pueden fundir':
    "Recaps that are shared with you can't be merged",
  'Ese recap se está grabando ahora': 'That recap is being recorded now',
  'La lista cambió: recargá para volver a intentar': 'The list has changed: reload to try again',
  'Hay otro recap en el medio: sólo se funden recaps uno tras otro':
    'There is another recap in between: only recaps that follow each other can be merged',
  'Fundir en un solo recap, en orden cronológico': 'Merge into one recap, in chronological order',
  'Ver y gestionar los {{n}} accionables pendientes de este día':
    "See and handle this day's {{n}} pending action items",
  'Ver los accionables de este día': "See this day's action items",
  'Ver este día en el calendario': 'See this day in the calendar',
  'Tiene análisis de pantalla (Screen Comprensión)': 'Has screen descriptions',
  'Tiene notas escritas a mano': 'Has notes taken by hand',
  'Se reconoció tu voz (Mi voz)': 'Your voice was recognized (My voice)',
  '1 task salió de este recap': '1 task came out of this recap',
  '{{n}} tasks salieron de este recap': '{{n}} tasks came out of this recap',
  '1 accionable pendiente de convertir en task': '1 action item waiting to become a task',
  '{{n}} accionables pendientes de convertir en task': '{{n}} action items waiting to become tasks',

  // Where recordings can be made
  'Grabá tus reuniones con la app de escritorio': 'Record your meetings with the desktop app',
  'Desde el navegador no se puede capturar el audio de la compu. Con la app, cada reunión queda grabada y resumida sola.':
    "A browser can't capture the computer's sound. With the app, each meeting is recorded and summarized by itself.",
  'Graba tu micrófono y el audio de Meet, Zoom o Teams.':
    'Records your microphone and the sound of Meet, Zoom or Teams.',
  'Entiende lo que se ve en pantalla y lo suma al recap.':
    'Understands what is on the screen and adds it to the recap.',
  'A los minutos tenés el resumen y los accionables, listos para confirmar.':
    'Minutes later you have the summary and the action items, ready to confirm.',
  '¿Preferís el teléfono?': 'Prefer the phone?',
  'Escaneá el código: en iPhone abre la App Store y en Android, la página de descarga.':
    'Scan the code: on an iPhone it opens the App Store, on Android the download page.',
  'Todavía no hay recaps clasificados.': 'No recaps have been classified yet.',
};
