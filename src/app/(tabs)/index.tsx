/*
 * Draws the home page: the header, then the company's figures in sections that the user can order,
 * hide and extend with reports. `DashboardScreen` decides between a skeleton, a failure page and
 * the figures, and puts each of them into `HomePage`, so that the header and pull-to-refresh
 * remain in every state. `HomeSections` then combines the fixed sections with the reports of the
 * user's layout, and draws them one by one.
 */
import { HeaderHeightContext } from 'expo-router/react-navigation';
import { StatusBar } from 'expo-status-bar';
import { type ReactNode, useContext, useState } from 'react';
import { useIsScreenFocused, useUserPreferences } from '@/data';
import { EmptyState, RefreshControl, ScrollView, View } from '@/design-system';
import { AttentionList } from '@/shell/home/attention-list';
import { BalanceCard } from '@/shell/home/balance-card';
import { HomeCustomizeSheet } from '@/shell/home/customize-sheet';
import { type DashboardSummary, useDashboardSummary } from '@/shell/home/dashboard-summary';
import { PanelSetup, WorkspaceSetup } from '@/shell/home/first-run-cards';
import { Header } from '@/shell/home/home-header';
import { orderSections, useHomeLayout } from '@/shell/home/home-layout';
import { HomeReportWidget } from '@/shell/home/home-report-widget';
import { MetricStrip } from '@/shell/home/metric-strip';
import { QuickActions } from '@/shell/home/quick-actions';
import { RecentMovements } from '@/shell/home/recent-movements';
import { TrainingInvite } from '@/shell/home/training-invite';
import { WhatsNewSheet } from '@/shell/home/whats-new-sheet';
import { roomForSetupFab } from '@/shell/setup-fab';
import {
  ErrorState,
  kitStyles,
  LoadingSkeleton,
  RefreshButton,
  RefreshError,
  ScreenFooter,
  TextButton,
  useDebounced,
} from '@/ui';

export { ScreenErrorBoundary as ErrorBoundary } from '@/ui';

/**
 * These keys also stand in the labels below and in the cases of `draw`. A key added only here
 * would be looked up as a report and draw nothing.
 */
const HOME_SECTIONS = ['balance', 'quick', 'alerts', 'metrics', 'recent'] as const;

const HOME_SECTION_LABELS: Readonly<Record<string, string>> = {
  balance: 'Bakiye kartı',
  quick: 'Hızlı işlemler',
  alerts: 'Dikkat gerektirenler',
  metrics: 'Özet göstergeler',
  recent: 'Son cari hareketler',
};

export default function DashboardScreen() {
  const { data, error, offline, loading, refreshing, refresh } = useDashboardSummary();
  /** The figures give way to a failure only where the user has asked for them again. */
  const [wasAsked, setAsked] = useState(false);
  // Setting state while rendering makes React render again at once. The flag is false by then, so
  // this doesn't loop.
  if (wasAsked && !error) setAsked(false);
  // With older figures at hand, an error from a background refresh leaves them standing under a
  // message. The failure page comes when there are no figures, or when the error follows a reload
  // that the user asked for.
  const hasFailed = error !== null && (wasAsked || !data);
  const reload = async () => {
    // The flag is set after the wait. Set earlier, it would be cleared by the check above while
    // there is no error yet, and the failure would then pass for a background one. The retry in
    // `RefreshError` calls `refresh` itself, so the figures stay even if that fails.
    await refresh();
    setAsked(true);
  };
  // How the user has arranged the page mostly comes just behind the figures, which needn't move if they wait for that.
  const preferences = useUserPreferences();
  // Follows the end of loading with a delay, which limits how long the page waits for the
  // preferences.
  const hadMoment = useDebounced(!loading);
  // The wait ends with whichever comes first: the preferences, their failure or the end of that
  // delay.
  const isArranging = !preferences.loaded && !preferences.error && !hadMoment;

  // After a failure the skeleton shows only while another try runs; the preferences are not waited
  // for then.
  if (loading || (hasFailed ? refreshing : isArranging)) {
    return (
      <HomePage unread={0} refreshing={refreshing} onRefresh={reload}>
        <LoadingSkeleton label="Ana sayfa özeti hazırlanıyor" />
      </HomePage>
    );
  }
  // The check for `data` also tells TypeScript that the figures exist from here on.
  if (hasFailed || !data) {
    // Under its header, as another company may be the way out.
    return (
      <HomePage unread={0} refreshing={refreshing} onRefresh={reload}>
        <EmptyState
          title="Yüklenemedi"
          description={offline ? 'Gösterge paneli yüklenemedi.' : (error ?? undefined)}
        />
        <TextButton label="Tekrar dene" onPress={reload} />
      </HomePage>
    );
  }
  return (
    <HomePage unread={data.notificationSummary.unreadCount} refreshing={refreshing} onRefresh={reload}>
      {error && <RefreshError message={error} onRetry={refresh} />}
      <PanelSetup />
      <WorkspaceSetup />
      <TrainingInvite />
      <WhatsNewSheet />
      <HomeSections data={data} />
    </HomePage>
  );
}

