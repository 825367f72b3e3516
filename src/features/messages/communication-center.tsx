/*
 * Switches between the tabs of one message channel, offering those whose permission the user
 * holds. The message being written is held here, above the tabs, so it outlasts a look at the
 * templates or settings. When the send tab closes, the campaigns come up.
 */
import { useState } from 'react';
import { type CampaignChannel, Permission, usePermissions } from '@/data';
import { clearMessage, ScrollTabs } from '@/ui';
import { CampaignsTab } from './campaigns-tab';
import { MailServerTab, SmsOperatorTab } from './provider-tabs';
import { SendTab } from './send-tab';
import { TemplatesTab } from './templates-tab';
import { useNewMessage } from './use-new-message';

const TABS = [
  { key: 'send', label: 'Gönder', permission: Permission.CRM_MANAGE },
  { key: 'campaigns', label: 'Gönderimler', permission: Permission.CRM_VIEW },
  { key: 'templates', label: 'Şablonlar', permission: Permission.CRM_VIEW },
  { key: 'provider', label: 'Ayarlar', permission: Permission.SETTINGS_VIEW },
] as const;

/** Writes to many accounts at once by one channel, and keeps what that takes. */
export function CommunicationCenter({ channel }: { channel: CampaignChannel }) {
  const { can } = usePermissions();
  const tabs = TABS.filter(({ permission }) => can(permission));
  // Starts on the first permitted tab, which is campaigns for somebody who may view but not
  // manage.
  const [tab, setTab] = useState(tabs[0]?.key ?? 'campaigns');
  const message = useNewMessage(channel);
  const openTab = (next: typeof tab) => {
    // Clears on a switch by hand only: onSent calls setTab directly, so what a send has reported
    // is not cleared on the way.
    clearMessage();
    setTab(next);
  };
  const head = <ScrollTabs tabs={tabs} active={tab} onChange={openTab} />;

  if (tab === 'send') {
    return <SendTab channel={channel} form={message} head={head} onSent={() => setTab('campaigns')} />;
  }
  if (tab === 'templates') return <TemplatesTab channel={channel} head={head} />;
  if (tab === 'provider') {
    return channel === 'EMAIL' ? <MailServerTab head={head} /> : <SmsOperatorTab head={head} />;
  }
  return <CampaignsTab channel={channel} head={head} />;
}
