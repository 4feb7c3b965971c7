#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/AllianceWars/AllianceWarsTotemInfo.h"

namespace Quib {

// A buff of a node, wherever only its icon is shown.
struct BuffInfo {
  std::string BuffId, AllianceId;  // AllianceId: whose buff it is
  bool IsExhausted = false;
  bool operator==(const BuffInfo&) const = default;
};

// The icon of a BuffInfo, or of a node's own buff.
class AllianceWarsBuffViewModel : public ViewModel {
 public:
  PropertyBinding<BuffPaletteLoadData> BuffIconPath;

  void SetData(const Engine::Any& data) override;
  DESCRIBED(AllianceWarsBuffViewModel)
};

}  // namespace Quib
