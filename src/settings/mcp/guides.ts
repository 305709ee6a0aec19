/*
 * Describes each outside tool as data that the panel draws, and finds the guide for a program by
 * the name it gives. The texts are translated as the module loads, not at each render. Other code
 * compares guides by identity, so each one has to remain a single object that is passed around and
 * not copied. Names tie the two halves together: a token is created under its guide's `nombre`,
 * and `guiaParaCliente` later leads from that name back to the guide.
 */
import { traducir } from '../../i18n';
import {
  CHATGPT_DIRECTORY_URL,
  CLAUDE_DIRECTORY_URL,
  GEMINI_WEB_ADDRESS,
} from '../../platform/deployment';
import { MCP_ENDPOINT_URL } from './endpoint';

/** How one outside tool is connected. Texts may have parts between double asterisks, which are bold. */
export interface McpConnectorGuide {
  /**
   * Must be unique: it is the React key, the panel's record of what is chosen, and the value of
   * `making` while a token is created for the guide.
   */
  id: string;
  /**
   * Also the name given to tokens made from the guide. In token mode it must therefore lead back
   * to the same guide through `BY_NAME`, in each language, or the new token would be listed under
   * another tool.
   */
  nombre: string;
  /** Images of the folder `/logos/`. */
  logo: string;
  /**
   * Shown only on the button that chooses the tool; the guide's own header has just `logo`.
   */
  logosExtra?: readonly string[];
  /** By signing in there, or with a personal token that is pasted. */
  modo: 'oauth' | 'token';
  /** Where the tool lists the connector, if this deployment stands there. */
  directorio?: { url: string; texto: string };
  /**
   * Titles must differ within a guide, as they are the keys of the list.
   */
  pasos: readonly (readonly [titulo: string, texto: string])[];
  /**
   * Drawn as it stands, without `WithBold`, so double asterisks would be visible here.
   */
  aviso?: string;
  /** What is pasted there, for a token. */
  bloque?: (token: string) => string;
}

/**
 * The first step of several token guides. `as const` keeps it a pair; as a plain array of strings
 * it wouldn't fit `pasos`.
 */
const conElBotonDeAbajo = [
  traducir('Generá un token'),
  traducir('Con el botón de abajo.'),
] as const;

/**
 * The directory address decides two things that must agree. With it, the first step leads to the
 * directory, the link appears, and the way by hand moves to `aviso`. Without it, the way by hand
 * is the first step, and there is neither link nor `aviso`.
 */
const claude: McpConnectorGuide = {
  id: 'claude',
  nombre: 'Claude',
  logo: 'claude',
  modo: 'oauth',
  ...(CLAUDE_DIRECTORY_URL
    ? {
        directorio: {
          url: CLAUDE_DIRECTORY_URL,
          texto: traducir('Abrir en el directorio de Claude'),
        },
        aviso: traducir(
          'También se puede a mano: Agregar conector personalizado, con la URL de arriba.',
        ),
      }
    : {}),
  pasos: [
    CLAUDE_DIRECTORY_URL
      ? [
          traducir('Abrilo en el directorio'),
          traducir(
            'Es el conector oficial de Claude: el botón de abajo te lleva directo, o buscá «quorvanelle» en **Configuración → Conectores**.',
          ),
        ]
      : [
          traducir('Agregá el conector'),
          traducir(
            'En **Configuración → Conectores → Agregar conector personalizado**, con la URL de arriba.',
          ),
        ],
    [
      traducir('Conectá y autorizá'),
      traducir(
        'Tocá **Conectar**: Claude te abre el inicio de sesión de quorvanelle, entrás, aprobás y volvés con el conector listo.',
      ),
    ],
  ],
};

/**
 * Built like `claude` but on its own address, so one of the two can have a directory while the
 * other has none.
 */
const chatgpt: McpConnectorGuide = {
  id: 'chatgpt',
  nombre: 'ChatGPT',
  logo: 'chatgpt',
  modo: 'oauth',
  ...(CHATGPT_DIRECTORY_URL
    ? {
        directorio: {
          url: CHATGPT_DIRECTORY_URL,
          texto: traducir('Abrir en el directorio de ChatGPT'),
        },
        aviso: traducir(
          'También se puede a mano, con un plan pago: Modo desarrollador y un conector propio con la URL de arriba y OAuth.',
        ),
      }
    : {}),
  pasos: [
    CHATGPT_DIRECTORY_URL
      ? [
          traducir('Abrilo en el directorio'),
          traducir(
            'Es el plugin oficial de ChatGPT: el botón de abajo te lleva directo, o buscá «quorvanelle» en el directorio de ChatGPT.',
          ),
        ]
      : [
          traducir('Agregá el conector'),
          traducir(
            'Con un plan pago: **Modo desarrollador** y un conector propio con la URL de arriba y OAuth.',
          ),
        ],
    [
      traducir('Conectá y autorizá'),
      traducir(
        'Tocá **Conectar**, entrás con tu cuenta de quorvanelle y aprobás. En cada chat lo elegís desde el **+**.',
      ),
    ],
  ],
};

/**
 * The web address is joined in between two translated pieces, so it can change without touching
 * the keys of the translations.
 */
