import { useRouter } from 'expo-router';
import LayoutGrid from 'lucide-react-native/icons/layout-grid';
import { ListGroup, ListItem } from '@/ui';

/** Ends a menu, which may leave screens out or hold too many to look through: all of them can be searched. */
export function AllScreensRow() {
  const router = useRouter();
  return (
    <ListGroup>
      <ListItem
        title="Tüm Ekranlar"
        subtitle="Bütün ekranlar çalışma alanlarına göre"
        icon={LayoutGrid}
        tone="red"
        onPress={() => router.push('/apps')}
      />
    </ListGroup>
  );
}
