/*
 * Leads the operator through one of three views: a button that fetches the demo's access data, the
 * finished message with ways to pass it on, or a note that the server has none set up. `prepare`
 * decides between the last two. Handing the message over changes nothing about the lead; marking
 * it as contacted is a separate press, offered while its status is NEW.
 */
import { useState } from 'react';
import { writeEmail } from '@/business/contact';
import { shareText } from '@/devices/share';
import { Button, Muted, Notice, Panel, SectionTitle, SelectableText, useLocalAction } from '@/ui';
import { type DemoAccess, demoAccess, type Lead, platformLeads } from './leads-api';

/** Prepares the message by which a lead gets into the demo. The operator sends it. */
export function DemoAccessPanel({ lead }: { lead: Lead }) {
  // One runner serves preparing, sharing and marking: its keys tell which button is busy, and a
  // failure shows in the one notice at the bottom.
  const { run, busy, error } = useLocalAction();
  // Holds a password, and so lives no longer than the page.
  const [message, setMessage] = useState<string>();
  const [isMissing, setMissing] = useState(false);

  const prepare = async () => {
    const access = await run('prepare', () => demoAccess().fetch(), { fallback: 'Demo bilgisi alınamadı.' });
    // Without any access the request has failed: neither state changes, so the button stays and
    // can be pressed again. `configured` being false is an answer, and replaces the button by the
    // note.
    if (access?.configured) setMessage(writeMessage(lead, access));
    else if (access) setMissing(true);
  };
  const markContacted = () =>
    run('mark', () => platformLeads.update(lead.id, { status: 'CONTACTED' }), {
      fallback: 'Durum güncellenemedi.',
    });

  return (
    <Panel>
      <SectionTitle>Demo erişimi ver</SectionTitle>
      {isMissing ? (
        <Muted>
          Demo giriş bilgisi sunucuda tanımlı değil (DEMO_CUSTOMER_URL, DEMO_CUSTOMER_EMAIL,
          DEMO_CUSTOMER_PASSWORD).
        </Muted>
      ) : message === undefined ? (
        <>
          <Muted>
            Müşteriye gönderilecek demo giriş mesajını hazırlar. Sistem e-posta göndermez; mesajı siz
            iletirsiniz.
          </Muted>
          <Button label="Demo giriş mesajını hazırla" loading={busy === 'prepare'} onPress={prepare} />
        </>
      ) : (
        <>
          <SelectableText>{message}</SelectableText>
          <Button
            label="E-posta ile gönder"
            onPress={() => writeEmail(lead.email, { subject: 'Kelvora demo erişiminiz', body: message })}
          />
          <Button
            label="Paylaş / kopyala"
            variant="secondary"
            onPress={() => run('share', () => shareText(message), { pending: null })}
          />
          {lead.status === 'NEW' && (
            <Button
              label="İletişime geçildi olarak işaretle"
              variant="secondary"
              loading={busy === 'mark'}
              onPress={markContacted}
            />
          )}
        </>
      )}
      {error && <Notice tone="error">{error}</Notice>}
    </Panel>
  );
}

/**
 * Expects a configured access, as the address and login go into the text unchecked. The empty
 * strings become blank lines between the paragraphs.
 */
const writeMessage = ({ fullName }: Lead, { url, email, password }: DemoAccess) =>
  [
    `Merhaba ${fullName},`,
    '',
    'Kelvora demo ortamına aşağıdaki bilgilerle giriş yapabilirsiniz:',
    '',
    `Adres: ${url}`,
    `E-posta: ${email}`,
    `Şifre: ${password}`,
    '',
    'Demo verileri her gece sıfırlanır; denemeleriniz gerçek verilerinizi etkilemez.',
    'Sorularınız için bu e-postayı yanıtlayabilirsiniz.',
    '',
    'Olmar Software',
  ].join('\n');
