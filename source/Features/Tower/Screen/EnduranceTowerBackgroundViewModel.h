#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"

namespace Quib {

class EnduranceTowerEventInfo;
struct FloorSelectedMessage;

// Tells the scenery around a tower its colours, and how high the player looks. The scenery follows him floor by floor.
class EnduranceTowerBackgroundViewModel : public ViewModelOf<EnduranceTowerEventInfo> {
 public:
  static constexpr const char* TOP_COLOR = "_EnduranceTopColor";
  static constexpr const char* BOTTOM_COLOR = "_EnduranceBottomColor";
  static constexpr const char* HEIGHT = "_EnduranceTowerHeight";  // 0 the lowest floor, 1 the top

  void ResetData(const Engine::Any& data) override;  // another tower takes the place of this one
  void Initialize() override;
  void OnShow() override;
  void OnHide() override;
  void HandleFrame() override;

 private:
  void HandleFloor(const FloorSelectedMessage& message);
  void SetHeight(float height);

  float smoothnessPerFloor = 0.1f;
  float _smoothTime = 0.1f;
  float _height = 0, _targetHeight = 0, _velocity = 0;
  bool _isMoving = false;
  int32_t _floorIndex = 0;
  DESCRIBED(EnduranceTowerBackgroundViewModel)
};

}  // namespace Quib
