#include "source/Game/Catalogue/Models/GIGadgetRarity.h"

#include "engine/render/Texture.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIAsset.h"

namespace Quib {

void GIGadgetRarity::Prepare() {
  _levelUpCurve = GIPaymentItemCurve(Data().LevelUpCurve);
  _scrapConversionCurve = GIPaymentItemCurve(Data().DustConversionCurve);
  _unequipCostCurve = GIPaymentItemCurve(Data().UnequipCostCurve);
}

int32_t GIGadgetRarity::GetNumberOfIntervals(Battle::EStatBoostType primaryStat,
                                             int32_t numberOfLevelsToUpgrade) const {
  static constexpr int64_t interval = 10;  // ten-thousandths
  const Client::TGadgetStatProgression& stat = AllowedPrimaryStat().at(int32_t(primaryStat));
  return int32_t(int64_t(numberOfLevelsToUpgrade) * (stat.IncreaseMaxValue - stat.IncreaseMinValue) / interval);
}

Engine::Ref<Engine::Sprite> GIGadgetRarity::GetFrameSprite(const GameItemFacade& gameItemFacade,
                                                           const Engine::Ref<Engine::Atlas>& frameAtlas) const {
  const auto frame = gameItemFacade.GetGameItemById<GIAsset>(AssetMap(Data().AssetMap)[EAssetType::Icon]);
  return frame && frameAtlas ? frameAtlas->Find(frame->EnginePath()) : nullptr;
}

}  // namespace Quib
