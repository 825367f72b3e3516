/*
 * Fills the asset register of the sample furniture company in one history event. The assets are
 * described by age and by the names of departments and employees, and the event turns these into
 * dates and ids when it runs. The branches, departments and employees must therefore be there
 * before it.
 */
import { type FixedAssetRequest, fixedAssetRequestSchema } from '@/domain';
import { addDays, turkishDay } from '@/lib';
import { nextCode } from '../company/numbering';
import { findByName, type HistoryEvent } from '../history';
import { now } from '../store';

/**
 * Leaves out the code and the purchase date, which are worked out when the event runs.
 */
type Thing = Omit<FixedAssetRequest, 'code' | 'acquisitionDate'> & {
  /** How old it is, in days. */
  age: number;
  /**
   * Without one, the asset gets no department and goes to the main branch.
   */
  department?: string;
  /** The last name of the employee who has it. */
  holder?: string;
  /** What it was sold for, and how many days ago. */
  sold?: { daysAgo: number; amount: string };
};

/**
 * Shared by several assets, which spread it first and then add their own values.
 */
const machine = { category: 'Makine ve teçhizat', usefulLifeYears: 10, location: 'Organize sanayi atölyesi' };
const car = { category: 'Kamyon / kamyonet', usefulLifeYears: 4, prorateFirstYear: true };
const computer = { category: 'Bilgisayar ve çevre birimleri', usefulLifeYears: 4 };

/**
 * The order decides the codes, as each asset takes the next free one in turn.
 */
const things: Thing[] = [
  {
    ...machine,
    name: 'Beş eksenli CNC işleme merkezi ve emiş ünitesi',
    cost: '1850000',
    age: 760,
    department: 'Üretim',
    holder: 'Sarı',
  },
  { ...machine, name: 'Yatar daire testere', cost: '265000', age: 4310, department: 'Üretim' },
  {
    ...machine,
    name: 'Kenar bantlama makinesi',
    cost: '540000',
    age: 1480,
    department: 'Üretim',
    salvageValue: '40000',
  },
  {
    ...machine,
    name: 'Sanayi tipi dikiş makinesi',
    cost: '48000',
    age: 2020,
    department: 'Döşeme atölyesi',
    holder: 'Polat',
  },
  {
    ...car,
    name: 'Kamyonet 42 ABC 017',
    cost: '985000',
    age: 395,
    department: 'Üretim',
    holder: 'Bozkurt',
    serialNumber: 'NM0-42-017',
  },
  { ...car, name: 'Panelvan 42 DEF 108', cost: '310000', age: 1990, sold: { daysAgo: 70, amount: '285000' } },
  {
    ...computer,
    name: 'Tasarım bilgisayarı',
    cost: '74000',
    age: 510,
    department: 'Satış',
    holder: 'Özdemir',
    serialNumber: 'PC-26-0031',
  },
  {
    ...computer,
    name: 'Depo el terminali',
    cost: '21500',
    age: 120,
    department: 'Üretim',
    holder: 'Aydın',
    serialNumber: 'ET-0093',
  },
  {
    category: 'Özel maliyetler (kira)',
    usefulLifeYears: 5,
    method: 'DECLINING_BALANCE',
    name: 'Selçuklu mağazası vitrin ve aydınlatma tadilatı',
    cost: '168000',
    age: 880,
    department: 'Selçuklu mağazası',
  },
];

export const buyAssets: HistoryEvent = {
  daysAgo: 60,
  apply(records) {
    // The day of the event, not the present: the sums below count from 60 days ago. An age of 760
    // gives 60 - 760, so 700 days before the event, and a sale 70 days ago falls 10 days before
    // it. An age under 60 would put the purchase after the event.
    const today = turkishDay(now());
    const [main, shop] = ['Merkez ve atölye', 'Selçuklu mağazası'].map((name) =>
      findByName(records.branches, name),
    );
    for (const { age, department, holder, sold, ...thing } of things) {
      // The code is asked for inside the loop because each asset created moves the highest one on.
      // A department's name must be found, while an unknown last name just leaves the asset
      // without a holder.
      const request = fixedAssetRequestSchema.parse({
        ...thing,
        code: nextCode(records.fixedAssets, 'DMR'),
        acquisitionDate: addDays(today, 60 - age),
        branchId: (department === shop?.name ? shop : main)?.id,
        departmentId: department && findByName(records.departments, department).id,
        employeeId: holder && records.employees.with('lastName', holder)[0]?.id,
      });
      // Status and disposal are added after the parse, as they belong to the stored asset and not
      // to the request.
      records.fixedAssets.create({
        ...request,
        status: sold ? 'SOLD' : 'ACTIVE',
        disposalDate: sold && addDays(today, 60 - sold.daysAgo),
        disposalAmount: sold?.amount,
      });
    }
  },
};
