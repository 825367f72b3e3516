import type { ReactNode } from 'react';
import { Permission, type Query, usePermissions, useQuery } from '@/data';
import { KeyValues, type KeyValuesProps, Muted, Panel, QueryScreen, Screen } from '@/ui';

export type TabProps = {
  /** The tabs, which stay above what is open. */
  head: ReactNode;
};

type CustomizationTabProps<Part> = TabProps & {
  read: Query<Part>;
  /** Says what the settings are for. */
  about?: string;
  /** The settings for those who may not change them. */
  values: (part: Part) => KeyValuesProps['values'];
  /** The form, a screen by itself. */
  children: (part: Part) => ReactNode;
};

/** One part of the customization, read anew for whoever opens it. */
export function CustomizationTab<Part>({ read, about, values, head, children }: CustomizationTabProps<Part>) {
  const mayChange = usePermissions().can(Permission.SETTINGS_UPDATE);
  const query = useQuery(read, { fresh: true });
  return (
    <QueryScreen query={query} ownScreen={false} head={head}>
      {(part) =>
        mayChange ? (
          children(part)
        ) : (
          <Screen head={head}>
            {about && <Muted>{about}</Muted>}
            <Panel>
              <KeyValues values={values(part)} />
            </Panel>
          </Screen>
        )
      }
    </QueryScreen>
  );
}
