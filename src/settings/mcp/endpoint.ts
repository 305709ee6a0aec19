import { BACKEND_URL } from '../../backend/config';
import { pageSettings } from '../../platform/pageSettings';
import { API_TOKEN_PREFIX } from '../../records/apiToken';

/**
 * Where other applications reach the workspace. Under the name that the server calls itself by, whichever this page
 * was opened at: they compare the two.
 */
export const MCP_ENDPOINT_URL = `${pageSettings().publicUrl || BACKEND_URL}/functions/v1/mcp`;

/** Stands in the configuration samples until there is a token. */
export const TOKEN_PLACEHOLDER = `${API_TOKEN_PREFIX}tu_token`;
