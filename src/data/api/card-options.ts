import { useEffect, useEffectEvent, useState } from 'react';
import { cards } from './cards';
import { toOptions } from './reference-data';

type Option = { value: string; label: string; description?: string };

type OptionLists = {
  users: Option[];
  employees: Option[];
  branches: Option[];
  departments: Option[];
  cashAccounts: (Option & { currency: string })[];
};

export type CardOptionKind = keyof OptionLists;

export type CardOptions = OptionLists & {
  /** Every list asked for has arrived, so what a list lacks can't be chosen any more. */
  loaded: boolean;
};

const isActive = (record: { isActive: boolean }) => record.isActive;

const readers: { [Kind in CardOptionKind]: () => Promise<OptionLists[Kind]> } = {
  users: async () =>
    toOptions(
      (await cards.options.users()).filter(({ status }) => status === 'ACTIVE'),
      ({ firstName, lastName, email }) => `${firstName} ${lastName}`.trim() || email,
    ),
  employees: async () =>
    toOptions(
      await cards.options.employees(),
      ({ firstName, lastName }) => `${firstName} ${lastName}`,
      ({ title }) => title ?? undefined,
    ),
  branches: async () => toOptions((await cards.branches.list()).filter(isActive), ({ name }) => name),
  departments: async () =>
    toOptions((await cards.departments.list(false)).filter(isActive), ({ path }) => path),
  cashAccounts: async () =>
    (await cards.options.cashAccounts())
      .filter(isActive)
      .map(({ id, name, currency }) => ({ value: id, label: `${name} (${currency})`, currency })),
};

const noLists: OptionLists = { users: [], employees: [], branches: [], departments: [], cashAccounts: [] };

/** Reads the lists side by side. One that fails stays empty. */
async function readLists(kinds: readonly CardOptionKind[]) {
  const lists = { ...noLists };
  const read = async <Kind extends CardOptionKind>(kind: Kind) => {
    lists[kind] = await readers[kind]();
  };
  const outcomes = await Promise.allSettled(kinds.map(read));
  return { lists, complete: outcomes.every(({ status }) => status === 'fulfilled') };
}

/** What the pickers of a card form offer; the lists that it doesn't ask for are empty. */
export function useCardOptions(kinds: readonly CardOptionKind[]): CardOptions {
  const requested = kinds.join();
  const readAsked = useEffectEvent(() => readLists(kinds));
  const [answer, setAnswer] = useState({ requested: '', lists: noLists, complete: false });

  useEffect(() => {
    let isCurrent = true;
    readAsked().then((read) => {
      if (isCurrent) setAnswer({ requested, ...read });
    });
    return () => {
      isCurrent = false;
    };
  }, [requested]);

  return { ...answer.lists, loaded: answer.complete && answer.requested === requested };
}
