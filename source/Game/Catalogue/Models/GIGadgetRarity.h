#pragma once

#include "protocol/gadgets.h"
#include "source/Battle/Common/TeamsAndStats.h"
#include "source/Game/Catalogue/Models/CatalogueItem.h"
#include "source/Game/Catalogue/Models/GIPaymentItemCurve.h"

namespace Engine {
struct Atlas;
struct Sprite;
}  // namespace Engine

namespace Quib {

class GameItemFacade;

// How far gadgets of a rarity can be upgraded, and at what price.
class GIGadgetRarity : public CatalogueItem<Client::TGadgetRarity, GameItemType::GadgetRarity, GIModel> {
 public:
  using Progressions = Client::SortedMap<int32_t, Client::TGadgetStatProgression>;  // by Battle::EStatBoostType

  int32_t Rank() const { return Data().RarityRank; }
  int32_t MaxLevel() const { return Data().MaxLevel; }
  int32_t MaxSubStats() const { return Data().MaxSubStats; }
  int32_t InitialSubStats() const { return Data().InitialSubStats; }
  int32_t SubStatUpgradeInterval() const { return Data().SubStatUpgradeInterval; }  // in levels
  int32_t GetNextLevelToUpgradeSubstat() const { return SubStatUpgradeInterval() == 1 ? 2 : SubStatUpgradeInterval(); }
  const Progressions& AllowedPrimaryStat() const { return Data().AllowedPrimaryStat; }
  const Progressions& AllowedSubStat() const { return Data().AllowedSubStat; }
  // Returns how many intervals lie between the smallest and the largest amount that this number of levels can add to a
  // primary stat. This decides whether an upgrade counts as lucky.
  int32_t GetNumberOfIntervals(Battle::EStatBoostType primaryStat, int32_t numberOfLevelsToUpgrade) const;

  const GIPaymentItemCurve& LevelUpCurve() const { return _levelUpCurve; }                  // all by level
  const GIPaymentItemCurve& ScrapConversionCurve() const { return _scrapConversionCurve; }  // what recycling yields
  const GIPaymentItemCurve& UnequipCostCurve() const { return _unequipCostCurve; }
  bool NeedsScrapConversionConfirmation() const { return Data().NeedsDustConversionConfirmation; }

  // Null if the rarity has no frame.
  Engine::Ref<Engine::Sprite> GetFrameSprite(const GameItemFacade& gameItemFacade,
                                             const Engine::Ref<Engine::Atlas>& frameAtlas) const;

 protected:
  void Prepare() override;

 private:
  GIPaymentItemCurve _levelUpCurve, _scrapConversionCurve, _unequipCostCurve;
};

}  // namespace Quib
