export default {
  '¿Hacemos un tour rápido?': 'Shall we take a quick tour?',
  'Te muestro cómo funciona Quorvanelle en un par de minutos: daily note, tareas, calendario, Atlas y más. Podés saltarlo cuando quieras.':
    'I will show you how Quorvanelle works in a couple of minutes: daily note, tasks, calendar, Atlas and more. You can skip it whenever you like.',
  'Empezar tour': 'Start the tour',
  'Primeros pasos': 'First steps',
  '{{n}} de {{total}} completados': '{{n}} of {{total}} done',
  'Ver los pasos': 'Show the steps',
  'Onboarding ·': 'Onboarding ·',
  'Saltar tour': 'Skip the tour',
  '¡Detectado! Listo este paso.': 'Got it! This step is done.',

  'Escribí en tu Daily Note': 'Write in your Daily Note',
  'Escribís libre, como pensás, y la IA extrae tareas, personas y fechas por vos.':
    'Write freely, as you think, and AI picks out tasks, people and dates for you.',
  'Escribí esa línea en el día de hoy': 'Write that line in today’s note',
  'Ya la escribí': 'I wrote it',
  'Completalo por mí': 'Write it for me',

  'El panel de Inteligencia': 'The Intelligence panel',
  'A la derecha del Daily Note aparece el': 'To the right of the Daily Note is the',
  'panel de Inteligencia': 'Intelligence panel',
  ': ahí ves lo que la IA detectó — la tarea, la persona (':
    ': there you see what AI found, which is the task, the person (',
  '), el lugar/organización (': '), the place or organization (',
  ') y el': ') and the',
  cuándo: 'when',
  'a la tarde': 'in the afternoon',
  'Tomás Ibarra va a tomar un café a la tarde en Café Lantana':
    'Tomás Ibarra will send the menu of Café Lantana in the afternoon',
  'Lo vi': 'I see it',

  'Sumá la persona al Atlas': 'Add the person to the Atlas',
  'Guardala como': 'Save them as a',
  'en tu Atlas — así todo lo que la mencione se conecta solo.':
    'in your Atlas, and everything that mentions them connects by itself.',
  'Hacé click en': 'Click on',
  'Persona agregada': 'Person added',

  'Tu día se cierra solo': 'Your day closes by itself',
  'Al final del día': 'At the end of the day it',
  'se cierra solo': 'closes by itself',
  'y lo que detectó en la nota se vuelve tareas.': 'and what it found in the note becomes tasks.',
  'Si querés cerrarlo antes, hacelo vos desde acá. Si después querés cambiar algo de un día anterior, lo reabrís.':
    'To close it earlier, do it from here. To change something of a past day later, reopen it.',

  'Tus tareas, ya ordenadas': 'Your tasks, already in order',
  'Acá está la tarea que salió de tu nota.': 'Here is the task that came out of your note.',
  En: 'In',
  'cada columna es un grupo; agrupado': 'each column is a group; grouped',
  'Por Personas': 'By people',
  'vas a ver la tarea bajo': 'you see the task under',
  'Cambiá el agrupado a Persona (arriba a la izquierda)':
    'Change the grouping to Person (top left)',

  'Llevala al Calendario': 'Take it to the Calendar',
  'está tu tarea. No hace falta cerrar el día para agendarla.':
    'is your task. You can schedule it without closing the day.',
  'Conectá tus calendarios de': 'Connect your calendars from',
  o: 'or',
  ': sus eventos se ven acá mismo, junto a tu calendario de Quorvanelle.':
    ': their events show right here, next to your Quorvanelle calendar.',
  'Arrastrá la tarea a un día del calendario': 'Drag the task to a day of the calendar',
  Ubicada: 'Done',

  '¿Qué es un Recap?': 'What is a Recap?',
  'Grabás una reunión y te la devuelve': 'Record a meeting and get it back',
  resumida: 'summarized',
  ', con las': ', with its',
  'listas para crear.': 'ready to create.',
  '1 · Grabás': '1 · You record',
  'Apretás Grabar y la app escucha la reunión, también el audio de la compu. Podés tomar notas mientras.':
    'Press Record and the app listens to the meeting, and to the sound of your computer. You can take notes meanwhile.',
  '2 · Te llega el recap': '2 · You get the recap',
  'Al cortar, la IA transcribe y arma el resumen: qué se habló y qué se decidió.':
    'When you stop, AI transcribes it and writes the summary: what was said and what was decided.',
  '3 · Accionables → tareas': '3 · Action items → tasks',
  'Los pendientes que salieron de la charla. Prendés los que valen y se vuelven tareas.':
    'What the conversation left to do. Switch on what matters and it becomes tasks.',

  'Memory · Documentos': 'Memory · Documents',
  'Tus escritos largos, en un árbol. Se editan en equipo y en vivo.':
    'Your longer texts, in a tree. Your team edits them together, live.',
  '¿Qué es un Canvas?': 'What is a Canvas?',
  'Un lienzo infinito para pensar en el espacio: cajas, flechas y notas.':
    'An infinite canvas to think in space: boxes, arrows and notes.',

  'El Atlas: todo conectado': 'The Atlas: everything connected',
  'Cada persona tiene su ficha con las': 'Each person has a page with the',
  'y las': 'and the',
  notas: 'notes',
  'donde aparece, enlazadas solas.': 'that mention them, linked by themselves.',
  Genial: 'Great',

  'Tu actividad, resumida en un reporte.': 'Your activity, summed up in a report.',
  'Te puede llegar por email, diario o semanal.': 'You can get it by email, daily or weekly.',
  'Programar digests diarios →': 'Schedule daily digests →',
  '¡Terminé! 🎉': 'Finished! 🎉',
};
