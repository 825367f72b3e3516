/*
 * Shows the communication center for the email channel.
 */
import { CommunicationCenter } from '@/features/messages/communication-center';

export default function MailCenterScreen() {
  return <CommunicationCenter channel="EMAIL" />;
}
