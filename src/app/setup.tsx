/*
 * Guides a permitted user through the setup steps, with progress on top and the steps in groups
 * below. One status query feeds both parts; the steps either open an editor in their card or show
 * a link to another screen. Saving in an editor finishes the step and, where it was not yet done,
 * acknowledges it. Cards report their position on layout, so the guide can scroll to the step that
 * comes next. Coming back to this screen refreshes the status.
 */
import { useLocalSearchParams } from 'expo-router';
import Building2 from 'lucide-react-native/icons/building-2';
import Database from 'lucide-react-native/icons/database';
import Palette from 'lucide-react-native/icons/palette';
import { type ComponentType, Fragment, useEffect, useRef } from 'react';
import { Permission, useIsScreenFocused } from '@/data';
import { type ScrollView, StyleSheet, View } from '@/design-system';
import { SETUP_GROUP_LABELS, type SetupGroup, type SetupStepKey } from '@/domain';
import { BrandStep, LogoStep } from '@/features/customization/brand-steps';
import { TypographyStep } from '@/features/customization/typography-step';
import { CompanyStep } from '@/features/settings/company-step';
import { useExpandedStep } from '@/features/setup/expanded-step';
import { CashAccountStep, CurrentAccountStep, WarehouseStep } from '@/features/setup/first-records';
import { LinkStep } from '@/features/setup/link-step';
import { StepCard } from '@/features/setup/step-card';
import {
  acknowledgeSetupStep,
  refreshSetup,
  type SetupStatus,
  type SetupStep,
  type SetupStepProps,
  setSetupDismissed,
  useSetupStatus,
} from '@/shell/setup-status';
import {
  FormPanels,
  IconTile,
  type IconTone,
  type IconType,
  kitStyles,
  Muted,
  Notice,
  Panel,
  ProgressBar,
  QueryScreen,
  RequirePermission,
  Screen,
  SectionTitle,
  Strong,
  s,
  TONES,
  Toggle,
  useAction,
} from '@/ui';

/** What fills in a step right here; the others are links. */
const EDITORS: Readonly<Partial<Record<SetupStepKey, ComponentType<SetupStepProps>>>> = {
  company: CompanyStep,
  logo: LogoStep,
  brand: BrandStep,
  typography: TypographyStep,
  warehouse: WarehouseStep,
  cashAccount: CashAccountStep,
  currentAccount: CurrentAccountStep,
};

type Group = { key: SetupGroup; icon: IconType; tone: IconTone };

/**
 * The order here is the order on the screen. A step whose group is not listed would not be drawn,
 * so a new group needs its entry here.
 */
const GROUPS: readonly Group[] = [
  { key: 'company', icon: Building2, tone: 'blue' },
  { key: 'brand', icon: Palette, tone: 'red' },
  { key: 'data', icon: Database, tone: 'green' },
];

export default function SetupScreen() {
  return (
    <RequirePermission
      permission={Permission.SETTINGS_UPDATE}
      refusal={
        <Screen>
          <Notice>Kurulum sihirbazı şirket ayarlarını değiştirme yetkisi olan kullanıcılara açıktır.</Notice>
        </Screen>
      }
    >
      <SetupGuide />
    </RequirePermission>
  );
}

/**
 * Kept apart from SetupScreen so that the status query and the refresh belong to the guide and
 * start when it mounts, not with the permission check around it.
 */
function SetupGuide() {
  const status = useSetupStatus();
  // Shared by two children: QueryScreen attaches it to its scroll view, and Steps scrolls through
  // it by way of onNext.
  const scrollRef = useRef<ScrollView>(null);
  useRefreshOnReturn();
  return (
    <QueryScreen
      query={status}
      loadingLabel="Kurulum durumu yükleniyor"
      scrollRef={scrollRef}
      testID="setup-screen"
    >
      {(setup) => (
        <FormPanels>
          <Progress {...setup} />
          <Steps steps={setup.steps} onNext={(top) => scrollRef.current?.scrollTo({ y: top - s.sm })} />
        </FormPanels>
      )}
    </QueryScreen>
  );
}

