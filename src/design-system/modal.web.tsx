import { type ModalProps, Modal as NativeModal } from 'react-native';
import { VirtualizedListContextResetter } from 'react-native-web/dist/vendor/react-native/VirtualizedList/VirtualizedListContext';

/** The platform's modal. A list in it scrolls by itself also where the modal stands within another list, as on phones. */
export const Modal = ({ children, ...props }: ModalProps) => (
  <NativeModal {...props}>
    <VirtualizedListContextResetter>{children}</VirtualizedListContextResetter>
  </NativeModal>
);
