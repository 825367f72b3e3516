import { useState } from 'react';
import { useQuery } from '@/data';
import type { TaskScope, TaskStatus } from '@/domain';
import { useAction } from '@/ui';
import { type TaskRow, tasksApi } from './tasks-api';

type Move = { id: string; to: TaskStatus; isDone: boolean };

/**
 * The tasks of the board, where a card moves as soon as it is told to. A move that fails takes back
 * its own card alone, and one that is done counts until the service's next answer shows it.
 */
export function useBoard(scope: TaskScope) {
  const query = useQuery(tasksApi.all({ scope }));
  const { run } = useAction();
  const { data } = query;
  const [state, setState] = useState<{ data: typeof data; moves: readonly Move[] }>({ data, moves: [] });
  if (state.data !== data) setState(({ moves }) => ({ data, moves: moves.filter(({ isDone }) => !isDone) }));
  const setMoves = (change: (moves: readonly Move[]) => readonly Move[]) =>
    setState((last) => ({ ...last, moves: change(last.moves) }));

  const statusOf = ({ id, status }: TaskRow) =>
    state.moves.filter((move) => move.id === id).at(-1)?.to ?? status;

  const move = async (id: string, to: TaskStatus) => {
    const started: Move = { id, to, isDone: false };
    setMoves((moves) => [...moves, started]);
    await run(
      `${id} ${to}`,
      async () => {
        await tasksApi.move(id, to);
        setMoves((moves) => moves.map((one) => (one === started ? { ...one, isDone: true } : one)));
      },
      { pending: null, fallback: 'Görev taşınamadı.' },
    );
    setMoves((moves) => moves.filter((one) => one !== started));
  };

  return {
    query: {
      ...query,
      data: data && { ...data, items: data.items.map((task) => ({ ...task, status: statusOf(task) })) },
    },
    move,
  };
}