/** A step may have been finished on the screen that it leads to. */
function useRefreshOnReturn() {
  const isInFront = useIsScreenFocused();
  // A ref, since changing it needs no new render. It starts false, so the first focus does not
  // refresh on top of the query's own load; once true it stays true, and each later return
  // refreshes.
  const wasLeft = useRef(false);
  useEffect(() => {
    if (!isInFront) wasLeft.current = true;
    else if (wasLeft.current) refreshSetup();
  }, [isInFront]);
}

function Progress({ completed, total, dismissed }: SetupStatus) {
  const { run } = useAction();
  // At least, not exactly, the total. This also covers a total of 0, which would otherwise be
  // divided by below. With 3 of 7 done the title says 4 steps are left and the bar shows
  // Math.round(42.86), which is 43.
  const isComplete = completed >= total;
  return (
    <Panel>
      <SectionTitle>{isComplete ? 'Kurulum tamamlandı' : `${total - completed} adım kaldı`}</SectionTitle>
      <Muted>
        Logonuz, yazı tipiniz ve ilk kayıtlarınız tamamlandıkça uygulama tamamen şirketinize göre görünür.
      </Muted>
      <ProgressBar
        percent={isComplete ? 100 : Math.round((100 * completed) / total)}
        label="Zorunlu adımlar"
      />
      <Muted>{`${completed}/${total} zorunlu adım`}</Muted>
      <Toggle
        label="Sağ alttaki düğmeyi küçült"
        hint="Sihirbaz Menü › Kurulum sihirbazı'ndan her zaman açılabilir."
        value={dismissed}
        onChange={(value) => run('dismiss', () => setSetupDismissed(value))}
        testID="setup-dismiss"
      />
    </Panel>
  );
}

type StepsProps = Pick<SetupStatus, 'steps'> & { onNext: (top: number) => void };

function Steps({ steps, onNext }: StepsProps) {
  // The route may name a step to open first. It is matched against the steps at hand, so an
  // unknown name ends up as undefined and is not passed on.
  const { step: asked } = useLocalSearchParams<{ step?: string }>();
  const { expanded, toggle, finish, place } = useExpandedStep(
    steps,
    onNext,
    steps.find(({ key }) => key === asked)?.key,
  );
  const { run } = useAction();
  // Runs when an editor reports that it is done. The card is finished first, without waiting for
  // the request; a step that already counts as done sends nothing.
  const saved = ({ key, done }: SetupStep) => {
    finish(key);
    // What is saved is decided, also where it leaves things as they are, such as no logo.
    if (!done) run('acknowledge', () => acknowledgeSetupStep(key), { pending: null });
  };
  return GROUPS.map(({ key: group, icon, tone }) => {
    const ofGroup = steps.filter((step) => step.group === group);
    // A group without steps leaves out its heading as well, which would otherwise read 0/0.
    if (ofGroup.length === 0) return null;
    const doneCount = ofGroup.filter(({ done }) => done).length;
    // A fragment puts no view around the group. A wrapping view would make the layout offsets of
    // its cards start again at zero in each group, and onNext needs them along the whole page.
    return (
      <Fragment key={group}>
        <View style={[kitStyles.row, styles.groupHead]}>
          <IconTile icon={icon} tone={tone} size={28} />
          <View style={kitStyles.flex}>
            <SectionTitle action={<Strong>{`${doneCount}/${ofGroup.length}`}</Strong>}>
              {SETUP_GROUP_LABELS[group]}
            </SectionTitle>
          </View>
        </View>
        {ofGroup.map((step, index) => {
          const { key } = step;
          // Undefined for a step without an entry in EDITORS, which then gets a LinkStep. The
          // capital letter is needed for JSX to treat the variable as a component.
          const Editor = EDITORS[key];
          // Positions start again at 1 in each group, in the order in which the steps arrive.
          return (
            <StepCard
              key={key}
              step={step}
              position={index + 1}
              color={TONES[tone].fg}
              expanded={key === expanded}
              onPress={() => toggle(key)}
              onLayout={({ nativeEvent }) => place(key, nativeEvent.layout.y)}
            >
              {Editor ? <Editor onDone={() => saved(step)} /> : <LinkStep step={key} />}
            </StepCard>
          );
        })}
      </Fragment>
    );
  });
}

// In line with the title, which keeps its distance above.
const styles = StyleSheet.create({ groupHead: { alignItems: 'flex-end' } });
