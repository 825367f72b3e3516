/*
 * Lays a shipment out as a PDF of one page, from the top edge down. `wrapped` breaks each text
 * block into lines that fit its size, and the height `y`, shared by all blocks, sinks with each
 * line, so the order of the list is the order on paper. A block without text takes no height.
 */
import { CARRIER_META } from '@/domain';
import { pdf, textAt } from '../pdf';
import type { Shipment } from './shipments';

const width = 283;
const height = 425;
const margin = 16;

/** Cuts a text where the paper ends, between words where it can. */
function wrapped(text: string, size: number): string[] {
  // Counts 0.6 of the size as the width of a character: at size 12 that is 251 / 7.2, so 34
  // characters.
  const room = Math.floor((width - 2 * margin) / (0.6 * size));
  const lines = [''];
  for (const word of text.split(' ')) {
    const line = [lines.at(-1), word].filter(Boolean).join(' ');
    if (line.length <= room) lines[lines.length - 1] = line;
    else lines.push(word.slice(0, room));
  }
  return lines.filter(Boolean);
}

/** The label of a shipment, on 10 by 15 centimetres, as it goes onto the parcel. */
export function shipmentLabel(shipment: Shipment): Uint8Array<ArrayBuffer> {
  const { carrier, shipmentNumber, trackingNumber, packageCount, payer, codAmount, notes } = shipment;
  const address = (...parts: (string | undefined)[]) => parts.filter(Boolean).join(' ');
  const blocks: [size: number, text: string | undefined | false][] = [
    [14, CARRIER_META[carrier].label],
    [9, `${shipmentNumber} · ${packageCount} koli`],
    [12, trackingNumber],
    [8, 'ALICI'],
    [12, shipment.receiverName],
    [10, shipment.receiverAddress],
    [12, address(shipment.receiverDistrict, shipment.receiverCity)],
    [10, shipment.receiverPhone],
    [8, 'GÖNDEREN'],
    [9, shipment.senderName],
    [8, address(shipment.senderAddress, shipment.senderCity, shipment.senderPhone)],
    [9, payer === 'RECEIVER' && 'Ücret alıcıdan'],
    [11, codAmount && `Kapıda ödeme ${codAmount} TL`],
    [9, notes],
  ];
  let y = height - margin;
  const written = blocks.flatMap(([size, text]) =>
    wrapped(text || '', size).map((line) => {
      // Only the written position is rounded, so that roundings don't add up: from 409, size 14
      // leads to 389.4 and size 9 then to 376.8, written at 389 and 377.
      y -= 1.4 * size;
      return textAt(margin, Math.round(y), size, line);
    }),
  );
  return pdf([{ width, height, content: written.join('\n') }]);
}
