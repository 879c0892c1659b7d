import {
  type ScrollEventHandlerCallbackType,
  type ScrollEventsHandlersHookType,
  useScrollEventsHandlersDefault,
} from '@gorhom/bottom-sheet';

/** All handlers of a scroll view share this object. */
type Context = {isHandlingEvent?: boolean};

function ignoreNestedEvents(
  handleEvent: ScrollEventHandlerCallbackType | undefined,
): ScrollEventHandlerCallbackType<Context> {
  return (event, context) => {
    'worklet';
    if (context.isHandlingEvent) return;
    context.isHandlingEvent = true;
    handleEvent?.(event, context as never);
    context.isHandlingEvent = false;
  };
}

/**
 * Replaces the library's scroll handlers for sheets. While a sheet moves, these handlers scroll its
 * list back. On iPhones, this immediately causes the next event, so at the end of a list the
 * handlers would call each other until the app crashes.
 */
export const useSheetScrollHandlers: ScrollEventsHandlersHookType = (list, position) => {
  const {handleOnScroll, handleOnMomentumEnd, ...handlers} = useScrollEventsHandlersDefault(
    list,
    position,
  );
  return {
    ...handlers,
    handleOnScroll: ignoreNestedEvents(handleOnScroll),
    handleOnMomentumEnd: ignoreNestedEvents(handleOnMomentumEnd),
  };
};
