#include "source/Features/Tower/Screen/EnduranceTowerBackgroundViewModel.h"

#include "engine/core/Time.h"
#include "engine/render/Material.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Tower/EnduranceTowerEventInfo.h"
#include "source/Features/Tower/EnduranceTowerInfo.h"
#include "source/Features/Tower/TowerMessages.h"

namespace Quib {

DESCRIBE(EnduranceTowerBackgroundViewModel, EnduranceTowerPart, smoothnessPerFloor);

void EnduranceTowerBackgroundViewModel::Initialize() {
  ListenWhileShown<&EnduranceTowerBackgroundViewModel::HandleFloor>(this);
}

// The view begins at the foot of the tower and moves up to the player's floor.
void EnduranceTowerBackgroundViewModel::OnShow() {
  ViewModelOf::OnShow();
  if (!_data) return;
  auto& seen = Engine::Properties::Global();
  seen.Set(TOP_COLOR, _data->EnduranceTower->BackgroundTopColor);
  seen.Set(BOTTOM_COLOR, _data->EnduranceTower->BackgroundBottomColor);
  _floorIndex = 0;
  _velocity = 0;
  SetHeight(0);
}

void EnduranceTowerBackgroundViewModel::OnHide() {
  _isMoving = false;
  ViewModelOf::OnHide();
}

void EnduranceTowerBackgroundViewModel::HandleFloor(const FloorSelectedMessage& message) {
  const int32_t previous = std::exchange(_floorIndex, message.SelectedFloorIndex);
  const auto top = float(_data->EnduranceTower->Floors.size()) - 1;
  if (top <= 0) return SetHeight(0);
  _targetHeight = float(_floorIndex) / top;
  _smoothTime = smoothnessPerFloor * float(std::abs(_floorIndex - previous));
  _isMoving = true;
}

void EnduranceTowerBackgroundViewModel::HandleFrame() {
  if (!_isMoving) return;
  const float height = Engine::SmoothDamp(_height, _targetHeight, _velocity, _smoothTime, Engine::Time::Delta());
  const bool isThere = std::abs(height - _targetHeight) < 0.01f;
  SetHeight(isThere ? _targetHeight : height);
  _isMoving = !isThere;
}

void EnduranceTowerBackgroundViewModel::SetHeight(float height) {
  _height = height;
  Engine::Properties::Global().Set(HEIGHT, height);
}

}  // namespace Quib