const gemini: McpConnectorGuide = {
  id: 'gemini',
  nombre: 'Gemini Spark',
  logo: 'gemini',
  modo: 'oauth',
  pasos: [
    [
      traducir('Abrí las apps conectadas'),
      `${traducir('En')} ${GEMINI_WEB_ADDRESS}: ${traducir(
        '**Configuración → Apps conectadas → Apps personalizadas para Spark → Agregar**.',
      )}`,
    ],
    [traducir('Pegá la dirección'), traducir('La URL de arriba, y **Siguiente**.')],
    [
      traducir('Autorizá'),
      traducir(
        'Entrás con tu cuenta de quorvanelle y aprobás. Spark la usa en sus tareas y en el chat.',
      ),
    ],
  ],
  aviso: traducir(
    'Por ahora Google lo limita a cuentas personales en Estados Unidos, en inglés y con Actividad de Keep prendida.',
  ),
};

/**
 * Shares its logo with `claude` but connects by token, so the two need separate guides and
 * separate patterns in `BY_NAME`.
 */
const claudeCode: McpConnectorGuide = {
  id: 'claude-code',
  nombre: 'Claude Code',
  logo: 'claude',
  modo: 'token',
  pasos: [
    [
      traducir('Generá un token'),
      traducir('Con el botón de abajo. Se muestra una sola vez y ya queda pegado en el comando.'),
    ],
    [traducir('Corré el comando'), traducir('En la terminal, en cualquier carpeta:')],
  ],
  // The template yields a backslash followed by a line break, which a shell reads as one command
  // continued on the next line. The quotes keep the header, which contains spaces, a single
  // argument.
  bloque: (token) =>
    `claude mcp add --transport http quorvanelle ${MCP_ENDPOINT_URL} \\\n  --header "Authorization: Bearer ${token}"`,
};

/**
 * Serves other editors as well: `BY_NAME` sends Windsurf here, and the second step says that only
 * the file differs.
 */
const cursor: McpConnectorGuide = {
  id: 'cursor',
  nombre: 'Cursor',
  logo: 'cursor',
  modo: 'token',
  pasos: [
    conElBotonDeAbajo,
    [
      traducir('Pegá el bloque'),
      traducir(
        'En Cursor va en **~/.cursor/mcp.json**; en otros editores cambia el archivo, no el bloque.',
      ),
    ],
  ],
  bloque: (token) => {
    // The variable's name becomes the key under `mcpServers`, so renaming it would rename the
    // server in what people paste.
    const quorvanelle = {
      url: MCP_ENDPOINT_URL,
      headers: { Authorization: `Bearer ${token}` },
    };
    // Indented by two spaces, since the same string is both shown and copied.
    return JSON.stringify({ mcpServers: { quorvanelle } }, null, 2);
  },
};

/**
 * The last step names the fields of the node, and the block below lists the values for them.
 */
const n8n: McpConnectorGuide = {
  id: 'n8n',
  nombre: 'n8n',
  logo: 'n8n',
  modo: 'token',
  pasos: [
    conElBotonDeAbajo,
    [
      traducir('Agregá el nodo'),
      traducir('En tu flujo, al nodo **AI Agent** sumale una herramienta **MCP Client Tool**.'),
    ],
    [
      traducir('Configuralo'),
      traducir(
        '**Endpoint**: la URL de arriba · **Server Transport**: HTTP Streamable · **Authentication**: Bearer Auth, con el token como credencial.',
      ),
    ],
  ],
  // Values to enter one by one, not a file to paste whole; the spaces only line them up.
  bloque: (token) =>
    `Endpoint:   ${MCP_ENDPOINT_URL}\nTransport:  HTTP Streamable\nBearer:     ${token}`,
};

/** For any other tool. */
const otros: McpConnectorGuide = {
  id: 'otros',
  nombre: traducir('Otras apps'),
  logo: 'mcp',
  modo: 'token',
  logosExtra: ['make', 'zapier'],
  pasos: [
    conElBotonDeAbajo,
    [
      traducir('Configurá el cliente MCP'),
      traducir('La URL de arriba y este header en cada pedido:'),
    ],
  ],
  // Just the header, because the address is already shown at the top of the panel.
  bloque: (token) => `Authorization: Bearer ${token}`,
};

/**
 * The order of the tool buttons and of the groups that `agruparConexiones` returns. A guide
 * missing from here could not be chosen, and its connections would appear in no group.
 */
export const McpConnectorGuides = [claude, chatgpt, gemini, claudeCode, cursor, n8n, otros];

/**
 * The first match wins, so narrow patterns go before wide ones: "claude code" fits the first two,
 * and would be taken for `claude` if they were swapped. Patterns are in lower case because the
 * name is lowered before the test.
 */
const BY_NAME: readonly (readonly [RegExp, McpConnectorGuide])[] = [
  [/claude\s*code/, claudeCode],
  [/claude|anthropic/, claude],
  [/chatgpt|openai|gpt/, chatgpt],
  [/gemini|google|spark/, gemini],
  [/cursor|windsurf/, cursor],
  [/n8n/, n8n],
];

/** The tool that a program is, by what it calls itself. */
export function guiaParaCliente(name: string | null | undefined): McpConnectorGuide {
  // A missing name is treated like an unknown one and ends at `otros`.
  const asked = (name ?? '').toLowerCase();
  // "ClaudeCode" becomes "claudecode" and fits the first pattern, where the space is optional.
  // There is a guide for any name, so callers need no check for null.
  return BY_NAME.find(([pattern]) => pattern.test(asked))?.[1] ?? otros;
}
