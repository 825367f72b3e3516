import { Muted } from '@/ui';

/** Says that there are more tasks than a screen shows. */
export const LeftOutTasks = ({ count }: { count: number }) =>
  count > 0 && <Muted>{`Sığmayan ${count} görev gösterilmiyor. Açık görevler önce gelir.`}</Muted>;
