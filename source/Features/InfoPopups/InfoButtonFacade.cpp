#include "source/Features/InfoPopups/InfoButtonFacade.h"

#include "framework/UI/UIManager.h"
#include "source/Features/Arena/ArenaInfoPopupContext.h"
#include "source/Features/Arena/ArenaStates.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/Crates/CrateDataInfo.h"
#include "source/Features/Crates/SoloStarCrateInfo.h"
#include "source/Features/InfoPopups/CratePages.h"
#include "source/Features/InfoPopups/InfoPopupsStates.h"
#include "source/Features/Raids/MatchmakingEntry.h"
#include "source/Features/Store/StoreProduct.h"
#include "source/Features/Store/StoreProductViewData.h"
#include "source/Game/Catalogue/Models/GIGacha.h"
#include "source/Game/Inventory/Items/PlayerItemAllianceEvent.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

using State = UIStateConstants;

static const InitializeInventoryFacade::Entry<InfoButtonFacade> _entry(16);

static void Show(const char* state, Engine::Any context) {
  Morvent::UIManager::Instance().ChangeState(state, std::move(context));
}

// ---- Crates

void InfoButtonFacade::ShowInfoPopup(const BankCrateInfoPopupContext& crate) const {
  Show(HasBrawlRules(crate.CrateData->GameItem) ? InfoPopupsStates::BRAWL_RESTRICTIONS_INFO_POPUP
                                                : InfoPopupsStates::GENERIC_INFO_POPUP_BANK_CRATE,
       crate);
}
void InfoButtonFacade::ShowInfoPopup(const CrateInfoPopupContext& crate) const {
  Show(HasBrawlRules(crate.CrateData->GameItem) ? InfoPopupsStates::BRAWL_RESTRICTIONS_INFO_POPUP
                                                : InfoPopupsStates::GENERIC_INFO_POPUP_CRATE,
       crate);
}
void InfoButtonFacade::ShowInfoPopup(const std::shared_ptr<MatchmakingEntry>& entry) const {
  Show(HasBrawlRules(entry->Crate) ? InfoPopupsStates::BRAWL_RESTRICTIONS_INFO_POPUP
                                   : InfoPopupsStates::GENERIC_INFO_POPUP_MATCHMAKING_CRATE,
       entry);
}
void InfoButtonFacade::ShowInfoPopup(const AllianceCrateInfoPopupContext& crate) const {
  Show(InfoPopupsStates::GENERIC_INFO_POPUP_ALLIANCE_CRATE, crate);
}
void InfoButtonFacade::ShowInfoPopup(const std::shared_ptr<SoloStarCrateInfo>& crate) const {
  Show(InfoPopupsStates::GENERIC_INFO_POPUP_SOLO_STAR_CRATE, crate);
}

// ---- All else

void InfoButtonFacade::ShowInfoPopup(const std::shared_ptr<GIGacha>& gacha) const {
  Show(InfoPopupsStates::GENERIC_INFO_POPUP_GACHA_WHEEL, gacha);
}
void InfoButtonFacade::ShowInfoPopup(const std::shared_ptr<StoreProduct>& product) const {
  Show(InfoPopupsStates::GENERIC_INFO_POPUP_STORE, StoreInfoPopupContext{.Product = product});
}
void InfoButtonFacade::ShowInfoPopup(const std::shared_ptr<StoreProductViewData>& card) const {
  Show(InfoPopupsStates::GENERIC_INFO_POPUP_STORE, StoreInfoPopupContext{card->Product, card});
}
void InfoButtonFacade::ShowInfoPopup(const std::shared_ptr<ArenaTournamentInfo>& tournament,
                                     EArenaInfoPopupTab startTab) const {
  Show(ArenaStates::ARENA_TOURNAMENT_INFO_POPUP, ArenaInfoPopupContext{tournament, startTab});
}
void InfoButtonFacade::ShowAllianceInfoPopup(const std::string& allianceId) const {
  if (!allianceId.empty()) Show(State::ALLIANCE_PROFILE_POPUP, allianceId);
}

}  // namespace Quib
