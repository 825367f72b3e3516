/*
 * Works out what a user may do with a trade document and returns it as one main action and a list
 * of others. The document's kind and status, the user's permissions and the documents already
 * derived from it decide what is offered. Steps that change the document are handed to the
 * caller's `take`, while editing, copying, shipping and payments open another screen. Saving as a
 * template runs right here.
 */
import { useRouter } from 'expo-router';
import Copy from 'lucide-react-native/icons/copy';
import Link from 'lucide-react-native/icons/link';
import Pencil from 'lucide-react-native/icons/pencil';
import Truck from 'lucide-react-native/icons/truck';
import { isReceivable, useOpenAmount } from '@/business/settlement';
import { TRADE_PERMISSIONS } from '@/business/trade-permissions';
import { Permission, type TradeDocument, useCompanyModules, usePermissions } from '@/data';
import {
  TRADE_CONVERSIONS,
  TRADE_DOCUMENT_KIND_META,
  TRADE_DOCUMENT_STATUS_LABELS,
  TRADE_STATUS_TRANSITIONS,
  type TradeDocumentKind,
} from '@/domain';
import { type Action, type Actions, useAction } from '@/ui';
import type { DocumentStep } from './document-step-sheet';
import { toTemplateLine } from './template-line';
import { templates } from './templates-api';

/**
 * All that the user may do with a document in its present state: what comes next, and the rest.
 * `take` asks before a step that changes the document, or makes another one of it.
 */
export function useDocumentActions(document: TradeDocument, take: (step: DocumentStep) => void) {
  const { id, kind, status } = document;
  const { side, posts, stockDirection } = TRADE_DOCUMENT_KIND_META[kind];
  const router = useRouter();
  const { can } = usePermissions();
  // What the app doesn't know yet, it only shows.
  const isKnown = kind in TRADE_DOCUMENT_KIND_META;
  // Managing and posting are separate rights, and each depends on the side that the document's
  // kind belongs to.
  const mayManage = isKnown && can(TRADE_PERMISSIONS[side].manage);
  const mayPost = isKnown && can(TRADE_PERMISSIONS[side].post);
  // Both are hooks and so run on every render, whatever the rights; the lists below decide what is
  // shown.
  const payment = usePaymentActions(document);
  const storeTemplate = useStoreTemplate(document);

  const isDraft = status === 'DRAFT';
  // What another document was made from has to stay as it is.
  const isFree = isDraft && document.derivedDocuments.length === 0;
  const hasEnded = status === 'CANCELLED' || status === 'CLOSED';
  // Orders count as well as documents that take goods out of stock.
  const isShipped = kind === 'SALES_ORDER' || stockDirection === 'OUT';
  const conversion = TRADE_CONVERSIONS[kind];
  // Empty without the right to manage, for a kind that converts into nothing, and in a status from
  // which it can't be converted.
  const targets = mayManage && conversion?.fromStatuses.includes(status) ? conversion.targets : [];
  const isReturn = (target: TradeDocumentKind) => TRADE_DOCUMENT_KIND_META[target].isReturn;
  const convertTo = (targetKind: TradeDocumentKind): Action => ({
    label: `${TRADE_DOCUMENT_KIND_META[targetKind].label} oluştur`,
    onPress: () => take({ step: 'transfer', targetKind }),
  });

  // The order ranks the steps: posting, then payment, then a change of status, then conversion.
  // The first that applies becomes the main action and the others join the list. A draft that the
  // user may post gets posting as its main action; without that right the next in rank moves up.
  // With no step at all, `next` is undefined.
  const [next, ...otherSteps] = [
    ...(isDraft && posts && mayPost ? [{ label: 'Kesinleştir', onPress: () => take({ step: 'post' }) }] : []),
    ...payment.settle,
    ...((mayManage && TRADE_STATUS_TRANSITIONS[kind]?.[status]) || []).map((to) => ({
      label: `Durum: ${TRADE_DOCUMENT_STATUS_LABELS[to]}`,
      onPress: () => take({ step: 'setStatus', status: to }),
    })),
    ...targets.filter((target) => !isReturn(target)).map(convertTo),
  ];
  // Conditions that fail leave a falsy entry in the list instead of an action. Returns are added
  // here and not among the steps above, so a return is never the main action.
  const actions: Actions = [
    isFree &&
      mayManage && {
        label: 'Düzenle',
        icon: Pencil,
        onPress: () => router.push({ pathname: '/finance/trade/new', params: { id } }),
      },
    ...payment.sendLink,
    ...otherSteps,
    mayManage && {
      label: 'Kopyala',
      icon: Copy,
      // Passes the kind and the source's id, so a new document is started and this one stays as it
      // is. Editing passes the id alone.
      onPress: () => router.push({ pathname: '/finance/trade/new', params: { kind, copyFrom: id } }),
    },
    isShipped &&
      status !== 'CANCELLED' &&
      can(Permission.SALES_MANAGE) && {
        label: 'Kargoya ver',
        icon: Truck,
        onPress: () => router.push({ pathname: '/finance/shipments/new', params: { documentId: id } }),
      },
    ...targets.filter(isReturn).map(convertTo),
    mayManage && storeTemplate,
    isFree &&
      mayManage && {
        label: 'Taslağı sil',
        destructive: true,
        onPress: () => take({ step: 'remove' }),
      },
    !hasEnded &&
      !document.belongsTo &&
      (status === 'POSTED' ? mayPost : mayManage) && {
        label: 'İptal et',
        destructive: true,
        // Cancelling a posted document takes the right to post, in other states the right to
        // manage. It isn't offered once the document has ended or when it belongs to another
        // record.
        onPress: () => take({ step: 'cancel' }),
      },
  ];
  return { next, actions };
}

