#include "source/Features/InfoPopups/InfoPage.h"

#include "source/Common/Localization/LocalizationService.h"
#include "source/Features/Alliance/PlayerItemAlliance.h"
#include "source/Features/Rewards/RewardInfoList.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Catalogue/Models/GICrate.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

bool InfoButton::operator==(const InfoButton& other) const {
  const auto visiblePart = [](const InfoButton& button) {
    return std::tie(button.Kind, button.Text, button.CostItem, button.Cost, button.MoneyPrice, button.CanPay,
                    button.IsActive);
  };
  return visiblePart(*this) == visiblePart(other);
}

std::string InfoPage::TextAbout(const ILocalizableItem& item) {
  const std::string key = item.GetLocalizationKey("INFORMATION_BUTTON");
  return The<LocalizationService>()->GetLocalize(key.empty() ? item.ItemName() + "_info_button_desc" : key);
}

// ---- The strategies, by the type of their context

static auto& Kinds() {
  static std::vector<Engine::Owned<InfoPopupStrategy> (*)(const Engine::Any& context)> kinds;
  return kinds;
}
void InfoPopupStrategy::AddKind(Make make) { Kinds().push_back(make); }

Engine::Owned<InfoPopupStrategy> InfoPopupStrategy::For(const Engine::Any& context) {
  for (const Make make : Kinds()) {
    if (auto strategy = make(context)) return strategy;
  }
  return nullptr;
}

void InfoPopupStrategy::Track(const std::string& name, const std::string& category, bool isDone) {
  AnalyticsManager::Instance().TrackInfoButtonEvent(name, category, isDone);
}

}  // namespace Quib
