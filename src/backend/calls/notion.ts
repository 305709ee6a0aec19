/*
 * Asks the server for the Notion OAuth setup, and with a Notion token for a check, the list of
 * pages or one page as markdown. The last three share the server function read-notion, which tells
 * them apart by action.
 */
import type { NotionPage } from '../../records/notion';
import { callForData, type Token } from './request';

export const getNotionOAuthConfig = () => callForData('get-notion', {}, null, 'GET');

/**
 * Data is what the caller declares for its action; nothing checks the reply against it at run
 * time.
 */
const read =
  <Data>(action: 'check' | 'list') =>
  (workspaceId: string, notionToken: string, token: Token) => {
    const fields = { action, workspace_id: workspaceId, notion_token: notionToken };
    return callForData('read-notion', fields, token) as Promise<Data>;
  };

export const validateNotionToken = read<{ bot: string }>('check');

export const listNotionPages = read<{ pages: NotionPage[] }>('list');

/** Links to other pages are written "#nref-" and the page's id. */
export const getNotionPageMarkdown = (
  workspaceId: string,
  notionToken: string,
  pageId: string,
  token: Token,
) => {
  const fields = { workspace_id: workspaceId, notion_token: notionToken, page_id: pageId };
  return callForData('read-notion', { action: 'page', ...fields }, token) as Promise<{
    markdown: string;
  }>;
};
