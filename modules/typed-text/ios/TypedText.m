#import <UIKit/UIKit.h>
#import <objc/runtime.h>

/**
 * After each typed letter, React Native compares the text from JavaScript with the text in the
 * field. If any attribute differs, it replaces the field's whole text, which can lose the letters
 * that the player is typing. But iOS also changes attributes that nobody can see, for example when
 * it corrects a word. So this class replaces the method that compares the texts, and ignores such
 * differences.
 */
@interface TypedText : NSObject
@end

typedef BOOL (*Comparison)(id, SEL, NSAttributedString *, NSAttributedString *);
/** React Native's own method. */
static Comparison compareAllAttributes;

static BOOL lookTheSame(NSDictionary *attributes, NSDictionary *otherAttributes) {
  NSParagraphStyle *style = attributes[NSParagraphStyleAttributeName];
  NSParagraphStyle *otherStyle = otherAttributes[NSParagraphStyleAttributeName];
  return [attributes[NSFontAttributeName] isEqual:otherAttributes[NSFontAttributeName]] &&
    [attributes[NSForegroundColorAttributeName]
      isEqual:otherAttributes[NSForegroundColorAttributeName]] &&
    style.minimumLineHeight == otherStyle.minimumLineHeight;
}

static BOOL isSameText(
  id self, SEL selector, NSAttributedString *newText, NSAttributedString *fieldText
) {
  if (![newText.string isEqualToString:fieldText.string]) return NO;
  // At the end of a dictation, the text contains a spinner (U+FFFC). If React Native replaced the
  // text now, iOS would insert the dictated words again.
  if ([fieldText.string containsString:@"\uFFFC"]) return YES;

  NSUInteger index = 0;
  while (index < newText.length) {
    NSRange newRange, fieldRange;
    NSDictionary *newAttributes = [newText attributesAtIndex:index effectiveRange:&newRange];
    NSDictionary *fieldAttributes = [fieldText attributesAtIndex:index effectiveRange:&fieldRange];
    if (!lookTheSame(newAttributes, fieldAttributes)) {
      return compareAllAttributes(self, selector, newText, fieldText);
    }
    index = MIN(NSMaxRange(newRange), NSMaxRange(fieldRange));
  }
  return YES;
}

@implementation TypedText

/** iOS calls this method before the app starts. */
+ (void)load {
  Method method = class_getInstanceMethod(
    NSClassFromString(@"RCTTextInputComponentView"),
    NSSelectorFromString(@"_textOf:equals:")
  );
  if (method) compareAllAttributes = (Comparison)method_setImplementation(method, (IMP)isSameText);
}

@end
