#pragma once

#include "source/Common/Assets/IAssetLoader.h"
#include "source/Game/Catalogue/ImageBindings.h"

namespace Quib {

// Shows the icon of a character's tag, such as "group_region_north". If the tag changes while loading, only the newest
// shows.
class TagIconBinding : public ImageBinding {
 public:
  void HandleDestruction() override;
  void SetValue(const Engine::Any& value) override;
  Engine::Vector3 LoadingWheelLocalScale() const override;  // no larger than the icon

 protected:
  void ShowTag(const std::string& tag);  // "" if there is none

 private:
  void ApplyAtlas(const AssetHandleRef& atlas);

  std::string _tag;
  AssetHandleRef _assetHandle;
  DESCRIBED(TagIconBinding)
};

// The icon of a region's characters.
class RegionIconBinding : public TagIconBinding {
 public:
  void SetValue(const Engine::Any& value) override;  // a GIRegion

 private:
  LatestResponse _regionTag;
  DESCRIBED(RegionIconBinding)
};

// The icon of the tag for which the current event favours a character; nothing for all others.
class HighlightedTagBinding : public TagIconBinding {
 public:
  void HandleCreation() override;
  void SetValue(const Engine::Any& value) override;  // a GICharacter

 private:
  void ShowHighlighted();

  std::string _characterId;
  DESCRIBED(HighlightedTagBinding)
};

}  // namespace Quib