type HomePageProps = { unread: number; refreshing: boolean; onRefresh: () => void; children: ReactNode };

/** The page scrolls together with its header, which reaches up under the status bar. */
function HomePage({ unread, refreshing, onRefresh, children }: HomePageProps) {
  // Tabs stay mounted when another one is opened, so without this check the home page would go on
  // setting a light status bar for screens in front of it.
  const inFront = useIsScreenFocused();
  // The context is undefined where no navigator header stands above, and then the page's own
  // header lies behind the status bar.
  const underPageHeader = Boolean(useContext(HeaderHeightContext));
  return (
    <View style={kitStyles.flex}>
      <ScrollView
        refreshControl={<RefreshControl onRefresh={onRefresh} refreshing={refreshing} />}
        style={kitStyles.screen}
      >
        {inFront && !underPageHeader && <StatusBar style="light" />}
        <Header unread={unread} />
        <View style={[kitStyles.screenContent, kitStyles.column, roomForSetupFab]}>
          <RefreshButton refreshing={refreshing} onRefresh={onRefresh} />
          {children}
        </View>
      </ScrollView>
      <ScreenFooter />
    </View>
  );
}

/** What the user sees of the company, in the user's own order. */
function HomeSections({ data }: { data: DashboardSummary }) {
  const home = useHomeLayout();
  const [customizing, setCustomizing] = useState(false);
  const { layout, loaded, error, offline, refresh } = home;
  // Report ids share one list with the section keys, so the user can place a report between two
  // fixed sections.
  const keys = orderSections([...HOME_SECTIONS, ...layout.reports.map(({ id }) => id)], layout);

  const draw = (key: string) => {
    switch (key) {
      case 'balance':
        return <BalanceCard key={key} data={data} />;
      case 'quick':
        return <QuickActions key={key} />;
      case 'alerts':
        return <AttentionList key={key} data={data} />;
      case 'metrics':
        return <MetricStrip key={key} data={data} />;
      case 'recent':
        // Without a summary of current accounts this gives an empty value, which React leaves out.
        return (
          data.currentAccountSummary && (
            <RecentMovements key={key} transactions={data.currentAccountSummary.recentTransactions} />
          )
        );
      // Whatever isn't a fixed section is taken for a report id. An id that the layout doesn't
      // hold draws nothing.
      default: {
        const report = layout.reports.find(({ id }) => id === key);
        return report && <HomeReportWidget key={key} {...report} />;
      }
    }
  };
  // Hidden keys are dropped before drawing, but the sheet gets the full sections and layout, so
  // that they can be brought back. Until the layout has loaded, `unavailable` holds an error with
  // a retry or a skeleton; afterwards it is false.
  return (
    <>
      {keys.filter((key) => !layout.hidden.includes(key)).map(draw)}
      <TextButton label="Ana ekranı düzenle" onPress={() => setCustomizing(true)} />
      <HomeCustomizeSheet
        visible={customizing}
        onClose={() => setCustomizing(false)}
        sections={HOME_SECTIONS}
        labels={HOME_SECTION_LABELS}
        layout={layout}
        onChange={home.save}
        error={home.saveError}
        unavailable={
          !loaded &&
          (error ? (
            <ErrorState message={error} offline={offline} onRetry={refresh} />
          ) : (
            <LoadingSkeleton label="Ana ekranınız hazırlanıyor" />
          ))
        }
      />
    </>
  );
}
