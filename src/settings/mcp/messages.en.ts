/**
 * Pairs the Spanish texts of the connection panel with their English. Each key must equal the text
 * given to `traducir` to the letter, so both change together. Double asterisks have to stay paired
 * in the translation, because `WithBold` splits the translated steps on them. Some entries are
 * fragments: "Conectar" precedes a tool's name, "En" a web address, and "copialo ahora…" follows a
 * colon, hence its small letter. "Otras apps" also becomes the name of a token, so its translation
 * must not fit a pattern meant for another tool in `BY_NAME`.
 */
export default {
  'Abrir en el directorio de Claude': 'Open in Claude’s directory',
  'Abrir en el directorio de ChatGPT': 'Open in ChatGPT’s directory',
  'También se puede a mano: Agregar conector personalizado, con la URL de arriba.':
    'You can also do it by hand: Add custom connector, with the URL above.',
  'Abrilo en el directorio': 'Open it in the directory',
  'Es el conector oficial de Claude: el botón de abajo te lleva directo, o buscá «quorvanelle» en **Configuración → Conectores**.':
    'It is the official Claude connector: the button below takes you there, or look for “quorvanelle” in **Settings → Connectors**.',
  'Agregá el conector': 'Add the connector',
  'En **Configuración → Conectores → Agregar conector personalizado**, con la URL de arriba.':
    'In **Settings → Connectors → Add custom connector**, with the URL above.',
  Conectar: 'Connect',
  'Conectá y autorizá': 'Connect and authorize',
  'Tocá **Conectar**: Claude te abre el inicio de sesión de quorvanelle, entrás, aprobás y volvés con el conector listo.':
    'Press **Connect**: Claude opens quorvanelle’s sign-in, you sign in, approve, and come back with the connector ready.',
  'También se puede a mano, con un plan pago: Modo desarrollador y un conector propio con la URL de arriba y OAuth.':
    'You can also do it by hand, with a paid plan: Developer mode and a connector of your own with the URL above and OAuth.',
  'Es el plugin oficial de ChatGPT: el botón de abajo te lleva directo, o buscá «quorvanelle» en el directorio de ChatGPT.':
    'It is the official ChatGPT plugin: the button below takes you there, or look for “quorvanelle” in ChatGPT’s directory.',
  'Con un plan pago: **Modo desarrollador** y un conector propio con la URL de arriba y OAuth.':
    'With a paid plan: **Developer mode** and a connector of your own with the URL above and OAuth.',
  'Tocá **Conectar**, entrás con tu cuenta de quorvanelle y aprobás. En cada chat lo elegís desde el **+**.':
    'Press **Connect**, sign in with your quorvanelle account and approve. In each chat you choose it from the **+**.',
  'Abrí las apps conectadas': 'Open the connected apps',
  En: 'In',
  '**Configuración → Apps conectadas → Apps personalizadas para Spark → Agregar**.':
    '**Settings → Connected apps → Custom apps for Spark → Add**.',
  'Pegá la dirección': 'Paste the address',
  'La URL de arriba, y **Siguiente**.': 'The URL above, and **Next**.',
  Autorizá: 'Authorize',
  'Entrás con tu cuenta de quorvanelle y aprobás. Spark la usa en sus tareas y en el chat.':
    'Sign in with your quorvanelle account and approve. Spark uses it in its tasks and in the chat.',
  'Por ahora Google lo limita a cuentas personales en Estados Unidos, en inglés y con Actividad de Keep prendida.':
    'For now Google limits it to personal accounts in the United States, in English and with Keep Activity on.',
  'Generá un token': 'Generate a token',
  'Con el botón de abajo.': 'With the button below.',
  'Con el botón de abajo. Se muestra una sola vez y ya queda pegado en el comando.':
    'With the button below. It is shown only once and is already in the command.',
  'Corré el comando': 'Run the command',
  'En la terminal, en cualquier carpeta:': 'In the terminal, in any folder:',
  'Pegá el bloque': 'Paste the block',
  'En Cursor va en **~/.cursor/mcp.json**; en otros editores cambia el archivo, no el bloque.':
    'In Cursor it goes into **~/.cursor/mcp.json**; in other editors the file is another, not the block.',
  'Agregá el nodo': 'Add the node',
  'En tu flujo, al nodo **AI Agent** sumale una herramienta **MCP Client Tool**.':
    'In your workflow, add an **MCP Client Tool** to the **AI Agent** node.',
  Configuralo: 'Set it up',
  '**Endpoint**: la URL de arriba · **Server Transport**: HTTP Streamable · **Authentication**: Bearer Auth, con el token como credencial.':
    '**Endpoint**: the URL above · **Server Transport**: HTTP Streamable · **Authentication**: Bearer Auth, with the token as its credential.',
  'Otras apps': 'Other apps',
  'Configurá el cliente MCP': 'Set up the MCP client',
  'La URL de arriba y este header en cada pedido:':
    'The URL above, and this header in each request:',
  'Tu sesión no llegó hasta acá. Recargá la app y volvé a abrir esta pestaña.':
    'Your session didn’t get here. Reload the app and open this tab again.',
  'No se pudo crear el token': 'The token could not be created',
  'No se pudo regenerar el token': 'The token could not be regenerated',
  'Conectá tu workspace a tu herramienta de IA': 'Connect your workspace to your AI tool',
  'Notas, tareas, documentos, recaps y el Atlas, disponibles para consultar y editar desde Claude, ChatGPT, Gemini o tus automatizaciones.':
    'Notes, tasks, documents, recaps and the Atlas, to be consulted and edited from Claude, ChatGPT, Gemini or your automations.',
  '¿Dónde lo querés usar?': 'Where do you want to use it?',
  'Sin token': 'Without a token',
  'Con token': 'With a token',
  '✓ Token nuevo para': '✓ New token for',
  'copialo ahora, no se vuelve a mostrar.': 'copy it now, it won’t be shown again.',
  'Va por inicio de sesión: no hay ningún token que copiar.':
    'It works by signing in: there is no token to copy.',
  'Va con un token: se genera acá y se pega en la herramienta.':
    'It works with a token: you generate it here and paste it into the tool.',
  '✓ Token creado: copialo ahora, no se vuelve a mostrar.':
    '✓ Token created: copy it now, it won’t be shown again.',
  'Generar token para': 'Generate a token for',
  'Ya tenés': 'You already have',
  uno: 'one',
  'El valor completo sólo se ve al crearlo.': 'The whole value is shown only when it is created.',
  'Tus conexiones': 'Your connections',
  'No pudimos leer las apps conectadas:': 'We couldn’t read the connected apps:',
  'No pudimos leer tus tokens.': 'We couldn’t read your tokens.',
  'Todavía no conectaste nada. Elegí una herramienta de arriba.':
    'You haven’t connected anything yet. Choose a tool above.',
  '¿Revocar el token?': 'Revoke the token?',
  '¿Regenerar el token?': 'Regenerate the token?',
  'Regenerar token': 'Regenerate token',
  'Lo que esté usando este token deja de funcionar al instante.':
    'Whatever uses this token stops working at once.',
  '¿Desconectar las conexiones anteriores?': 'Disconnect the earlier connections?',
  'Quedan de cada vez que volviste a conectar. La más reciente sigue funcionando; si alguna de estas era de otro aparato, ahí te va a pedir conectar de nuevo.':
    'They remain from each time that you connected again. The latest one goes on working; if one of these was of another device, you will be asked to connect again there.',
  Conectado: 'Connected',
  'desde el': 'since',
  'conexión anterior': 'earlier connection',
  'conexiones anteriores': 'earlier connections',
  'Desconectar anteriores': 'Disconnect earlier ones',
  Del: 'From',
  'Creado el': 'Created on',
  'último uso': 'last used on',
  'sin usar todavía': 'not used yet',
  'Regenerar: invalida este y crea otro con el mismo nombre':
    'Regenerate: ends this one and creates another with the same name',
  Revocar: 'Revoke',
};
