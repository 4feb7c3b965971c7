#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/core/Any.h"

namespace Quib {

ENUM(UiStateHelper, None = 0, CratePopup = 1, EndMatch = 2, CollectionResume = 3, CrateShop = 4);

struct UiStateHistory {
  std::string State;
  int32_t Layer = 0;
  int32_t Order = 0;  // 0: the newest of its layer
  bool operator==(const UiStateHistory&) const = default;
};

// The last few screens that the player has visited, for each layer.
class UiFlowFacade : public Engine::Object {
 public:
  void Initialize();

  std::map<int32_t, std::vector<UiStateHistory>> History;  // the newest last

  void SetCrateUiState(UiStateHelper state) { _crateUiState = state; }  // where the crates' popup leads when it closes
  UiStateHelper CrateUiState() { return std::exchange(_crateUiState, UiStateHelper::None); }  // and forgets it
  UiStateHelper PeekCrateUiState() const { return _crateUiState; }  // reads it without forgetting

 private:
  void OnAfterViewStateChange(const std::string& oldState, const std::string& newState, int32_t layer,
                              const Engine::Any& context);

  UiStateHelper _crateUiState = UiStateHelper::None;
};

}  // namespace Quib
