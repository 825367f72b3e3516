/*
 * Offers ready-made automation recipes on one tab and the stored rules on another. Both tabs get
 * the same rules and the same frame of tabs, buttons and refreshing. Installing, editing and
 * writing from scratch meet in a single piece of state, editing, which opens RuleSheet; saving
 * there leads to the own rules. Users without SETTINGS_UPDATE get false in place of the install
 * and edit callbacks, which removes those buttons.
 */
import { type ReactNode, useState } from 'react';
import { Permission, type QueryResult, usePermissions, useQuery } from '@/data';
import {
  AUTOMATION_GROUP_LABELS,
  AUTOMATION_RECIPES,
  AUTOMATION_TRIGGER_INFO,
  type AutomationGroup,
  type AutomationRecipe,
  type AutomationRule,
  automationActionLabel,
  automationRecipeGroup,
  automationRecipeRequest,
  automationTriggerText,
} from '@/domain';
import { automations, type StoredRule } from '@/features/automations/automations-api';
import { RuleSheet } from '@/features/automations/rule-sheet';
import { turkishLowerCase } from '@/lib';
import {
  Button,
  ButtonRow,
  ConfirmAction,
  dateTime,
  EmptyState,
  Explanation,
  FilterChips,
  GroupedList,
  type GroupedListProps,
  joinTexts,
  pullToRefresh,
  QueryScreen,
  RecordCard,
  RefreshError,
  ScrollTabs,
  SearchField,
  StatusBadge,
  useAction,
} from '@/ui';

/** What a rule written from scratch begins with. */
const OWN_RULE = automationRecipeRequest({
  title: '',
  trigger: 'INVOICE_OVERDUE',
  triggerDays: 3,
  action: 'NOTIFY',
});

type Tab = 'gallery' | 'own';

export default function AutomationsScreen() {
  const query = useQuery(automations.list());
  const mayChange = usePermissions().can(Permission.SETTINGS_UPDATE);
  // Undefined until the user picks a tab or saves a rule; the default is worked out below once the
  // rules are there.
  const [chosenTab, setTab] = useState<Tab>();
  // rule is null for a new rule and the stored one for a change; start holds the values the sheet
  // opens with in either case.
  const [editing, setEditing] = useState<{ rule: StoredRule | null; start: AutomationRule }>();
  const { busy, run } = useAction();

  // Runs the rules without waiting for their schedule. The key 'run' is what the button compares
  // with busy to show that it is loading.
  const runNow = () =>
    run('run', automations.run, {
      // 4 rules, 7 executed and 2 failed read '4 kural tarandı: 7 işlem yapıldı, 2 hata.'; with
      // failed 0 the last part is left out.
      success: ({ rules, executed, failed }) =>
        `${rules} kural tarandı: ${executed} işlem yapıldı${failed > 0 ? `, ${failed} hata` : ''}.`,
      fallback: 'Kurallar çalıştırılamadı.',
    });
  return (
    <QueryScreen query={query} ownScreen={false}>
      {(rules) => {
        // Worked out anew at each render while no tab is chosen, so once the last rule is gone
        // such a user moves from 'own' to 'gallery'.
        const tab = chosenTab ?? (rules.length > 0 ? 'own' : 'gallery');
        // Each tab draws a list of its own, so the shared head, footer and pull to refresh are
        // built once here and spread into whichever is shown.
        const frame: Frame = {
          head: (
            <ScrollTabs
              tabs={[
                { key: 'gallery', label: `Hazır (${AUTOMATION_RECIPES.length})` },
                { key: 'own', label: `Kurallarım (${rules.length})` },
              ]}
              active={tab}
              onChange={setTab}
            />
          ),
          footer: mayChange && (
            <ButtonRow>
              <Button
                label="Kendi kuralını yaz"
                onPress={() => setEditing({ rule: null, start: OWN_RULE })}
              />
              <Button label="Şimdi çalıştır" variant="secondary" loading={busy === 'run'} onPress={runNow} />
            </ButtonRow>
          ),
          ...pullToRefresh(query),
        };
        // The sheet stands beside the tabs, not within one, so the switch to 'own' that onSaved
        // makes does not unmount it.
        return (
          <>
            {tab === 'gallery' ? (
              <Gallery
                frame={frame}
                heading={<Heading query={query} />}
                rules={rules}
                onInstall={mayChange && ((start) => setEditing({ rule: null, start }))}
              />
            ) : (
              <OwnRules
                frame={frame}
                heading={<Heading query={query} />}
                rules={rules}
                onEdit={mayChange && ((rule) => setEditing({ rule, start: rule }))}
                onBrowse={() => setTab('gallery')}
              />
            )}
            {editing && (
              <RuleSheet {...editing} onClose={() => setEditing(undefined)} onSaved={() => setTab('own')} />
            )}
          </>
        );
      }}
    </QueryScreen>
  );
}

