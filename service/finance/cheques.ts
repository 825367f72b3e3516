import type { z } from 'zod';
import type { ChequeNoteStatus, createChequeNoteRequestSchema } from '@/domain';
import { bookOnAccount } from '../current-accounts/ledger';
import type { CompanyRecords } from '../records';

type ChequeRequest = z.output<typeof createChequeNoteRequestSchema>;

export type Cheque = ChequeRequest & { status: ChequeNoteStatus };

/** Takes in a cheque or note, or gives one out. With either the debt on the current account ends. */
export function enterCheque(records: CompanyRecords, cheque: ChequeRequest) {
  const { kind, serialNumber, currentAccountId, amount, issueDate } = cheque;
  const isReceived = cheque.direction === 'RECEIVED';
  const direction = isReceived ? 'CREDIT' : 'DEBIT';
  bookOnAccount(records, {
    currentAccountId,
    type: kind === 'CHEQUE' ? `CHECK_${direction}` : `PROMISSORY_NOTE_${direction}`,
    direction,
    amount,
    date: issueDate,
    documentNumber: serialNumber,
    description: `${isReceived ? 'Alınan' : 'Verilen'} ${kind === 'CHEQUE' ? 'çek' : 'senet'} ${serialNumber}`,
  });
  return records.cheques.create({ ...cheque, status: isReceived ? 'PORTFOLIO' : 'ISSUED' });
}
