/** How a personal API token begins, so that one can be told from any other text. */
export const API_TOKEN_PREFIX = 'qvp_';
