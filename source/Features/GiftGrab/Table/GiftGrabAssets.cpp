#include "source/Features/GiftGrab/Table/GiftGrabAssets.h"

#include "engine/animation/Clip.h"
#include "engine/scene/SceneObject.h"
#include "source/Features/GiftGrab/GiftGrabConfig.h"
#include "source/Features/GiftGrab/Table/GiftGrabTableColorChanger.h"

namespace Quib {

DESCRIBE(GiftGrabCardConfigAsset, Engine::DataAsset, NormalStageMaterial, JackpotStageMaterial,
         SuperJackpotStageMaterial);
DESCRIBE(GiftGrabIntroLoginPopupConfig, Engine::DataAsset, BackgroundImage, CharacterImage, ForegroundImage,
         ParticlesObject, SpecialObject);
DESCRIBE(GiftGrabPackageShaderItemsBypass, Engine::DataAsset, itemIds);
DESCRIBE(GiftGrabTableColorConfig, Engine::DataAsset, TableColorNormal, TableColorJackpot, TableColorSuperJackpot,
         Duration);
DESCRIBE(GiftGrabAnimationsContainer, Engine::DataAsset, MainUIHidden, MainIn, LootHolderIn, LootHolderOut, JackpotIn,
         JackpotInNextStage, IntroAnimationDelay, MainUIAnimationDelay, DealCardTimeInterval, WaitTimeAfterDealtCards,
         CardLeavingTimeInterval, WaitTimeAfterCardsLeft, TurnCardTimeInterval, WaitTimeAfterCardsTurned);

const Engine::Ref<Engine::Material>& GiftGrabCardConfigAsset::Of(EStageType stageType) const {
  return stageType == EStageType::SUPERJACKPOT ? SuperJackpotStageMaterial
         : stageType == EStageType::JACKPOT    ? JackpotStageMaterial
                                               : NormalStageMaterial;
}

bool GiftGrabPackageShaderItemsBypass::ContainItem(const std::string& itemId) {
  if (_known.empty()) _known.insert(itemIds.begin(), itemIds.end());
  return _known.contains(itemId);
}

void GiftGrabTableColorConfig::UpdateTableColor(EStageType stageType) const {
  const auto table = GiftGrabTableColorChanger::Instance;
  if (!table) return;
  switch (stageType) {
    case EStageType::NORMAL:
      return table->LerpColor(Duration, TableColorNormal);
    case EStageType::JACKPOT:
      return table->LerpColor(Duration, TableColorJackpot);
    case EStageType::SUPERJACKPOT:
      return table->LerpColor(Duration, TableColorSuperJackpot);
  }
}

}  // namespace Quib
