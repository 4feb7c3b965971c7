#pragma once

#include <memory>
#include <string>

#include "engine/core/Callback.h"
#include "engine/core/Error.h"

namespace Quib {

class ArenaTournamentInfo;
class BankDataInfo;
class CrateDataInfo;
class GIGacha;
class MatchmakingEntry;
class PlayerItemAllianceEvent;
class StoreProduct;
struct SoloStarCrateInfo;

// Opens the popups that tell more about something.
class InfoButtonFacade : public Engine::Object {
 public:
  using Action = Engine::Callback<void()>;

  void ShowInfoPopup(const std::shared_ptr<GIGacha>& /*gacha*/) { Engine::NotBuilt("InfoButtonFacade::ShowInfoPopup"); }
  void ShowInfoPopup(Action /*openCrate*/, Action /*openInstantCrate*/, const std::shared_ptr<CrateDataInfo>& /*crate*/,
                     const std::shared_ptr<BankDataInfo>& /*bank*/,
                     const std::shared_ptr<MatchmakingEntry>& /*entry*/) {
    Engine::NotBuilt("InfoButtonFacade::ShowInfoPopup");
  }
  void ShowInfoPopup(Action /*openInstantCrate*/, const std::shared_ptr<CrateDataInfo>& /*crate*/) {
    Engine::NotBuilt("InfoButtonFacade::ShowInfoPopup");
  }
  void ShowInfoPopup(const std::shared_ptr<StoreProduct>& /*product*/) {
    Engine::NotBuilt("InfoButtonFacade::ShowInfoPopup");
  }
  void ShowInfoPopup(const std::shared_ptr<MatchmakingEntry>& /*entry*/) {
    Engine::NotBuilt("InfoButtonFacade::ShowInfoPopup");
  }
  void ShowInfoPopup(const std::shared_ptr<PlayerItemAllianceEvent>& /*allianceEvent*/, Action /*claim*/) {
    Engine::NotBuilt("InfoButtonFacade::ShowInfoPopup");
  }
  void ShowInfoPopup(const std::shared_ptr<SoloStarCrateInfo>& /*soloStarCrate*/) {
    Engine::NotBuilt("InfoButtonFacade::ShowInfoPopup");
  }
  void ShowInfoPopup(const std::shared_ptr<ArenaTournamentInfo>& /*tournament*/, int32_t /*startTab*/) {
    Engine::NotBuilt("InfoButtonFacade::ShowInfoPopup");
  }
  void ShowAllianceInfoPopup(const std::string& /*allianceId*/) {
    Engine::NotBuilt("InfoButtonFacade::ShowAllianceInfoPopup");
  }

 protected:
  InfoButtonFacade() = default;
};

}  // namespace Quib
