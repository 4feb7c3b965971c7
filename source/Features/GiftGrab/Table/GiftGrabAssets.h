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

// The backs of the cards, by the kind of stage.
struct GiftGrabCardConfigAsset : Engine::DataAsset {
  Engine::Ref<Engine::Material> NormalStageMaterial, JackpotStageMaterial, SuperJackpotStageMaterial;
  const Engine::Ref<Engine::Material>& Of(EStageType stageType) const;
  DESCRIBED(GiftGrabCardConfigAsset)
};

// The art of the popup that invites the player to the game. The foreground and the objects may be missing.
struct GiftGrabIntroLoginPopupConfig : Engine::DataAsset {
  Engine::Ref<Engine::Texture> BackgroundImage, CharacterImage, ForegroundImage;
  Engine::Ref<Engine::SceneObject> ParticlesObject, SpecialObject;
  DESCRIBED(GiftGrabIntroLoginPopupConfig)
};

// Items that are shown without wrapping.
class GiftGrabPackageShaderItemsBypass : public Engine::DataAsset {
 public:
  bool ContainItem(const std::string& itemId);

 private:
  std::vector<std::string> itemIds;
  std::unordered_set<std::string> _known;  // the same ids, filled by the first call
  DESCRIBED(GiftGrabPackageShaderItemsBypass)
};

// The colours of the table, by the kind of stage.
struct GiftGrabTableColorConfig : Engine::DataAsset {
  Engine::Color TableColorNormal, TableColorJackpot, TableColorSuperJackpot;
  float Duration = 0;  // seconds in which the table changes its colour
  void UpdateTableColor(EStageType stageType) const;
  DESCRIBED(GiftGrabTableColorConfig)
};

// The clips of the table, and the delays between the cards in seconds.
struct GiftGrabAnimationsContainer : Engine::DataAsset {
  Engine::Ref<Engine::Clip> MainUIHidden, MainIn;           // everything except the cards: hidden, and appearing
  Engine::Ref<Engine::Clip> LootHolderIn, LootHolderOut;    // the player's loot appears while a bust puts it at risk
  Engine::Ref<Engine::Clip> JackpotIn, JackpotInNextStage;  // announce a jackpot on this stage, or on the next one
  float IntroAnimationDelay = 0.5f, MainUIAnimationDelay = 1.5f;
  float DealCardTimeInterval = 0.15f, WaitTimeAfterDealtCards = 1;
  float CardLeavingTimeInterval = 0.15f, WaitTimeAfterCardsLeft = 1;
  float TurnCardTimeInterval = 0.35f, WaitTimeAfterCardsTurned = 1;
  DESCRIBED(GiftGrabAnimationsContainer)
};

}  // namespace Quib
