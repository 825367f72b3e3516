/*
 * Lists the service fault types and lets those with SERVICE_MANAGE add, edit, delete and switch
 * them on or off. The screen reads the list and hands each row with its ready actions to a card,
 * which adds its own switch between active and passive. One permission answer, mayManage, gates
 * the add button, editing, deletion and the switch.
 */
import { entryOf, Permission, usePermissions, useQuery } from '@/data';
import { FaultTypeSheet } from '@/features/service/fault-type-sheet';
import { type ServiceFaultType, serviceApi } from '@/features/service/service-api';
import { type Actions, CrudScreen, joinTexts, RecordCard, useAction } from '@/ui';

export default function ServiceFaultTypesScreen() {
  const mayManage = usePermissions().can(Permission.SERVICE_MANAGE);
  const faultTypes = useQuery(serviceApi.faultTypes());
  return (
    <CrudScreen
      query={faultTypes}
      empty={{ title: 'Henüz arıza sebebi tanımlanmadı' }}
      addLabel={mayManage && 'Yeni arıza sebebi'}
      canEdit={mayManage}
      deletion={({ id, name, usageCount }) =>
        mayManage &&
        usageCount === 0 && {
          title: 'Arıza sebebi silinsin mi?',
          description: `${name} silinecek.`,
          // Reached only while usageCount is 0, so a type that records already use gets no delete
          // action.
          action: () => serviceApi.deleteFaultType(id),
        }
      }
      sheet={(faultType, onClose) => <FaultTypeSheet faultType={faultType} onClose={onClose} />}
      testID="fault-types"
    >
      {(faultType, actions) => (
        <FaultTypeCard faultType={faultType} actions={actions} mayManage={mayManage} />
      )}
    </CrudScreen>
  );
}

type FaultTypeCardProps = { faultType: ServiceFaultType; actions: Actions; mayManage: boolean };

function FaultTypeCard({ faultType, actions, mayManage }: FaultTypeCardProps) {
  const { id, name, isActive, usageCount } = faultType;
  const { run, busy } = useAction();
  const toggle = () =>
    run('toggle', async () => {
      // A colleague may have renamed it by now.
      const stored = await entryOf(serviceApi.faultTypes(), id).fetch({ fresh: true });
      // The update sends name and state together, so the name shown on the card could undo a
      // rename. The state is the reverse of what the card showed: a passive type is sent with
      // isActive true.
      return serviceApi.updateFaultType(id, { name: stored.name, isActive: !isActive });
    });
  return (
    <RecordCard
      title={joinTexts(name, !isActive && 'pasif')}
      name={name}
      lines={[`${usageCount} kayıtta kullanıldı`]}
      dimmed={!isActive}
      actions={[
        ...actions,
        mayManage && {
          label: isActive ? 'Pasife al' : 'Aktifleştir',
          busy: busy !== null,
          onPress: toggle,
        },
      ]}
    />
  );
}
