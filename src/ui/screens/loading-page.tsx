import { StyleSheet, View } from '@/design-system';
import { MIN_TOUCH, s } from '../constants';
import { useColumnMargin } from '../device';
import { useKnownFrame } from './frames';
import { LoadingSkeleton } from './loading';
import { RecordHead } from './record-head';
import { Screen } from './screen';
import { ScrollTabs } from './scroll-tabs';

/** Takes room where a text is on its way. */
const BLANK = '\u00a0';

/** Stands in place of a record's page while it is read, with all around it that is known already. */
export function LoadingPage({ label }: { label?: string }) {
  const known = useKnownFrame();
  const columnMargin = useColumnMargin();
  const tabs = known?.tabs ?? [];
  return (
    <Screen
      head={
        known && (
          <RecordHead
            title={known.title || BLANK}
            subtitle={known.subtitle ? BLANK : undefined}
            amount={known.amount ? BLANK : undefined}
          />
        )
      }
      footer={known?.footer && <View style={styles.button} />}
    >
      <LoadingSkeleton label={label} />
      {tabs.length > 0 && (
        <View aria-hidden style={[styles.tabs, { marginHorizontal: -(s.lg + columnMargin) }]}>
          <ScrollTabs
            tabs={tabs.map((tab) => ({ key: tab, label: tab }))}
            active={tabs[0] ?? ''}
            onChange={() => {}}
          />
        </View>
      )}
    </Screen>
  );
}

const styles = StyleSheet.create({
  button: { height: MIN_TOUCH + 4 },
  tabs: { pointerEvents: 'none' },
});
