/*
 * Works out which steps a trade document allows from its kind, its status, the user's permissions
 * and the company's modules, and shows a button for each. Editing, copying and shipping go to
 * another screen. Posting, status changes, conversion, deletion and cancelling only record the
 * step here, and a sheet then asks for confirmation and carries it out.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { Permission, type TradeDocument, useCompanyModules, usePermissions } from '@/data';
import { View } from '@/design-system';
import {
  TRADE_CONVERSIONS,
  TRADE_DOCUMENT_KIND_META,
  TRADE_DOCUMENT_STATUS_LABELS,
  TRADE_STATUS_TRANSITIONS,
} from '@/domain';
import { Button, kit } from '@/ui';
import { type DocumentStep, DocumentStepSheet } from './document-step-sheet';
import { TRADE_PERMISSIONS } from './permissions';
import { SettleButtons } from './settle-buttons';
import { StoreTemplateButton } from './store-template-button';

type DocumentActionsProps = { document: TradeDocument };

/** All that the user may do with a document in its present state. */
export function DocumentActions({ document }: DocumentActionsProps) {
  const { id, kind, status } = document;
  // These traits of the kind drive the conditions below, so a kind's behaviour is set in the
  // domain table and not here.
  const { side, posts, stockDirection, accountDirection } = TRADE_DOCUMENT_KIND_META[kind];
  const router = useRouter();
  const { can } = usePermissions();
  // Permissions depend on the side of the document, so a user may manage sales and still not
  // purchases. Posting is a separate right: cancelling a posted document needs it, while other
  // open documents need the right to manage.
  const mayManage = can(TRADE_PERMISSIONS[side].manage);
  const mayPost = can(TRADE_PERMISSIONS[side].post);
  // Taking or making payments needs both the finance module and the cash permission. The sheet
  // also requires that the document affects an account, as otherwise there is nothing to settle.
  const mayTransact = useCompanyModules().finance === true && can(Permission.CASH_TRANSACT);
  // The step that awaits confirmation. The sheet is mounted while it is set, and closing clears
  // it, so each step starts with a fresh sheet.
  const [next, setNext] = useState<DocumentStep>();

  const isDraft = status === 'DRAFT';
  // Cancelling is not offered for a document in either of these states.
  const hasEnded = status === 'CANCELLED' || status === 'CLOSED';
  // A sales order counts as well, although its goods may not have left the stock yet.
  const isShipped = kind === 'SALES_ORDER' || stockDirection === 'OUT';
  const conversion = TRADE_CONVERSIONS[kind];
  // Empty both for kinds that turn into nothing else and for a status from which conversion isn't
  // allowed.
  const targets = conversion?.fromStatuses.includes(status) ? conversion.targets : [];

  return (
    <>
      <View style={kit.wrapRow}>
        {isShipped && status !== 'CANCELLED' && can(Permission.SALES_MANAGE) && (
          <Action
            label="Kargoya ver"
            onPress={() => router.push({ pathname: '/finance/shipments/new', params: { documentId: id } })}
          />
        )}
        {isDraft && posts && mayPost && (
          <Button label="Kesinleştir" onPress={() => setNext({ step: 'post' })} />
        )}
        {isDraft && mayManage && (
          <Action
            label="Düzenle"
            onPress={() => router.push({ pathname: '/finance/trade/new', params: { id } })}
          />
        )}
        {mayManage && (
          <>
            <Action
              label="Kopyala"
              onPress={() => router.push({ pathname: '/finance/trade/new', params: { kind, copyFrom: id } })}
            />
            <StoreTemplateButton document={document} />
            {TRADE_STATUS_TRANSITIONS[kind]?.[status]?.map((to) => (
              <Action
                key={to}
                label={`Durum: ${TRADE_DOCUMENT_STATUS_LABELS[to]}`}
                onPress={() => setNext({ step: 'setStatus', status: to })}
              />
            ))}
            {targets.map((targetKind) => (
              <Action
                key={targetKind}
                label={`${TRADE_DOCUMENT_KIND_META[targetKind].label} oluştur`}
                onPress={() => setNext({ step: 'transfer', targetKind })}
              />
            ))}
          </>
        )}
        {mayTransact && <SettleButtons document={document} />}
        {isDraft && mayManage && document.derivedDocuments.length === 0 && (
          <Action label="Taslağı sil" onPress={() => setNext({ step: 'remove' })} />
        )}
        {!hasEnded && (status === 'POSTED' ? mayPost : mayManage) && (
          <Action label="İptal et" onPress={() => setNext({ step: 'cancel' })} />
        )}
      </View>
      {next && (
        <DocumentStepSheet
          document={document}
          next={next}
          allowPayment={mayTransact && accountDirection !== null}
          onClose={() => setNext(undefined)}
        />
      )}
    </>
  );
}

/**
 * The spread comes last, but the props' type has no variant, so these buttons stay secondary and
 * posting stands out.
 */
const Action = (props: { label: string; onPress: () => void }) => <Button variant="secondary" {...props} />;
