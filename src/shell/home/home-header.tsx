/*
 * Draws the band at the top of the home: greeting, day, company and the bell with its count.
 * Greeting and day are strings that useClock derives from the current time and checks again each
 * minute, so an open page moves on by itself. The layout decides the arrangement: in 'app' the
 * company's mark takes the top row and the greeting goes below it, otherwise the greeting takes
 * the top row. Company and bell are buttons that lead to their own pages.
 */
import { useRouter } from 'expo-router';
import Bell from 'lucide-react-native/icons/bell';
import Building2 from 'lucide-react-native/icons/building-2';
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import { useSyncExternalStore } from 'react';
import { useAuth, useCompanyBrand, useSelectedCompany, useTenant } from '@/data';
import { iconSize, Pressable, px, radius, StyleSheet, Text, useAccent, View } from '@/design-system';
import { turkishTime } from '@/lib';
import { fontSize, kitStyles, MIN_TOUCH, s, theme, useInsets } from '@/ui';
import { useMobileLayout } from '../mobile-layout';
import { CompanyMark } from '../navigation/company-mark';

/**
 * The zone is fixed, so a device set to another zone shows the same day. At 21:00 UTC it is
 * already midnight in Istanbul, and the next day's name appears.
 */
const dayFormat = new Intl.DateTimeFormat('tr-TR', {
  weekday: 'long',
  day: 'numeric',
  month: 'long',
  timeZone: 'Europe/Istanbul',
});

/** By the clock of Türkiye. */
export function greetingAt(now: Date): string {
  // Relies on turkishTime beginning with a two-digit hour on the 24-hour clock. 02:59 UTC is 05:59
  // in Türkiye, which gives 5 and the night greeting; a minute later the hour is 6 and the morning
  // begins. Each limit belongs to the later greeting.
  const hour = Number(turkishTime(now).slice(0, 2));
  if (hour < 6) return 'İyi geceler';
  if (hour < 12) return 'Günaydın';
  return hour < 18 ? 'İyi günler' : 'İyi akşamlar';
}

/**
 * The subscribe function for useClock. It stands outside the components because
 * useSyncExternalStore subscribes anew whenever it is given a different function, which would
 * restart the timer on each render. Every tick makes React call the snapshot again, and it renders
 * only if the string differs, so a new greeting may come up to a minute late.
 */
function everyMinute(look: () => void): () => void {
  const timer = setInterval(look, 60_000);
  return () => clearInterval(timer);
}

/** What `read` makes of the time. The home page may stay open for days. */
const useClock = (read: (now: Date) => string) => useSyncExternalStore(everyMinute, () => read(new Date()));

/** The band that greets the user and tells which company the figures below belong to. */
export function Header({ unread }: { unread: number }) {
  const router = useRouter();
  // Used only in the 'app' layout, where the band itself has to clear the status bar.
  const insets = useInsets();
  // A panel stands beside or above the band, shows the company's mark and keeps clear of the status bar.
  const standsAlone = useMobileLayout() === 'app';
  const { user } = useAuth();
  // Options and loading matter only for the placeholder: it shows while the companies are being
  // loaded for the first time. If loading ends without a company, neither placeholder nor pill is
  // drawn.
  const { options, loading } = useTenant();
  const company = useSelectedCompany();
  const brand = useCompanyBrand();
  const timeOfDay = useClock(greetingAt);
  // format can be passed on without its object because Intl.DateTimeFormat returns it already
  // bound. useClock needs a reader that gives a string: a new object on every call would look like
  // a change each time and make React render without end.
  const day = useClock(dayFormat.format);
  // Built once and placed either in the top row or below it. It takes the free width only in the
  // row, where it pushes the bell to the edge. Without a first name the filter drops the gap, so
  // the greeting stands without a trailing comma.
  const greeting = (
    <View style={!standsAlone && kitStyles.flex}>
      <Text role="heading" style={styles.greeting}>
        {[timeOfDay, user?.firstName].filter(Boolean).join(', ')}
      </Text>
      <Text style={styles.day}>{day}</Text>
    </View>
  );

  // The rounded lower corners and the extra space for the status bar belong to the 'app' layout
  // alone.
  return (
    <View style={[styles.band, standsAlone && [styles.standsAlone, { paddingTop: insets.top + s.sm }]]}>
      <View style={[kitStyles.column, styles.content]}>
        <View style={styles.topRow}>
          {standsAlone ? (
            <>
              <CompanyMark brand={brand} size={34} />
              <Text numberOfLines={1} style={styles.company}>
                {brand.name}
              </Text>
            </>
          ) : (
            greeting
          )}
          <BellButton unread={unread} />
        </View>
        {standsAlone && greeting}
        {!options && loading && <View style={[styles.pill, styles.expectedPill]} />}
        {company && (
          <Pressable
            role="button"
            aria-label={`Şirket: ${company.name}. Değiştir`}
            hitSlop={s.xs}
            onPress={() => router.push('/select-company')}
            style={({ pressed }) => [styles.pill, pressed && styles.pressed]}
          >
            <View>
              <Building2 color={theme.sidebarTextMuted} size={iconSize.dense} />
            </View>
            <Text numberOfLines={1} style={styles.pillText}>
              {company.name}
            </Text>
            <View>
              <ChevronDown color={theme.sidebarTextMuted} size={iconSize.dense} />
            </View>
          </Pressable>
        )}
      </View>
    </View>
  );
}

