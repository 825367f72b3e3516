import { prepareZXingModule } from 'barcode-detector/ponyfill';
import { Asset } from 'expo-asset';
import barcodeReader from 'zxing-wasm/reader/zxing_reader.wasm';

export { Camera, CameraView } from 'expo-camera';

// Left to itself, the camera fetches the reader of barcodes from a server of others.
prepareZXingModule({ overrides: { locateFile: () => Asset.fromModule(barcodeReader).uri } });
