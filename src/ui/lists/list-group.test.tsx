/*
 * Checks that `ListGroup` decides by its real rows whether to draw, and how a group's texts are
 * shown and read out.
 */
import { render, screen } from '@testing-library/react-native';
import { ListGroup, ListItem } from './list-group';

test('a group without rows draws nothing', () => {
  const hidden: boolean = false;
  const { rerender } = render(
    <ListGroup title="Ticari" footer="Dipnot">
      {hidden && <ListItem title="Cariler" />}
      {null}
    </ListGroup>,
  );
  // Neither `false` nor `null` counts as a row, so title and footer vanish too.
  expect(screen.toJSON()).toBeNull();

  rerender(
    <ListGroup title="Ticari" footer="Dipnot">
      {hidden && <ListItem title="Cariler" />}
      <ListItem title="Kasa" subtitle="3 hesap" value="₺120,00" />
    </ListGroup>,
  );
  expect(screen.getByRole('heading', { name: 'Ticari' })).toHaveTextContent('TİCARİ');
  expect(screen.getByLabelText('Kasa, 3 hesap, ₺120,00')).toBeOnTheScreen();
});
