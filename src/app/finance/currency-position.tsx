/*
 * Shows, for each currency, what is held, what is owed either way and the net of it, with the lira
 * value of the whole on top. One query brings all the figures; nothing is converted or added up
 * here. Currencies without a rate are missing from the lira total, so they are named in a warning
 * with a link to the page where rates are entered.
 */
import { useRouter } from 'expo-router';
import { useQuery } from '@/data';
import { currencyRates } from '@/features/finance/currency-api';
import { LinkRow, Muted, money, Notice, Panel, QueryScreen, qty, ReportRow, StatTile, StatTiles } from '@/ui';

export default function CurrencyPositionScreen() {
  const router = useRouter();
  const position = useQuery(currencyRates.position());
  // `...amounts` gathers the figures that are in the row's own currency, and each is formatted
  // with it. `netTry` and `totalNetTry` are in lira and go to money without a currency. The total
  // is made a number before its sign is tested: "-250.00" colours the tile, zero does not. The
  // rate is no sum of money and is therefore written with qty.
  return (
    <QueryScreen query={position} testID="currency-position">
      {({ totalNetTry, missingRates, rows }) => (
        <>
          <StatTiles>
            <StatTile
              label="Net pozisyon (TL karşılığı)"
              value={money(totalNetTry)}
              hint="Son satış kurlarıyla"
              tone={Number(totalNetTry) < 0 ? 'error' : undefined}
            />
          </StatTiles>
          {missingRates.length > 0 && (
            <>
              <Notice tone="warning">
                {`${missingRates.join(', ')} için kur yok; TL toplamına dahil edilmedi.`}
              </Notice>
              <LinkRow title="Kur girin" onPress={() => router.push('/finance/currency-rates')} />
            </>
          )}
          <Panel>
            {rows.length === 0 && <Muted>Hesap bakiyesi yok.</Muted>}
            {rows.map(({ currency, rate, netTry, ...amounts }) => (
              <ReportRow
                key={currency}
                title={currency}
                strong
                amount={['Net', money(amounts.net, currency)]}
                values={[
                  ['Kasa', money(amounts.cash, currency)],
                  ['Banka', money(amounts.bank, currency)],
                  ['Cari alacak', money(amounts.receivables, currency)],
                  ['Cari borç', money(amounts.payables, currency)],
                  ['Portföydeki çek/senet', money(amounts.chequesReceivable, currency)],
                  ['Verilen çek/senet', money(amounts.chequesPayable, currency)],
                  ['Kur', qty(rate)],
                  ['TL karşılığı', money(netTry)],
                ]}
              />
            ))}
          </Panel>
        </>
      )}
    </QueryScreen>
  );
}
