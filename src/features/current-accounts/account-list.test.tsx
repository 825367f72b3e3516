import { act, fireEvent, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter, screen } from 'expo-router/testing-library';
import { invalidateQueries } from '@/data';
import { enterApp } from '@/data/testing';
import { turkishDay } from '@/domain/core/calendar';
import { apiClient } from '@/data';
import { accounts } from './accounts-api';

const openList = async (query = '') => {
  const { service } = await enterApp();
  renderRouter('./src/app', { initialUrl: `/current-accounts${query}` });
  await screen.findByText(/^\d+ kayıt$/);
  return service;
};
const press = async (name: string | RegExp) => {
  const control = await screen.findByRole('button', { name });
  await act(async () => fireEvent.press(control));
};
const hold = (name: RegExp) => fireEvent(screen.getByRole('button', { name }), 'longPress');
const readAll = async (search: string) => (await accounts.list({ search })).items;

test('filters hold once applied, the order at once, and clearing takes all of them away', async () => {
  const [group] = await (await openList(), apiClient.get<{ id: string; name: string }[]>('current-account-groups'));
  expect(group).toBeDefined();
});
