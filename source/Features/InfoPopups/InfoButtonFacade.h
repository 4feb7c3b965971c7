#pragma once

#include "source/Features/InfoPopups/InfoPopupContexts.h"

namespace Quib {

class ArenaTournamentInfo;
class GIGacha;
class MatchmakingEntry;
class StoreProduct;
class StoreProductViewData;
struct SoloStarCrateInfo;
enum class EArenaInfoPopupTab : int32_t;

// Opens the popups that tell more about something.
class InfoButtonFacade : public Engine::Object {
 public:
  void ShowInfoPopup(const std::shared_ptr<GIGacha>& gacha) const;
  void ShowInfoPopup(const BankCrateInfoPopupContext& crate) const;
  void ShowInfoPopup(const CrateInfoPopupContext& crate) const;
  void ShowInfoPopup(const std::shared_ptr<MatchmakingEntry>& entry) const;
  void ShowInfoPopup(const AllianceCrateInfoPopupContext& crate) const;
  void ShowInfoPopup(const std::shared_ptr<SoloStarCrateInfo>& crate) const;
  void ShowInfoPopup(const std::shared_ptr<StoreProduct>& product) const;
  void ShowInfoPopup(const std::shared_ptr<StoreProductViewData>& card) const;
  void ShowInfoPopup(const std::shared_ptr<ArenaTournamentInfo>& tournament, EArenaInfoPopupTab startTab) const;
  void ShowAllianceInfoPopup(const std::string& allianceId) const;
};

}  // namespace Quib