/** Whether the user may enter what is paid. */
export function useMayTransact(): boolean {
  const { can } = usePermissions();
  // Compared with true, so the answer stays no while it isn't known whether the company has the
  // module.
  return useCompanyModules().finance === true && can(Permission.CASH_TRANSACT);
}

/** Ways to settle what is still open on a document. */
function usePaymentActions(document: TradeDocument): Record<'settle' | 'sendLink', readonly Action[]> {
  const { id, kind, documentNumber, currentAccountId, currentAccountName, currency } = document;
  const router = useRouter();
  const amount = useOpenAmount(document);
  const mayTransact = useMayTransact();
  // Comes after the hooks, which have to run on every render. An amount that is missing or 0
  // leaves nothing to settle, and the empty lists can be spread by the caller without a check.
  if (!mayTransact || !Number(amount)) return { settle: [], sendLink: [] };

  const isIncoming = isReceivable(kind);
  // Fills in the payment screen: whose account it is, which document is paid and how much is open.
  const payment = { currentAccountId, currentAccountName, tradeDocumentId: id, documentNumber, amount };
  const settle = {
    label: isIncoming ? 'Tahsilat al' : 'Ödeme yap',
    onPress: () =>
      router.push({
        pathname: '/finance/cash/new',
        params: { type: isIncoming ? 'COLLECTION' : 'PAYMENT', ...payment },
      }),
  };
  const sendLink = {
    label: 'Ödeme linki gönder',
    icon: Link,
    onPress: () => router.push({ pathname: '/finance/payment-links/new', params: { ...payment, currency } }),
  };
  // Money can be collected or paid for any kind with an open amount, but a payment link is offered
  // for sales invoices only.
  return { settle: [settle], sendLink: kind === 'SALES_INVOICE' ? [sendLink] : [] };
}

/** Keeps the lines of a document for new ones. */
function useStoreTemplate(document: TradeDocument): Action {
  const { busy, run } = useAction();
  const { kind, currentAccountId, currentAccountName, documentNumber, notes, lines } = document;
  // Cut to 120 characters, so a long account name can push out the document number at the end.
  const name = `${currentAccountName} · ${documentNumber}`.slice(0, 120);
  const store = () =>
    templates.storeLines({ name, kind, currentAccountId, notes, lines: lines.map(toTemplateLine) });
  // Busy only while this very action runs: the key has to match the one given to `run`.
  return {
    label: 'Şablon olarak kaydet',
    busy: busy === 'store-template',
    onPress: () =>
      run('store-template', store, {
        success: 'Şablon kaydedildi; yeni belgede "Şablondan doldur" ile kullanabilirsiniz.',
        fallback: 'Şablon kaydedilemedi.',
      }),
  };
}
