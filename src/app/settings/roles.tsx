/*
 * Shows the roles as a list of cards and lets the rights of one role at a time be searched and
 * switched. The screen holds the id of the open role and the search text; the rights editor is
 * mounted inside the open card and gets the text from above. Two queries meet there: the list
 * gives each role with the keys it holds, the catalogue gives the rights that exist. A switch is
 * sent under the key of its right. When a card opens, its layout event scrolls the page to it.
 */
import { useRef, useState } from 'react';
import { Permission, roleLabel, usePermissions, useQuery } from '@/data';
import { type LayoutChangeEvent, type ScrollView, View } from '@/design-system';
import { type Role, roles } from '@/features/access/access-api';
import { plainLetters } from '@/lib';
import {
  joinTexts,
  Muted,
  pullToRefresh,
  QueryView,
  RecordCard,
  Screen,
  SearchField,
  s,
  Toggle,
  useAction,
} from '@/ui';

/** Rights are found by their key and by what they allow, however either is typed. */
const fold = (text: string) => plainLetters(text).toLowerCase();

export default function RolesScreen() {
  const list = useQuery(roles.list());
  // One id, not a flag for each card, so opening a role closes the one before it. Undefined means
  // that none is open.
  const [openId, setOpenId] = useState<string>();
  // Kept here because the editor unmounts with its card; the same search then applies to the next
  // role opened.
  const [search, setSearch] = useState('');
  const scroll = useRef<ScrollView>(null);
  // The role that closes above may be many screens long.
  const showFromTop = ({ nativeEvent }: LayoutChangeEvent) =>
    scroll.current?.scrollTo({ y: nativeEvent.layout.y - s.sm, animated: false });

  return (
    <Screen {...pullToRefresh(list)} scrollRef={scroll} testID="roles">
      <QueryView query={list}>
        {(all) =>
          all.map((role) => {
            const { id, name, isSystem, permissionKeys } = role;
            const isOpen = id === openId;
            // The layout event is used rather than the press, since the card's new position is
            // known only after the role above has collapsed.
            return (
              <View key={id} onLayout={(event) => isOpen && showFromTop(event)}>
                <RecordCard
                  title={joinTexts(roleLabel(name), isSystem && 'Sistem')}
                  lines={[`${permissionKeys.length} yetki`]}
                  expanded={isOpen}
                  onPress={() => setOpenId(isOpen ? undefined : id)}
                >
                  {isOpen && <RolePermissions role={role} search={search} onSearch={setSearch} />}
                </RecordCard>
              </View>
            );
          })
        }
      </QueryView>
    </Screen>
  );
}

type RolePermissionsProps = { role: Role; search: string; onSearch: (search: string) => void };

function RolePermissions({ role, search, onSearch }: RolePermissionsProps) {
  // Without this right the toggles still show what the role holds, but are disabled. A system role
  // stays disabled whatever the user may do.
  const mayManage = usePermissions().can(Permission.ROLE_MANAGE);
  const permissions = useQuery(roles.permissions());
  const { run } = useAction();
  const { id, isSystem, permissionKeys } = role;

  // The right's key doubles as the name of the running action, which tells one toggle's request
  // from another's.
  const allow = (key: string, isAllowed: boolean) =>
    run(key, () => roles.allow(id, key, isAllowed), {
      fallback: 'Yetki güncellenemedi.',
    });
  return (
    <>
      {isSystem && <Muted>Sistem rolleri değiştirilemez.</Muted>}
      <SearchField
        label="Yetki ara"
        placeholder="Yetki ara"
        autoCapitalize="none"
        value={search}
        onChange={onSearch}
      />
      <QueryView query={permissions}>
        {(catalogue) => {
          // Key and description are searched as one folded text. ' STOCK ' is trimmed and
          // lower-cased before the comparison, and an empty search matches every right, because
          // every string includes ''.
          const found = catalogue.filter(({ key, description }) =>
            fold(joinTexts(key, description)).includes(fold(search.trim())),
          );
          if (found.length === 0) return <Muted>Aramaya uyan yetki yok.</Muted>;
          return found.map(({ key, description }) => (
            <Toggle
              key={key}
              label={key}
              hint={description}
              value={permissionKeys.includes(key)}
              disabled={isSystem || !mayManage}
              onChange={(isAllowed) => allow(key, isAllowed)}
            />
          ));
        }}
      </QueryView>
    </>
  );
}
