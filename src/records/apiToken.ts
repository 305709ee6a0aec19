/** How a personal API token begins, so that one can be told from any other text. */
export const API_TOKEN_PREFIX = 'qvp_';

/** What a token was made for, and opens: outside assistants, the web clipper, or a telephone's voice shortcut. */
export const API_TOKEN_TYPES = ['mcp', 'clipper', 'atajo'] as const;

export type ApiTokenType = (typeof API_TOKEN_TYPES)[number];

/** Without the secret itself, which is told once. */
export type ApiToken = {
  id: string;
  name: string;
  token_type: ApiTokenType;
  token_prefix: string;
  created_at: string;
  last_used_at: string | null;
};
