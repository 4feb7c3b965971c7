/*
 * Removes tags from a text by erasing each stretch from '<' to the next '>' on the same line.
 */
#include "source/Common/Localization/Unused/LocalizationNoRichTextComponent.h"

namespace Quib {

DESCRIBE(LocalizationNoRichTextComponent, LocalizationComponent);

std::string LocalizationNoRichTextComponent::GetParsedText(const std::string& sourceText) const {
  std::string text = sourceText;
  for (size_t start = 0; (start = text.find('<', start)) != std::string::npos;) {
    size_t end = text.find_first_of(">\n", start);
    if (end != std::string::npos && text[end] == '>') {
      // The start stays where it is, as the rest has moved up to it: "a<b>c" becomes "ac".
      text.erase(start, end + 1 - start);
    } else {
      ++start;  // no tag runs over the end of a line
    }
  }
  return text;
}

}  // namespace Quib
