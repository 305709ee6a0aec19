import { traducir } from '../../i18n';
import { CutStreamError, streamedCall } from './eventStream';
import { callForData, type Token } from './request';

type Id = number | string;

/** Where the server looked while it rewrites a text, and how much it found by kind. */
export type RewriteContext = {
  /** "buscando" while it looks. */
  estado: string;
  fuentes?: {
    recaps?: number;
    notas?: number;
    tareas?: number;
    eventos?: number;
    documentos?: number;
    pasajes?: number;
    desde?: string;
    hasta?: string;
  };
};

type WritingEvent = { text?: string; contexto?: RewriteContext };

interface Ending {
  onError(error: Error): void;
}

/** Tells what comes until it ends or fails. Aborting what is returned ends everything without another word. */
function listen(
  name: string,
  fields: object,
  token: Token,
  { onEvent, onDone, onError }: Ending & { onEvent(event: WritingEvent): void; onDone(): void },
): AbortController {
  const cancel = new AbortController();
  const { signal } = cancel;
  const run = async () => {
    for await (const event of streamedCall<WritingEvent>(name, fields, token, signal)) {
      if (signal.aborted) return;
      onEvent(event);
    }
  };
  run().then(
    () => signal.aborted || onDone(),
    (error) => {
      if (signal.aborted) return;
      const isCut = error instanceof CutStreamError;
      const words = traducir('La respuesta del modelo de lenguaje se cortó. Probá de nuevo.');
      onError(isCut ? new Error(words, { cause: error }) : error);
    },
  );
  return cancel;
}

/** Rewrites HTML of a document or a recap as somebody wishes: the pieces of the new text come in their order. */
export function streamAiRewrite(
  workspaceId: string,
  html: string,
  instruction: string,
  token: Token,
  callbacks: Ending & {
    /** The whole document, where only a part of it is rewritten. */
    fullDocumentHtml: string;
    /** The server looks up what happened and works it in. */
    useWorkspace?: boolean;
    documentId?: Id | null;
    onContexto?(contexto: RewriteContext): void;
    onChunk(piece: string): void;
    onDone(): void;
  },
): AbortController {
  const { fullDocumentHtml, useWorkspace = false, documentId = null } = callbacks;
  const { onContexto, onChunk, onDone, onError } = callbacks;
  const fields = {
    workspace_id: workspaceId,
    html,
    instruction,
    full_document_html: fullDocumentHtml,
    use_workspace: useWorkspace,
    document_id: documentId,
  };
  return listen('rewrite-text', fields, token, {
    onEvent({ text, contexto }) {
      if (contexto) onContexto?.(contexto);
      if (text) onChunk(text);
    },
    onDone,
    onError,
  });
}

export type GenerationOptions = {
  length: string;
  /** A kind of document, or "custom" with a structure. */
  template: string;
  instruction: string;
  templateStructure: string;
  includeDocs: boolean;
  includeRecaps: boolean;
  includeFiles: boolean;
  includeWorkspace: boolean;
};

/** Writes a whole document out of what lies inside of it. */
export function generateDocumentContent(
  workspaceId: string,
  documentId: Id,
  token: Token,
  options: GenerationOptions,
  callbacks: Ending & {
    /** What was added, and the whole text so far. */
    onChunk(piece: string, text: string): void;
    onDone(text: string): void;
  },
): AbortController {
  const fields = {
    workspace_id: workspaceId,
    document_id: documentId,
    length: options.length,
    template: options.template,
    instruction: options.instruction,
    template_structure: options.templateStructure,
    include_docs: options.includeDocs,
    include_recaps: options.includeRecaps,
    include_files: options.includeFiles,
    include_workspace: options.includeWorkspace,
  };
  let whole = '';
  return listen('generate-document-content', fields, token, {
    onEvent({ text = '' }) {
      whole += text;
      callbacks.onChunk(text, whole);
    },
    onDone: () => callbacks.onDone(whole),
    onError: callbacks.onError,
  });
}

export type Correccion = {
  /** The block in which it is. */
  id: string;
  mal: string;
  bien: string;
};

/** Corrections for words that the dictionaries have no suggestion for; null where nobody can tell. */
export async function corregirOrtografia(
  workspaceId: string,
  bloques: { id: string; texto: string }[],
  token: Token,
  palabras: string[],
) {
  const fields = { workspace_id: workspaceId, bloques, palabras };
  return (await callForData<Correccion[] | null>('correct-spelling', fields, token)) ?? null;
}
