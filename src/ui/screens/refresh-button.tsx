export type RefreshButtonProps = { refreshing: boolean; onRefresh: () => void };

/** On the device one pulls the content down instead. */
export function RefreshButton(_: RefreshButtonProps) {
  return null;
}
