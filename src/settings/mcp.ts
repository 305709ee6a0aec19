import { FUNCTIONS_BASE_URL } from '../backend/config';
import { API_TOKEN_PREFIX } from '../records/apiToken';

/** Where other applications reach the workspace. */
export const MCP_ENDPOINT_URL = `${FUNCTIONS_BASE_URL}/mcp`;

/** Stands in the configuration samples until there is a token. */
export const TOKEN_PLACEHOLDER = `${API_TOKEN_PREFIX}tu_token`;
