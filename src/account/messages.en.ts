export default {
  // Signing in
  'Iniciar sesión': 'Sign in',
  'Entrá a tu cuenta de Quorvanelle': 'Welcome back to Quorvanelle',
  Email: 'Email',
  Contraseña: 'Password',
  '¿Te olvidaste la contraseña?': 'Forgot your password?',
  'Entrando…': 'Signing in…',
  'o seguí con': 'or continue with',
  'Continuar con Google': 'Continue with Google',
  'Continuar con Apple': 'Continue with Apple',
  'Conectando…': 'Connecting…',
  'Seguí en el navegador que se abrió. Cuando termines, volvés acá solo.':
    'Continue in the browser that just opened. When you finish, you will be back here by yourself.',
  '¿No tenés cuenta?': "Don't have an account?",
  'Creá una': 'Create one',
  'Entrá con tu email': 'Sign in with your email',
  '← Volver': '← Back',

  'Magic Link': 'Magic Link',
  'Te mandamos un link para entrar, a tu mail': "We'll email you a link to sign in",
  'Enviar el link': 'Send the link',
  'Enviando…': 'Sending…',
  '← Volver a entrar con contraseña': '← Sign in with a password instead',
  'Revisá tu mail': 'Check your email',
  'Te mandamos un link para entrar a': 'We sent a sign-in link to',
  'Tocá el link del mail y entrás al instante, sin contraseña.':
    "Tap the link in the email and you're in at once, no password needed.",
  'Volver al ingreso': 'Back to sign-in',

  'Verificación en dos pasos': 'Two-step verification',
  'Abrí tu app de autenticación y escribí el código de 6 dígitos.':
    'Open your authenticator app and enter the 6-digit code.',
  'Código de verificación': 'Verification code',
  Verificar: 'Verify',
  'Verificando…': 'Verifying…',
  '¿Perdiste el teléfono? Escribí acá uno de tus códigos de recuperación.':
    'Lost your phone? Enter one of your recovery codes here.',

  'Conectá Quorvanelle': 'Connect Quorvanelle',
  'Entrá o creá tu cuenta gratis. Después autorizás el acceso y volvés a tu chat.':
    'Sign in or create a free account. Then you authorize access and return to your chat.',
  'Cómo se conecta': 'How to connect',
  'Tu cuenta': 'Your account',
  Autorizar: 'Authorize',
  Listo: 'Done',
  'Crear cuenta gratis con tu email': 'Create a free account with your email',
  'Ya tengo cuenta con email': 'I already have an account with email',

  // Beside the forms
  'Te damos la bienvenida a tu Quorvanelle': 'Welcome to your Quorvanelle',
  'Tu espacio de conocimiento personal, simple.': 'Your personal knowledge space, made simple.',
  'Ordená tus ideas al instante': 'Organize your ideas in an instant',
  'Encontrá lo que necesitás, cuando lo necesitás': 'Find what you need, when you need it',
  'Armá tu base de conocimiento sin esfuerzo': 'Build your knowledge base without effort',
  'Tu Quorvanelle, adentro de tu IA': 'Your Quorvanelle, inside your AI',
  'Claude, ChatGPT o Gemini te contestan con tus recaps, tus tareas y tus notas.':
    'Claude, ChatGPT or Gemini answer you with your recaps, your tasks and your notes.',
  'Preguntale qué se decidió en una reunión': 'Ask it what was decided in a meeting',
  'Anota tareas y recordatorios por vos': 'It writes down tasks and reminders for you',
  'Se conecta en un minuto, gratis': 'Connects in a minute, free',
  'Instalar la app': 'Install the app',
  'Para tenerla como app:': 'To keep it as an app:',
  'Compartir → Agregar a inicio': 'Share → Add to Home Screen',
  'Descargar para macOS (v{{version}})': 'Download for macOS (v{{version}})',
  'Si macOS bloquea la app:': 'If macOS blocks the app:',
  'clic derecho → Abrir': 'right-click → Open',
  'o System Settings → Privacy & Security →': 'or System Settings → Privacy & Security →',
  'Descargar para Windows (v{{version}})': 'Download for Windows (v{{version}})',
  'Si Windows muestra SmartScreen:': 'If Windows shows SmartScreen:',
  'Más información → Ejecutar de todas formas': 'More info → Run anyway',

  'Estás en el navegador de {{app}}': "You're in {{app}}'s browser",
  'Estás en el navegador de otra app': "You're in another app's browser",
  'Desde acá Google no deja entrar con tu cuenta. Abrilo en Chrome, o seguí con tu email.':
    "Google doesn't let you sign in from here. Open this page in Chrome, or continue with your email.",
  'Desde acá Google no deja entrar con tu cuenta. Tocá ··· y «Abrir en el navegador», o seguí con tu email.':
    "Google doesn't let you sign in from here. Tap ··· and “Open in browser”, or continue with your email.",
  'Abrir en Chrome': 'Open in Chrome',

  // Signing up
  'Crear cuenta': 'Create account',
  'Gratis, en un minuto': 'Free, in a minute',
  'Tu nombre': 'Your name',
  'Al menos 8 caracteres, con mayúsculas, minúsculas y números':
    'At least 8 characters, with capitals, lower case and numbers',
  'Repetí la contraseña': 'Repeat the password',
  'Creando la cuenta…': 'Creating the account…',
  'o creala con': 'or create it with',
  '¿Ya tenés cuenta?': 'Already have an account?',
  Entrá: 'Sign in',
  '¡Cuenta creada!': 'Account created!',
  'La cuenta está creada': 'The account is created',
  'Revisá tu mail para confirmar': 'Check your email to confirm',
  'Revisá tu mail para confirmar la cuenta': 'Check your email to confirm the account',
  'Te mandamos un link de confirmación a': 'We sent a confirmation link to',
  'En un momento te llevamos…': 'One moment, we are taking you there…',

  'Escribí tu nombre': 'Enter your name',
  'El nombre tiene que tener al menos 2 letras': 'The name must have at least 2 letters',
  'Escribí tu email': 'Enter your email',
  'Ese email no parece válido': "That email doesn't look valid",
  'Escribí una contraseña': 'Enter a password',
  'La contraseña tiene que tener al menos 6 caracteres':
    'The password must have at least 6 characters',
  'La contraseña tiene que tener al menos 8 caracteres':
    'The password must have at least 8 characters',
  'La contraseña tiene que tener minúsculas': 'The password must have lower-case letters',
  'La contraseña tiene que tener mayúsculas': 'The password must have capital letters',
  'La contraseña tiene que tener números': 'The password must have numbers',
  'Las contraseñas no coinciden': "The passwords don't match",

  // Terms
  'Leí y acepto los': 'I have read and accept the',
  'Términos y Condiciones': 'Terms and Conditions',
  'y la': 'and the',
  'Política de privacidad': 'Privacy Policy',
  'Tenés que aceptar los Términos y la Política de privacidad para crear la cuenta.':
    'You have to accept the Terms and the Privacy Policy to create the account.',
  'Tenés que aceptar los Términos y la Política de privacidad para continuar.':
    'You have to accept the Terms and the Privacy Policy to continue.',
  'Antes de seguir': 'Before you go on',
  'Tu cuenta se creó sin que aceptaras los Términos. Hace falta una sola vez.':
    'Your account was created without accepting the Terms. You only need to do it once.',
  'No se pudo guardar. Probá de nuevo.': "It couldn't be saved. Please try again.",
  'Guardando…': 'Saving…',
  Continuar: 'Continue',
  'Cerrar sesión': 'Sign out',

  // Confirming the address
  'Verificación del email': 'Email verification',
  'Terminá de configurar Quorvanelle y empezá a ordenar tus ideas.':
    'Finish setting up Quorvanelle and start organizing your ideas.',
  'Confirmá tu email': 'Confirm your email',
  'Asegurá tu cuenta al instante': 'Secure your account in an instant',
  'Empezá a ordenar lo que sabés': 'Start organizing what you know',
  'Te mandamos el link para confirmar la cuenta a': 'We sent the link to confirm your account to',
  'Abrilo en este aparato o en otro. Cuando lo confirmes, esta pantalla entra sola.':
    'Open it on this device or another one. Once you confirm, this screen signs you in by itself.',
  'Abrilo en este aparato o en otro. Cuando lo confirmes, esta pantalla sigue sola a autorizar la conexión.':
    'Open it on this device or another one. Once you confirm, this screen goes on to authorize the connection.',
  'Ya lo confirmé, entrar': "I've confirmed it, sign in",
  'Todavía no figura confirmado. Tocá el link del mail y volvé acá.':
    "It isn't confirmed yet. Tap the link in the email and come back here.",
  'Seguiste en la otra pestaña. Ya podés cerrar ésta.':
    'You went on in the other tab. You can close this one.',
  '¿Tenés el código del mail? Pegalo acá': 'Have the code from the email? Paste it here',
  'Confirmar email': 'Confirm email',
  'Confirmá tu email para terminar': 'Confirm your email to finish',
  'Confirmar y entrar': 'Confirm and sign in',
  'Confirmando…': 'Confirming…',
  'Este link ya se usó o venció. Si ya confirmaste tu email, entrá con tu contraseña; si no, pedí uno nuevo acá abajo.':
    'This link has been used or has expired. If you have confirmed your email, sign in with your password; if not, ask for a new one below.',
  'Entrar con mi contraseña': 'Sign in with my password',
  'Código de confirmación': 'Confirmation code',
  'Te mandamos un link de confirmación por mail. Copiá el código del link y pegalo acá.':
    'We emailed you a confirmation link. Copy the code from the link and paste it here.',
  'Pegá el código de confirmación del mail': 'Paste the confirmation code from the email',
  'Pegá el código de confirmación': 'Paste the confirmation code',
  'Ese código no es válido': "That code isn't valid",
  '¿No te llegó el mail?': "Didn't get the email?",
  'Reenviar el mail': 'Send it again',
  '¡Email confirmado!': 'Email confirmed!',
  'Tu cuenta ya está lista': 'Your account is ready',
  'Te llevamos a tu cuenta…': 'Taking you to your account…',
  'Te llevamos a autorizar la conexión…': 'Taking you to authorize the connection…',
  'Ya podés entrar con tu email y tu contraseña':
    'You can now sign in with your email and password',
  'Te llevamos a entrar…': 'Taking you to sign in…',

  // Coming back from a provider, a mailed link or the browser
  'Ya casi. Tocá para entrar a tu cuenta.': 'Almost there. Tap to enter your account.',
  'Entrar a Quorvanelle': 'Enter Quorvanelle',
  'Listo. Seguí en la app de Quorvanelle.': 'Done. Continue in the Quorvanelle app.',
  'Si no se abrió sola, tocá el botón. Después podés cerrar esta pestaña.':
    "If it didn't open by itself, tap the button. Then you can close this tab.",
  'Abrir Quorvanelle': 'Open Quorvanelle',
  'O entrá acá, en el navegador': 'Or sign in here, in the browser',
  '¿Abriste el mail en otro aparato?': 'Opened the email on another device?',
  'Entrá acá con tu contraseña': 'Sign in here with your password',
  'No se pudo completar el ingreso. Probá de nuevo.':
    "The sign-in couldn't be completed. Please try again.",
  'Este link ya se usó o venció. Pedí uno nuevo desde la pantalla de ingreso.':
    'This link has been used or has expired. Ask for a new one on the sign-in page.',

  // An outside client asks for access
  'Cargando…': 'Loading…',
  'No se pudo continuar': "We couldn't continue",
  'Esta conexión ya no existe. Quitala en la aplicación de la que venís y agregala de nuevo.':
    'This connection no longer exists. Remove it in the application that sent you here, and add it again.',
  'Falta authorization_id en la URL.': 'The address lacks its authorization_id.',
  'Si la autorización venció, volvé a Claude o ChatGPT y conectá Quorvanelle otra vez: tu cuenta ya está lista.':
    'If the authorization expired, go back to Claude or ChatGPT and connect Quorvanelle again: your account is ready.',
  'Una aplicación': 'An application',
  'quiere conectarse': 'wants to connect',
  'Va a acceder a tu workspace de quorvanelle con tus permisos':
    'It will access your quorvanelle workspace with your permissions',
  'Va a poder leer y modificar tus notas, documentos y tareas en tu nombre. Podés revocar el acceso en cualquier momento desde Configuración → MCP para LLMs externas.':
    'It will be able to read and change your notes, documents and tasks on your behalf. You can revoke access at any time under Settings → MCP for external LLMs.',
  'El acceso va a este sitio, y no a un programa de este dispositivo:':
    'Access goes to this site, and not to a program on this device:',
  'Autorizalo sólo si es el de la aplicación que estabas conectando.':
    'Authorize it only if it is that of the application you were connecting.',
  'El acceso va a la aplicación de este dispositivo que se abre con:':
    'Access goes to the app on this device that opens with:',
  'El acceso va a un programa de este dispositivo:': 'Access goes to a program on this device:',
  'Permisos solicitados': 'Requested permissions',
  'Para empezar, escribile a': 'To start, write to',
  'Armá mi Quorvanelle: preguntame en qué estoy trabajando y anotalo.':
    'Set up my Quorvanelle: ask me what I am working on and write it down.',
  'Arranca vacío: con esto queda armado. Se copia al autorizar.':
    'It starts empty: this sets it up. It is copied when you authorize.',
  'Copiado: pegalo en el chat.': 'Copied: paste it in the chat.',
  Copiar: 'Copy',
  Copiado: 'Copied',
  'Autorizando…': 'Authorizing…',

  // The phone app's lock
  'Confirmá tu identidad para activar el bloqueo': 'Confirm your identity to turn on the lock',
  'Desbloqueá Quorvanelle': 'Unlock Quorvanelle',
  'Usar código': 'Use passcode',
  Huella: 'Fingerprint',
  'Reconocimiento facial': 'Face recognition',
  Biometría: 'Biometrics',

  // Deleting the account
  'Eliminar cuenta': 'Delete account',
  '¿Por qué te vas?': 'Why are you leaving?',
  'Elegí un motivo para continuar. Nos sirve para mejorar.':
    'Choose a reason to continue. It helps us improve.',
  'No lo uso lo suficiente': "I don't use it enough",
  'Me cuesta usarlo': 'I find it hard to use',
  '¿Qué te costó?': 'What was hard?',
  'Mirá la guía antes de irte': 'See the guide before you go',
  'Quizás lo que buscabas ya está.': 'What you were looking for may already be there.',
  'Le falta algo que necesito': 'It lacks something I need',
  '¿Qué te falta?': 'What is missing?',
  'Me paso a otra herramienta': 'I am moving to another tool',
  'Me preocupa la privacidad de mis datos': 'I worry about the privacy of my data',
  'Tengo otra cuenta': 'I have another account',
  'Otro motivo': 'Another reason',
  'Contanos un poco más': 'Tell us a little more',
  '¿Algo más que quieras contarnos? (opcional)': 'Anything else you want to tell us? (optional)',
  'Última confirmación': 'Last confirmation',
  'Al confirmar se borra todo de inmediato. No vas a poder recuperarlo.':
    "Everything is deleted as soon as you confirm. You won't be able to get it back.",
  Escribí: 'Type',
  'para confirmar': 'to confirm',
  'Qué implica': 'What it means',
  Motivo: 'Reason',
  Confirmar: 'Confirm',
  'Esto no se puede deshacer': "This can't be undone",
  'Al eliminar tu cuenta se borra todo tu contenido de forma permanente. No hay período de gracia ni forma de recuperarlo después.':
    'Deleting your account deletes all your content for good. There is no grace period and no way to get it back later.',
  'Qué se elimina': 'What is deleted',
  'Tu cuenta y tu perfil.': 'Your account and your profile.',
  'Tus notas diarias, documentos y tareas.': 'Your daily notes, documents and tasks.',
  'Tus reuniones y sus grabaciones.': 'Your meetings and their recordings.',
  'Tus espacios de trabajo y todo su contenido.': 'Your workspaces and all that is in them.',
  'Los archivos que hayas subido.': 'The files you have uploaded.',
  'Qué pasa con lo compartido': 'What happens to what you share',
  'Los espacios que compartís con otras personas no se borran: se transfieren al miembro más antiguo.':
    "Workspaces that you share with other people aren't deleted: they pass to their oldest member.",
  'Contraseña de': 'Password of',
  'Ingresá tu contraseña para confirmar.': 'Enter your password to confirm.',
  'Contraseña incorrecta.': 'Wrong password.',
  'Eliminar para siempre': 'Delete for good',
  'Eliminando…': 'Deleting…',

  // What the server says about a sign-in
  'El email o la contraseña no coinciden.': "The email or the password doesn't match.",
  'Falta confirmar tu email. Buscá el mail que te mandamos.':
    'Your email is not confirmed yet. Look for the message we sent you.',
  'Ya hay una cuenta con ese email. Entrá con ella.':
    'There is already an account with that email. Sign in with it.',
  'Fueron demasiados intentos. Esperá unos minutos y probá de nuevo.':
    'Too many attempts. Wait a few minutes and try again.',
  'Este link ya se usó o venció. Pedí uno nuevo.':
    'This link has been used or has expired. Ask for a new one.',
  'Este dispositivo no se puede registrar para recibir avisos.':
    "This device can't be registered to get notices.",
  'Este ingreso ya se usó o venció. Volvé a entrar.':
    'This sign-in has been used or has expired. Sign in again.',
  'El ingreso venció. Volvé a empezar.': 'The sign-in has expired. Please start again.',
  'La autorización venció o ya no existe.': 'The authorization has expired or no longer exists.',
  'Esta autorización ya se decidió.': 'This authorization has already been decided.',
  'Este servidor no ofrece ese ingreso.': "This server doesn't offer that way to sign in.",

  // The first workspace
  Bienvenida: 'Welcome',
  'Bienvenido a Quorvanelle': 'Welcome to Quorvanelle',
  'Soltá lo que pase en el día; ordenarlo es tarea nuestra.':
    'Drop in whatever happens in your day; putting it in order is our job.',
  'Tu nota de hoy': "Today's note",
  'Cada día abre una hoja nueva.': 'Every day opens a new page.',
  'Dictá o grabá una reunión': 'Dictate, or record a meeting',
  'Vuelve transcrita y resumida en puntos.': 'It comes back transcribed and summarized.',
  'Compartí desde otra app': 'Share from another app',
  'Un link o una foto caen en la nota.': 'A link or a photo lands in the note.',
  'Llevalo en el teléfono': 'Take it with you on your phone',
  'Bajate la app para grabar reuniones, dictar y recibir los avisos.':
    'Get the app to record meetings, dictate and receive notifications.',
  'WhatsApp y Telegram, desde la app.': 'WhatsApp and Telegram, from the app.',
  'Una vez instalada, conectalos en un toque y mandale al bot mensajes, audios o fotos: caen en tu nota del día.':
    "Once it's installed, connect them in one tap and send the bot messages, voice notes or photos: they land in your daily note.",
  'Tareas, foco y agenda': 'Tasks, focus and schedule',
  'Las tareas salen solas de lo que capturaste, y el día se arma con tu calendario.':
    'Tasks come out of what you captured by themselves, and your calendar shapes the day.',
  'Se detectan solas': 'Detected for you',
  'De tu nota del día o de WhatsApp. También podés declararlas empezando un renglón con ✅.':
    'From your daily note or from WhatsApp. You can also declare one by starting a line with ✅.',
  Limpieza: 'Clean-up',
  'Repasás las viejas de a una y la lista vuelve a servir.':
    'Go through the old ones one by one, and the list is useful again.',
  Pomodoro: 'Pomodoro',
  'Bloques de foco y descanso, desde el menú de tu cuenta.':
    'Blocks of focus and rest, from your account menu.',
  'Todos tus calendarios, juntos': 'All your calendars, together',
  'Conectá Google, Microsoft (Outlook) o Apple y miralos junto a tu calendario de Quorvanelle.':
    'Connect Google, Microsoft (Outlook) or Apple and see them beside your Quorvanelle calendar.',
  'Ponele hora a una tarea': 'Give a task a time',
  'Y se acomoda sola en el día, al lado de tus reuniones.':
    'And it finds its place in the day, next to your meetings.',
  Recordatorios: 'Reminders',
  'Escribí ⏰ 15:30 en la nota y te avisamos.': "Write ⏰ 15:30 in the note and we'll remind you.",
  'Tu workspace': 'Your workspace',
  'Nuevo workspace': 'New workspace',
  'Nombre del workspace': 'Workspace name',
  'Ej: Mi empresa, Proyecto X, Vida personal…': 'E.g. My company, Project X, Personal life…',
  'El nombre es requerido': 'The name is required',
  'No se pudo crear el workspace.': "The workspace couldn't be created.",
  '¿Para qué lo vas a usar?': 'What will you use it for?',
  'Cursos, investigación, aprendizaje': 'Courses, research, learning',
  Configurar: 'Set up',
  '¿Qué proyectos llevás?': 'Which projects are you working on?',
  'Dos o tres, los que tengas ahora. Así tus tareas y tus reuniones se ordenan por proyecto desde el primer día.':
    'Two or three, the ones you have now. That way your tasks and meetings are sorted by project from day one.',
  'Ej: Portal de clientes': 'E.g. Customer portal',
  'Ej: Migración a la nube': 'E.g. Cloud migration',
  'Ej: Lanzamiento de marzo': 'E.g. March launch',
  Proyecto: 'Project',
  Creado: 'Created',
  'Quedan creados como proyectos. Cuando los nombres en tu nota, una tarea o una reunión, se asocian solos. Los demás aparecen a medida que escribís.':
    'They are created as projects. When you name them in your note, a task or a meeting, they are linked by themselves. The others appear as you write.',
  'No se pudieron crear los proyectos.': "The projects couldn't be created.",
  'Para vos': 'For you',
  'Que Quorvanelle te conozca': 'Let Quorvanelle know you',
  'Tres cosas, si querés. Ninguna es obligatoria y las tenés siempre en tu perfil.':
    "Three things, if you like. None is required, and they're always in your profile.",
  'Dos cosas, si querés. Ninguna es obligatoria y las tenés siempre en tu perfil.':
    "Two things, if you like. None is required, and they're always in your profile.",
  'Ensayo: acá no se activa ni se graba nada.': 'Rehearsal: nothing is turned on or recorded here.',
  'Mi voz': 'My voice',
  'En tus recaps, lo que decís vos queda marcado como «Yo».':
    'In your recaps, what you say is marked “Yo”.',
  'Leés cinco frases, en un minuto, y en tus recaps lo que decís vos queda marcado como «Yo».':
    'You read five sentences, in a minute, and in your recaps what you say is marked “Yo”.',
  Registrada: 'Enrolled',
  Grabar: 'Record',
  'Cuándo rendís mejor: el planificador pone lo difícil en tu pico.':
    'When you do your best work: the planner puts the hard things in your peak.',
  Configurada: 'Set up',
  'Ajustar ': 'Adjust ',
  Elegir: 'Choose',
  'Y si querés, a tu gusto': 'And, if you like, to your taste',
  'Claro u oscuro, y el tamaño de la letra. Se ve al instante y lo cambiás cuando quieras desde Ajustes.':
    'Light or dark, and the size of the text. You see it at once, and can change it at any time in Settings.',
  '¡Workspace listo!': 'Your workspace is ready!',
  'está configurado y listo para usar.': 'is set up and ready to use.',
  Empezar: 'Start',
  'Hacer el tour': 'Take the tour',
  Atrás: 'Back',
  'Saltar intro': 'Skip intro',
  Omitir: 'Skip',
  'Ahora no': 'Not now',
  Cancelar: 'Cancel',
  'Creando…': 'Creating…',
  'Crear y seguir': 'Create and continue',
  Siguiente: 'Next',
  Finalizar: 'Finish',
  'Ensayo de usuario nuevo · no se guarda nada': 'New user rehearsal · nothing is saved',
  Salir: 'Leave',

  // What an iPhone's browser sees
  'Esto se abre en la app': 'This opens in the app',
  'Quorvanelle para iPhone': 'Quorvanelle for iPhone',
  'Si ya tenés quorvanelle en el iPhone, se abre ahí, en lo que tocaste. Si todavía no, bajala de la App Store.':
    'If quorvanelle is already on your iPhone, it opens there, right where you tapped. If not, get it from the App Store.',
  'La cuenta se crea desde la app. Bajala de la App Store y empezás ahí mismo, gratis.':
    'You create your account in the app. Get it from the App Store and start right there, for free.',
  'En el iPhone quorvanelle vive en la app, no en el navegador. Bajala de la App Store e iniciás sesión ahí.':
    'On the iPhone quorvanelle lives in the app, not in the browser. Get it from the App Store and sign in there.',
  'Abrir en la app': 'Open in the app',
  'Graba con la pantalla apagada y mientras usás otra app':
    'Records with the screen off and while you use another app',
  'Te avisa de los recordatorios y del pomodoro': 'Tells you about reminders and the pomodoro',
  'Compartís a quorvanelle desde cualquier app, y tenés el widget de tareas':
    'Share to quorvanelle from any app, and keep your tasks in a widget',
  'Se abre con Face ID': 'Opens with Face ID',
  'Consíguelo en el': 'Download on the',
  '¿Preferís la computadora? El workspace completo corre en el navegador de tu compu.':
    "Prefer your computer? The whole workspace runs in your computer's browser.",

  // Behind the set-up of a first workspace
  'Te damos la bienvenida a Quorvanelle': 'Welcome to Quorvanelle',
  'Tu espacio de conocimiento personal, más simple.':
    'Your personal knowledge workspace, simplified.',
  'Creá tu primer workspace para empezar': 'Create your first workspace to get started',
  'Ordená pensamientos, ideas y conocimiento': 'Organize thoughts, ideas, and knowledge',
  'Compartí documentos, con los canvas que tengan dentro, con quien quieras':
    'Share documents, with the canvases in them, with whoever you want',
  'Hay audio de una reunión que todavía no se pasó a texto, y se pierde si cerrás la sesión. ¿Cerrarla igual?':
    'There is sound of a meeting that has not been turned into text yet, and it is lost if you sign out. Sign out anyway?',
  'Hay texto que escribiste y todavía no se guardó, y se puede perder si cerrás la sesión. ¿Cerrarla igual?':
    'There is text that you wrote and that is not saved yet, and it may be lost if you sign out. Sign out anyway?',
  Desbloquear: 'Unlock',
};
