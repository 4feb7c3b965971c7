/*
 * Fits its rectangle to a layout group when it is enabled and whenever UpdateTextSize is called.
 */
#pragma once

#include "source/Common/Components/SetUITextMaxRectAfterLength.h"

namespace Quib {

class SetUILayoutMaxRectAfterLength : public CappedRect {  // a layout group
 public:
  void UpdateTextSize();
  void HandleEnable() override { UpdateTextSize(); }
  DESCRIBED(SetUILayoutMaxRectAfterLength)
};

}  // namespace Quib