/**
 * The spoken label gives the exact count, while the badge is cut to fit: 99 shows as 99, 100 as
 * 99+. At zero the badge is missing and the label mentions no number.
 */
function BellButton({ unread }: { unread: number }) {
  const router = useRouter();
  const { fillOnDark } = useAccent();
  return (
    <Pressable
      role="button"
      aria-label={unread > 0 ? `Bildirimler, ${unread} okunmamış` : 'Bildirimler'}
      onPress={() => router.push('/notifications')}
      style={({ pressed }) => [styles.bell, pressed && styles.pressed]}
    >
      <Bell color={theme.sidebarText} size={iconSize.touch} strokeWidth={iconSize.strokeWidth} />
      {unread > 0 && (
        <View style={[styles.badge, { backgroundColor: fillOnDark }]}>
          <Text allowFontScaling={false} style={styles.badgeText}>
            {unread > 99 ? '99+' : unread}
          </Text>
        </View>
      )}
    </Pressable>
  );
}

/**
 * The bell is a circle because its radius is half of MIN_TOUCH. The badge likewise is 22 high with
 * a radius of 11, so a single digit sits in a circle and '99+' stretches it sideways, as only its
 * minimum width is set. Its font does not scale with the system's, since the height is fixed.
 */
const styles = StyleSheet.create({
  band: { backgroundColor: theme.sidebarBg, paddingBottom: s.lg, paddingTop: s.md },
  standsAlone: { borderBottomLeftRadius: 24, borderBottomRightRadius: 24 },
  content: { gap: s.md, paddingHorizontal: s.lg },
  topRow: { alignItems: 'center', flexDirection: 'row', gap: s.sm },
  company: { color: theme.sidebarText, flex: 1, fontSize: fontSize.base, fontWeight: 600 },
  bell: {
    alignItems: 'center',
    backgroundColor: theme.sidebarSurface,
    borderRadius: MIN_TOUCH / 2,
    height: MIN_TOUCH,
    justifyContent: 'center',
    width: MIN_TOUCH,
  },
  badge: {
    alignItems: 'center',
    borderColor: theme.sidebarBg,
    borderRadius: 11,
    borderWidth: 2,
    height: 22,
    justifyContent: 'center',
    minWidth: 22,
    paddingHorizontal: 4,
    position: 'absolute',
    right: -4,
    top: -4,
  },
  badgeText: { color: theme.textOnBrand, fontSize: 11, fontWeight: 700 },
  pressed: { opacity: 0.7 },
  greeting: { color: theme.textOnBrand, fontSize: fontSize.xl, fontWeight: 800 },
  day: { color: theme.sidebarTextMuted, fontSize: fontSize.sm, marginTop: 2 },
  pill: {
    alignItems: 'center',
    alignSelf: 'flex-start',
    backgroundColor: theme.sidebarSurface,
    borderRadius: px(radius.full),
    flexDirection: 'row',
    gap: s.sm,
    maxWidth: '100%',
    minHeight: 36,
    paddingHorizontal: s.md,
  },
  // Holds the pill's place, so that nothing below it moves as the company's name arrives.
  expectedPill: { width: 200 },
  pillText: { color: theme.sidebarText, flexShrink: 1, fontSize: fontSize.sm, fontWeight: 600 },
});