type Frame = Pick<GroupedListProps<never>, 'head' | 'footer' | 'refreshing' | 'onRefresh'>;

type HeadingProps = { query: Pick<QueryResult<unknown>, 'error' | 'refresh'> };

/**
 * Stands in the header of either list, where a failed refresh can be told while the rules loaded
 * before stay in view.
 */
const Heading = ({ query: { error, refresh } }: HeadingProps) => (
  <>
    {error && <RefreshError message={error} onRetry={refresh} />}
    <Explanation>
      Kurallar 15 dakikada bir kendiliğinden çalışır ve aynı kayıt için bir kez uygulanır. Hazır bir otomasyon
      seçip kurmadan önce mesajını ve gün/tutar ayarını değiştirebilirsiniz.
    </Explanation>
  </>
);

/**
 * Gives recipes an id, as stored rules have one, so both kinds can be rows of the same list
 * component.
 */
const RECIPES = AUTOMATION_RECIPES.map((recipe) => ({ ...recipe, id: recipe.key }));

/**
 * A recipe must pass both the group and the search. Null stands for every group, and an empty or
 * blank search is contained in any text, so it filters nothing out.
 */
function matches(recipe: AutomationRecipe, search: string, group: AutomationGroup | null): boolean {
  const { title, description, trigger } = recipe;
  const text = turkishLowerCase([title, description, AUTOMATION_TRIGGER_INFO[trigger].label].join(' '));
  const isOfGroup = group === null || automationRecipeGroup(recipe) === group;
  return isOfGroup && text.includes(turkishLowerCase(search.trim()));
}

type GalleryProps = {
  frame: Frame;
  heading: ReactNode;
  rules: readonly StoredRule[];
  /** Absent for those who may only look. */
  onInstall: false | ((start: AutomationRule) => void);
};

/** The ready-made rules. */
function Gallery({ frame, heading, rules, onInstall }: GalleryProps) {
  const [search, setSearch] = useState('');
  const [group, setGroup] = useState<AutomationGroup | null>(null);
  const recipes = RECIPES.filter((recipe) => matches(recipe, search, group));
  // Two rules from one recipe count once here, and a recipe found in the set can still be
  // installed again.
  const installed = new Set(rules.map(({ templateKey }) => templateKey));
  return (
    <GroupedList
      {...frame}
      header={
        <>
          {heading}
          <SearchField
            label="Hazır otomasyonlarda ara"
            placeholder="Vade, kargo, doğum günü, stok…"
            value={search}
            onChange={setSearch}
          />
          <FilterChips label="Alan" labels={AUTOMATION_GROUP_LABELS} value={group} onChange={setGroup} />
          {recipes.length === 0 && (
            <EmptyState title="Sonuç yok" description="Aramayı değiştirin ya da kendi kuralınızı yazın." />
          )}
        </>
      }
      groups={[{ key: 'recipes', rows: recipes }]}
      cards
    >
      {(recipe) => {
        // A recipe may leave out days and amount; the trigger text then gets 0 and null.
        const { key, title, description, trigger, triggerDays = 0, triggerAmount = null, action } = recipe;
        const isInstalled = installed.has(key);
        return (
          <RecordCard
            title={title}
            badge={isInstalled && <StatusBadge label="Kurulu" tone="success" />}
            lines={[
              description,
              joinTexts(
                `Ne zaman: ${automationTriggerText(trigger, triggerDays, triggerAmount)}`,
                `Ne yapılsın: ${automationActionLabel(action, trigger)}`,
              ),
            ]}
            actions={[
              onInstall && {
                label: isInstalled ? 'Bir tane daha kur' : 'Kur',
                // Stores nothing yet: the recipe becomes a filled-in rule that opens in the sheet.
                onPress: () => onInstall(automationRecipeRequest(recipe)),
              },
            ]}
          />
        );
      }}
    </GroupedList>
  );
}

