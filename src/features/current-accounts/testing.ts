/** For tests alone: the first account that a search finds, and a tab of its card. */
import { renderRouter } from 'expo-router/testing-library';
import { press } from '@/ui/testing';
import { accounts } from './accounts-api';

export const findAccount = async (search: string) =>
  (await accounts.list({ search }).fetchPage(1)).items[0]?.id ?? '';
export const readAccount = async (search: string) => accounts.get(await findAccount(search)).fetch();

export async function openTab(accountId: string, tab: string) {
  renderRouter('./src/app', { initialUrl: `/current-accounts/${accountId}` });
  await press(tab, 'tab');
}
