#pragma once

#include "source/Features/Tower/Screen/EnduranceTowerPart.h"

namespace Quib {

struct FloorSelectedMessage;

// Sets the colours of the scenery around a tower, and the height from which it is seen. The height follows the selected
// floor.
class EnduranceTowerBackgroundViewModel : public EnduranceTowerPart {
 public:
  static constexpr const char* TOP_COLOR = "_EnduranceTopColor";
  static constexpr const char* BOTTOM_COLOR = "_EnduranceBottomColor";
  static constexpr const char* HEIGHT = "_EnduranceTowerHeight";  // from 0 at the lowest floor to 1 at the top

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
