#include "source/Battle/Common/CustomFloat.h"
#include "source/Battle/Skills/Enumerations.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Gadgets/GadgetsConstants.h"

namespace Quib {

std::string LocalizationService::GetGadgetStatBoostDescription(Battle::EStatBoostType boostType,
                                                               const Battle::CustomFloat& amount) {
  const std::string name = GadgetsConstants::StatLocKey(size_t(boostType));
  if (name.empty()) return "";
  const std::string percent = StringUtils::TryFormat("{0:F1}", amount.ToFloat() * 100);
  return StringUtils::TryFormat(Localize("set_stat_description"), percent, Localize(name));
}

}  // namespace Quib
