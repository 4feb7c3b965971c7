#include "source/Game/Catalogue/Models/GIPlayerTitle.h"

#include "framework/Locator/ServiceFactory.h"
#include "source/Common/Localization/LocalizationService.h"

namespace Quib {

std::string GIPlayerTitle::Title() const {
  std::string key = GetLocalizationKey("TITLE");
  auto texts = Glidan::ServiceFactory::Instance().Resolve<LocalizationService>(true);
  return texts && !key.empty() ? texts->Localize(key) : key;
}

}  // namespace Quib
