/*
 * Reads the number on a tile, taps the tile and expects one of the answers that follow to hold
 * that many records. The replaced `fetch` notes the totals on the way.
 */
import { waitFor } from '@testing-library/react-native';
import type { LowStockRow } from '@/data/api/inventory/stock-reports';
import { startSignedIn } from '@/data/testing';
import { named, nameOf, tapNamed, walk } from '@/ui/walk';

test.each([
  ['/tasks', 'Gecikmiş: '],
  ['/tasks', 'Bugün: '],
  ['/inventory', 'Aktif ürün: '],
  ['/inventory', 'Stoklu ürün: '],
  ['/inventory', 'Hizmet: '],
  ['/inventory', 'Düşük stok: '],
  ['/inventory', 'Stokta olmayan: '],
  ['/inventory', 'Aktif rezervasyon: '],
  ['/', 'Vadesi Geçen, '],
  ['/', 'Düşük Stok, '],
  ['/', 'Stoğu Tükenen, '],
  ['/', 'Risk Limiti Aşılan Cariler, '],
])('on %s, "%s" opens as many records as it counts', async (address, tile) => {
  await startSignedIn();
  const totals: number[] = [];
  const send = global.fetch;
  global.fetch = async (input, init) => {
    const answer = await send(input, init);
    // A body can be read only once, so a clone is read and the app keeps the original.
    const { data, meta } = await answer.clone().json();
    totals.push(meta?.total ?? data?.pagination?.total ?? data?.length);
    // A product that runs short in two warehouses counts once.
    if (/low-stock/.test(`${input}`))
      totals.push(new Set(data.map((row: LowStockRow) => row.productId)).size);
    return answer;
  };
  await walk([address]);
  // Gives undefined until the tile's name holds a digit, which is what the wait below relies on.
  const count = () => {
    const found = named(tile);
    return found && /\d+/.exec(nameOf(found))?.[0];
  };
  await waitFor(() => expect(count()).toBeDefined());
  const counted = Number(count());
  // Forgets the totals noted so far, or the answer that filled the tile could itself pass for the
  // list.
  totals.length = 0;
  await tapNamed(tile);
  await waitFor(() => expect(totals).toContain(counted));
});
