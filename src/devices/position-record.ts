import { LARGEST_POSITION_ERROR } from '@/domain/people/field-rules';

/** A position as the service takes it. */
export type Position = {
  lat: number;
  lng: number;
  /** In whole metres, where the device tells it. */
  accuracyM?: number;
};

type Coordinates = { latitude: number; longitude: number; accuracy: number | null };

export const toPosition = ({ latitude, longitude, accuracy }: Coordinates): Position => ({
  lat: latitude,
  lng: longitude,
  accuracyM: accuracy ? Math.min(Math.round(accuracy), LARGEST_POSITION_ERROR) : undefined,
});

/** What is told where nothing can be done without a position. */
export const POSITION_REFUSED = 'Konum izni verilmedi; Ayarlar’dan Kelvora için konumu açın.';
