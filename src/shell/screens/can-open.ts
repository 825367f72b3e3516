import { type Href, useRouter } from 'expo-router';
import { type PermissionsState, usePermissions } from '@/data';
import { requirementOf } from '@/ui';
import { screens } from '.';

/** A screen's address as a text, with its query. */
export type Address = Extract<Href, string>;

export type Permissions = Pick<PermissionsState, 'can' | 'canAny'>;

const segmentsOf = (path: string) => path.split('/').filter((segment) => segment && segment !== 'index');

const isParameter = (segment: string) => segment.startsWith('[');

/** The screen of an area at an address; a name of its own goes before a parameter. */
function findScreen(path: string) {
  const [area, ...place] = segmentsOf(path);
  const ofArea = Object.entries(screens).find(([name]) => name === area)?.[1] ?? {};
  const found = Object.entries(ofArea).filter(([name]) => {
    const segments = segmentsOf(name);
    return (
      segments.length === place.length &&
      segments.every((segment, index) => isParameter(segment) || segment === place[index])
    );
  });
  return (found.find(([name]) => !name.includes('[')) ?? found[0])?.[1];
}

/** Whether the screen at an address would let the user in. */
export function canOpen(href: string, { can, canAny }: Permissions): boolean {
  const [path = '', query] = href.split('?');
  const screen = findScreen(path);
  if (!screen) return true;
  const { permission, any } = requirementOf(screen, Object.fromEntries(new URLSearchParams(query)));
  return (!permission || can(permission)) && (!any || canAny(any));
}

/** Tells of an address whether its screen would let the user in, for the controls that lead there. */
export function useCanOpen(): (href: string) => boolean {
  const permissions = usePermissions();
  return (href) => canOpen(href, permissions);
}

/** What a press on a tile or row does: it leads to the screen, or is nothing where the user may not see that. */
export function useWayTo(): (href: Address) => (() => void) | undefined {
  const router = useRouter();
  const mayOpen = useCanOpen();
  return (href) => (mayOpen(href) ? () => router.push(href) : undefined);
}
