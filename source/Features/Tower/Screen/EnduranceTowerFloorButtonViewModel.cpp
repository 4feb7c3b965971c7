#include "source/Features/Tower/Screen/EnduranceTowerFloorButtonViewModel.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Tower/EnduranceTowerAssets.h"
#include "source/Features/Tower/EnduranceTowerInfo.h"
#include "source/Features/Tower/TowerMessages.h"

namespace Quib {

DESCRIBE(EnduranceTowerFloorButtonViewModel, InitializableViewModel, Selected, FloorComplete, IsTowerEntrance,
         IsCurrentFloor, Locked, FloorNumber, BackgroundImage, ButtonImage, ButtonGlowImage, BackgroundMinHeight,
         BackgroundMinWidth, ButtonSizeDelta, ButtonRect, Click);

void EnduranceTowerFloorButtonViewModel::Initialize() {
  ListenWhileShown<&EnduranceTowerFloorButtonViewModel::HandleFloor>(this);
}

void EnduranceTowerFloorButtonViewModel::OnShow() {
  ViewModelOf::OnShow();
  ClearBindings();
  if (!_data) return;
  ShowArt();
  const auto floor = _data->FloorInfo;
  IsTowerEntrance = !floor;
  if (!floor) return;
  FloorNumber = std::to_string(floor->Index() + 1);
  FloorComplete = _data->WonStages == int32_t(floor->Stages.size());
  IsCurrentFloor = _data->IsCurrentFloor;
  Locked = _data->Locked;
  Selected = _data->IsSelected;
}

void EnduranceTowerFloorButtonViewModel::OnHide() {
  _data = nullptr;
  ClearBindings();  // releases the art
  ViewModelOf::OnHide();
}

void EnduranceTowerFloorButtonViewModel::Click() {
  if (!_data || !_data->FloorInfo) return;
  Morvent::MessageRouter::RaiseMessage(FloorSelectedMessage{_data->FloorInfo->Index(), _data->FloorInfo});
}
void EnduranceTowerFloorButtonViewModel::HandleFloor(const FloorSelectedMessage& message) {
  Selected = _data && _data->FloorInfo && message.SelectedFloor->Id == _data->FloorInfo->Id;
}

// ---- The floor's art

void EnduranceTowerFloorButtonViewModel::ShowArt() {
  static constexpr float sizeWithoutArt = 250;
  BackgroundMinWidth = BackgroundMinHeight = sizeWithoutArt;
  const auto& art = _data->EnduranceTowerAssets;
  if (!art) return;
  const auto& floor = _data->FloorInfo;
  if (!floor) return ShowWall(art->BackgroundBottom);
  const bool isTop = floor->EnduranceTower->Floors.back() == floor;
  ShowWall(isTop ? art->BackgroundTop : art->BackgroundMiddle);
  ShowButton(isTop ? art->TowerTopButton : art->TowerMiddleButton);
}

void EnduranceTowerFloorButtonViewModel::ShowWall(const TowerBackgroundConfig& wall) {
  BackgroundImage = FromAtlas(wall.Sprite);
  BackgroundMinWidth = wall.MinWidth;
  BackgroundMinHeight = wall.MinHeight;
}

void EnduranceTowerFloorButtonViewModel::ShowButton(const TowerButtonConfig& button) {
  ButtonImage = FromAtlas(_data->Locked ? button.Locked : button.Unlocked);
  ButtonGlowImage = _data->Locked ? button.LockedGlow : button.UnlockedGlow;
  ButtonSizeDelta = Engine::Vector2{button.MinWidth, button.MinHeight};
  ButtonRect = Engine::Vector2{0, button.RectY};
}

Engine::Ref<Engine::Sprite> EnduranceTowerFloorButtonViewModel::FromAtlas(
    const Engine::Ref<Engine::Sprite>& sprite) const {
  const auto& atlas = _data->EnduranceTowerAssets->SpriteAtlas;
  return atlas && sprite ? atlas->Find(sprite->Name) : nullptr;
}

}  // namespace Quib
