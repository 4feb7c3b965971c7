#pragma once

#include "engine/render/Texture.h"

namespace Quib {

// The button of a tower's floor.
struct TowerButtonConfig {
  float RectY = 0, MinWidth = 0, MinHeight = 0;
  Engine::Ref<Engine::Sprite> Unlocked, Locked;
  Engine::Ref<Engine::Texture> UnlockedGlow, LockedGlow;
  RECORD(TowerButtonConfig)
};

// The look of a part of a tower's wall.
struct TowerBackgroundConfig {
  float MinWidth = 0, MinHeight = 0;
  Engine::Ref<Engine::Sprite> Sprite;
  RECORD(TowerBackgroundConfig)
};

// The art of a tower, and the sizes and places of its floors.
struct EnduranceTowerAssets : Engine::DataAsset {
  Engine::Ref<Engine::Atlas> SpriteAtlas;
  Engine::Ref<Engine::Sprite> FloorNumberBanner;
  TowerBackgroundConfig BackgroundBottom, BackgroundMiddle, BackgroundTop;
  TowerButtonConfig TowerMiddleButton, TowerTopButton;
  float CentralizationOffset = 0;
  DESCRIBED(EnduranceTowerAssets)
};

}  // namespace Quib
