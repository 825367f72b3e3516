/*
 * Shows the shared communication center with its channel fixed to SMS.
 */
import { CommunicationCenter } from '@/features/messages/communication-center';

export default function SmsCenterScreen() {
  return <CommunicationCenter channel="SMS" />;
}
