#include "source/Features/Tower/Screen/EnduranceTowerTexts.h"

#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/TextIn.h"

namespace Quib {

std::string EnduranceTowerTexts::NumberedTitle(const Keys& keys, int32_t index) {
  return Localized(TextIn(keys, "TITLE"), index + 1);
}
std::string EnduranceTowerTexts::NumberedTitleIn(const std::string& sentence, const Keys& keys, int32_t index) {
  return Localized(sentence, NumberedTitle(keys, index));
}

}  // namespace Quib
