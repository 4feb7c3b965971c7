// Chooses the popup that explains a thing.

#include "framework/UI/UIManager.h"
#include "source/Features/Alliance/AllianceCrateInfoPopupContext.h"
#include "source/Features/Crates/CrateDataInfo.h"
#include "source/Features/Crates/CrateInfoPopupContexts.h"
#include "source/Features/Crates/SoloStarCrateInfo.h"
#include "source/Features/InfoPopups/CratePages.h"
#include "source/Features/InfoPopups/InfoPopupsStates.h"
#include "source/Features/Raids/MatchmakingEntry.h"
#include "source/Game/Catalogue/Models/GIGacha.h"
#include "source/Game/Screens/InfoButtonFacade.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

using States = InfoPopupsStates;

static const char* PopupOf(const std::shared_ptr<GICrate>& crate, const char* usual) {
  return HasBrawlRules(crate) ? States::BRAWL_RESTRICTIONS_INFO_POPUP : usual;
}
static const char* PopupOf(const Engine::Any& thing) {
  if (const auto* bank = thing.As<BankCrateInfoPopupContext>())
    return PopupOf(bank->CrateData->GameItem, States::GENERIC_INFO_POPUP_BANK_CRATE);
  if (const auto* crate = thing.As<CrateInfoPopupContext>())
    return PopupOf(crate->CrateData->GameItem, States::GENERIC_INFO_POPUP_CRATE);
  if (const auto* opponent = thing.As<MatchmakingEntry>())
    return PopupOf(opponent->Crate, States::GENERIC_INFO_POPUP_MATCHMAKING_CRATE);
  if (thing.As<AllianceCrateInfoPopupContext>()) return States::GENERIC_INFO_POPUP_ALLIANCE_CRATE;
  if (thing.As<SoloStarCrateInfo>()) return States::GENERIC_INFO_POPUP_SOLO_STAR_CRATE;
  if (thing.As<GIGacha>()) return States::GENERIC_INFO_POPUP_GACHA_WHEEL;
  return States::GENERIC_INFO_POPUP_STORE;  // a product, or its card
}

class InfoPopupFacade : public InfoButtonFacade {
 public:
  void ShowInfoPopup(const Engine::Any& thing) const override {
    Morvent::UIManager::Instance().ChangeState(PopupOf(thing), thing);
  }
  void ShowAllianceInfoPopup(const std::string& allianceId) const override {
    if (!allianceId.empty())
      Morvent::UIManager::Instance().ChangeState(UIStateConstants::ALLIANCE_PROFILE_POPUP, allianceId);
  }
};
static const InitializeInventoryFacade::Entry<InfoButtonFacade, InfoPopupFacade> _entry(16);

}  // namespace Quib