type OwnRulesProps = {
  frame: Frame;
  heading: ReactNode;
  rules: readonly StoredRule[];
  /** Absent for those who may only look. */
  onEdit: false | ((rule: StoredRule) => void);
  onBrowse: () => void;
};

function OwnRules({ frame, heading, rules, onEdit, onBrowse }: OwnRulesProps) {
  // The whole rule is kept, not just its id, since the dialog shows its name. One dialog serves
  // the full list, and undefined takes it away.
  const [deleting, setDeleting] = useState<StoredRule>();
  return (
    <>
      <GroupedList
        {...frame}
        header={
          <>
            {heading}
            {rules.length === 0 && (
              <>
                <EmptyState
                  title="Henüz kural yok"
                  description={`${RECIPES.length} hazır otomasyondan birini seçerek başlayın.`}
                />
                <Button label="Hazır otomasyonlara göz at" variant="secondary" onPress={onBrowse} />
              </>
            )}
          </>
        }
        groups={[{ key: 'rules', rows: rules }]}
        cards
      >
        {(rule) => (
          <RuleCard rule={rule} onEdit={onEdit && (() => onEdit(rule))} onDelete={() => setDeleting(rule)} />
        )}
      </GroupedList>
      {deleting && (
        <ConfirmAction
          visible
          title="Kural silinsin mi?"
          description={deleting.name}
          confirmLabel="Sil"
          destructive
          action={() => automations.remove(deleting.id)}
          fallback="Kural silinemedi."
          onClose={() => setDeleting(undefined)}
        />
      )}
    </>
  );
}

type RuleCardProps = { rule: StoredRule; onEdit: false | (() => void); onDelete: () => void };

/**
 * onEdit also decides over the switch and deletion: if it is false the card has no actions, though
 * onDelete is still passed.
 */
function RuleCard({ rule, onEdit, onDelete }: RuleCardProps) {
  // At most five recent runs are listed, in the order received, and a failed one gets 'Hata: '
  // before its message.
  const { id, name, isActive, trigger, triggerDays, triggerAmount, action } = rule;
  const { busy, run } = useAction();
  // Sends the reverse of the state shown: an active rule goes with false. The card has its own
  // useAction, so the other cards do not turn busy with it.
  const toggle = () =>
    run('toggle', () => automations.setActive(id, !isActive), {
      fallback: 'Kural güncellenemedi.',
    });
  return (
    <RecordCard
      title={name}
      badge={<StatusBadge label={isActive ? 'Açık' : 'Kapalı'} tone={isActive ? 'success' : 'neutral'} />}
      lines={[
        `Ne zaman: ${automationTriggerText(trigger, triggerDays, triggerAmount)}`,
        `Ne yapılsın: ${automationActionLabel(action, trigger)}`,
        `${rule.runCount} kez çalıştı · son tarama ${dateTime(rule.lastRunAt)}`,
        ...rule.recentRuns
          .slice(0, 5)
          .map(
            ({ createdAt, status, message }) =>
              `${dateTime(createdAt)} — ${status === 'FAILED' ? 'Hata: ' : ''}${message}`,
          ),
      ]}
      actions={[
        onEdit && { label: isActive ? 'Kapat' : 'Aç', busy: busy !== null, onPress: toggle },
        onEdit && { label: 'Düzenle', onPress: onEdit },
        onEdit && { label: 'Sil', destructive: true, onPress: onDelete },
      ]}
    />
  );
}
