#pragma once

#include <string>
#include <unordered_set>
#include <vector>

#include "engine/render/Material.h"

namespace Engine {
struct Clip;
struct SceneObject;
}  // namespace Engine

namespace Quib {

enum class EStageType : int32_t;

// What the cards of each kind of stage look like from behind.
struct GiftGrabCardConfigAsset : Engine::DataAsset {
  Engine::Ref<Engine::Material> NormalStageMaterial, JackpotStageMaterial, SuperJackpotStageMaterial;
  const Engine::Ref<Engine::Material>& Of(EStageType stageType) const;
  DESCRIBED(GiftGrabCardConfigAsset)
};

// What the popup shows that invites to the game. The last three may be missing.
struct GiftGrabIntroLoginPopupConfig : Engine::DataAsset {
  Engine::Ref<Engine::Texture> BackgroundImage, CharacterImage, ForegroundImage;
  Engine::Ref<Engine::SceneObject> ParticlesObject, SpecialObject;
  DESCRIBED(GiftGrabIntroLoginPopupConfig)
};

// The items that are never wrapped.
class GiftGrabPackageShaderItemsBypass : public Engine::DataAsset {
 public:
  bool ContainItem(const std::string& itemId);

 private:
  std::vector<std::string> itemIds;
  std::unordered_set<std::string> _known;  // the same, once somebody has asked
  DESCRIBED(GiftGrabPackageShaderItemsBypass)
};

// The colours of the table, by the kind of stage.
struct GiftGrabTableColorConfig : Engine::DataAsset {
  Engine::Color TableColorNormal, TableColorJackpot, TableColorSuperJackpot;
  float Duration = 0;  // seconds in which the table changes its colour
  void UpdateTableColor(EStageType stageType) const;
  DESCRIBED(GiftGrabTableColorConfig)
};

// The clips of the table, and how quickly the cards come and go: in seconds.
struct GiftGrabAnimationsContainer : Engine::DataAsset {
  Engine::Ref<Engine::Clip> MainUIHidden, MainIn;           // all but the cards, before and as it comes in
  Engine::Ref<Engine::Clip> LootHolderIn, LootHolderOut;    // the loot, while a bust puts it at risk
  Engine::Ref<Engine::Clip> JackpotIn, JackpotInNextStage;  // announce the present stage, and the next
  float IntroAnimationDelay = 0.5f, MainUIAnimationDelay = 1.5f;
  float DealCardTimeInterval = 0.15f, WaitTimeAfterDealtCards = 1;
  float CardLeavingTimeInterval = 0.15f, WaitTimeAfterCardsLeft = 1;
  float TurnCardTimeInterval = 0.35f, WaitTimeAfterCardsTurned = 1;
  DESCRIBED(GiftGrabAnimationsContainer)
};

}  // namespace Quib
