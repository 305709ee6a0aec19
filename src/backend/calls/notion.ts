import type { NotionPage } from '../../records/notion';
import { callForData, type Token } from './request';

interface NotionOAuthConfig {
  configured: boolean;
  client_id: string;
  redirect_uri: string;
  authorize_url: string;
}

export const getNotionOAuthConfig = () =>
  callForData<NotionOAuthConfig>('get-notion', {}, null, 'GET');

const read =
  <Data>(action: string) =>
  (workspaceId: string, notionToken: string, token: Token, more: object = {}) => {
    const fields = { action, workspace_id: workspaceId, notion_token: notionToken, ...more };
    return callForData<Data>('read-notion', fields, token);
  };

export const validateNotionToken = read<{ bot: string }>('check');

export const listNotionPages = read<{ pages: NotionPage[] }>('list');

/** Links to other pages are written "#nref-" and the page's id. */
export const getNotionPageMarkdown = (
  workspaceId: string,
  notionToken: string,
  pageId: string,
  token: Token,
) => read<{ markdown: string }>('page')(workspaceId, notionToken, token, { page_id: pageId });
