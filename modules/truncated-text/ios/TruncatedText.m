#import <Foundation/Foundation.h>
#import <objc/runtime.h>

/**
 * When React Native shortens a text, it gives the "…" the color of the text before it. This crashes
 * the app if the text contains stacked accents, so this class replaces the method that changes the
 * color with an empty one.
 */
@interface TruncatedText : NSObject
@end

static void doNothing(id self, SEL selector, id textStorage, id textContainer, id layoutManager) {}

@implementation TruncatedText

/** iOS calls this method before the app starts. */
+ (void)load {
  Method method = class_getInstanceMethod(
    NSClassFromString(@"RCTTextLayoutManager"),
    NSSelectorFromString(@"processTruncatedAttributedText:textContainer:layoutManager:")
  );
  if (method) method_setImplementation(method, (IMP)doNothing);
}

@end
