#pragma once

#include "engine/render/Texture.h"
#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Tower/Screen/EnduranceTowerFloorContext.h"

namespace Quib {

struct FloorSelectedMessage;
struct TowerBackgroundConfig;
struct TowerButtonConfig;

// A floor of a tower: its button, and the part of the wall around it. A tap shows the floor's stages. The entrance is a
// part of the wall without a button.
class EnduranceTowerFloorButtonViewModel : public ViewModelOf<EnduranceTowerFloorContext> {
 public:
  PropertyBinding<bool> Selected, FloorComplete, IsTowerEntrance;
  PropertyBinding<bool> IsCurrentFloor, Locked;
  PropertyBinding<std::string> FloorNumber;
  PropertyBinding<Engine::Ref<Engine::Sprite>> BackgroundImage, ButtonImage;
  PropertyBinding<Engine::Ref<Engine::Texture>> ButtonGlowImage;
  PropertyBinding<float> BackgroundMinHeight, BackgroundMinWidth;
  PropertyBinding<Engine::Vector2> ButtonSizeDelta, ButtonRect;

  void Initialize() override;
  void OnShow() override;
  void OnHide() override;
  void Click();

 private:
  void HandleFloor(const FloorSelectedMessage& message);
  void ShowArt();
  void ShowWall(const TowerBackgroundConfig& wall);
  void ShowButton(const TowerButtonConfig& button);
  Engine::Ref<Engine::Sprite> FromAtlas(const Engine::Ref<Engine::Sprite>& sprite) const;
  DESCRIBED(EnduranceTowerFloorButtonViewModel)
};

}  // namespace Quib
