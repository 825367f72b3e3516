import { NavigationContext } from 'expo-router/react-navigation';
import { type ComponentProps, type ComponentPropsWithRef, createContext, useContext, useId } from 'react';
import {
  ActivityIndicator as NativeActivityIndicator,
  Pressable as NativePressable,
  RefreshControl as NativeRefreshControl,
  Text as NativeText,
  TextInput as NativeTextInput,
  StyleSheet,
  type TextStyle,
} from 'react-native';
import { useAccent } from './accent';
import { isMeantFor, press } from './presses';
import { type ResolvedTypography, useResolvedTypography } from './typography';

export {
  AccessibilityInfo,
  Alert,
  Animated,
  AppState,
  type AppStateStatus,
  Dimensions,
  FlatList,
  Image,
  Keyboard,
  KeyboardAvoidingView,
  type LayoutChangeEvent,
  type LayoutRectangle,
  Linking,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  Platform,
  ScrollView,
  type ScrollViewProps,
  SectionList,
  Share,
  type StyleProp,
  StyleSheet,
  type TextStyle,
  useWindowDimensions,
  Vibration,
  View,
  type ViewProps,
  type ViewStyle,
} from 'react-native';

export type PressableProps = ComponentPropsWithRef<typeof NativePressable>;

/**
 * The platform's pressable. It ignores the second of two quick taps where that would hit something else, such as
 * what has come up under the finger, or a screen that has been left.
 */
export function Pressable({ onPress, ...props }: PressableProps) {
  const navigation = useContext(NavigationContext);
  const control = useId();
  const { 'aria-label': name, 'aria-expanded': expanded, 'aria-checked': checked } = props;
  return (
    <NativePressable
      {...props}
      onPress={
        onPress &&
        ((event) => {
          const says = `${name} ${expanded ?? checked}`;
          if (navigation?.isFocused() !== false && isMeantFor(control, says, event))
            press(() => onPress(event));
        })
      }
    />
  );
}

/** The platform's spinner in the accent, unless it stands on a colour of its own. */
export const ActivityIndicator = (props: ComponentProps<typeof NativeActivityIndicator>) => (
  <NativeActivityIndicator color={useAccent().fill} {...props} />
);

export const RefreshControl = (props: ComponentProps<typeof NativeRefreshControl>) => (
  <NativeRefreshControl colors={[useAccent().fill]} {...props} />
);

/** Only for samples of fonts: takes neither the fonts nor the scale that the company has chosen. */
export const PlainText = NativeText;

export type TextProps = ComponentProps<typeof NativeText>;
export type TextInputElement = NativeTextInput;
export type TextInputProps = ComponentPropsWithRef<typeof NativeTextInput>;

/** How far texts follow the system's font size, unless they say otherwise. */
export const MAX_FONT_SCALE = 1.8;

/** What the platform draws when a style sets no size. */
const DEFAULT_SIZE = 14;

/** Whether a text stands inside another one, whose size and family it inherits already scaled. */
const Nested = createContext(false);

/** The platform's text in the fonts and the scale that the company has chosen. */
export function Text(own: TextProps) {
  const props = { maxFontSizeMultiplier: MAX_FONT_SCALE, ...own };
  const typography = useResolvedTypography();
  const nested = useContext(Nested);
  if (!typography) return <NativeText {...props} />;

  const heading = props.accessibilityRole === 'header' || props.role === 'heading';
  const family = heading ? typography.headingFontFamily : typography.fontFamily;
  const style = withTypography(props.style, typography.scale, family, nested);
  const text = <NativeText {...props} style={style} />;
  return nested ? text : <Nested value={true}>{text}</Nested>;
}

/** The platform's text input in the body font and the scale that the company has chosen. */
export function TextInput(own: TextInputProps) {
  const props = { maxFontSizeMultiplier: MAX_FONT_SCALE, ...own };
  const typography = useResolvedTypography();
  if (!typography) return <NativeTextInput {...props} />;

  return (
    <NativeTextInput
      {...props}
      style={withTypography(props.style, typography.scale, typography.fontFamily, false)}
    />
  );
}

function withTypography(
  style: TextProps['style'],
  scale: ResolvedTypography['scale'],
  family: string | undefined,
  nested: boolean,
): TextProps['style'] {
  const own = StyleSheet.flatten(style) ?? {};
  const company: TextStyle = {};
  if (scale !== 1) {
    if (own.fontSize !== undefined || !nested) company.fontSize = (own.fontSize ?? DEFAULT_SIZE) * scale;
    if (own.lineHeight !== undefined) company.lineHeight = own.lineHeight * scale;
  }
  if (family && !own.fontFamily && !nested) company.fontFamily = family;
  return Object.keys(company).length > 0 ? [style, company] : style;
}
