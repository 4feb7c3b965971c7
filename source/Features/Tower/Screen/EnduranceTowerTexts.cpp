#include "source/Features/Tower/Screen/EnduranceTowerTexts.h"

#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Common/Util/TextIn.h"
#include "source/Game/Services/Collaborator.h"

namespace Quib {

std::string EnduranceTowerTexts::NumberedTitle(const Keys& keys, int32_t index) {
  return StringUtils::TryFormat(The<LocalizationService>()->Localize(TextIn(keys, "TITLE")), index + 1);
}
std::string EnduranceTowerTexts::NumberedTitleIn(const std::string& sentence, const Keys& keys, int32_t index) {
  return StringUtils::TryFormat(The<LocalizationService>()->Localize(sentence), NumberedTitle(keys, index));
}

}  // namespace Quib
