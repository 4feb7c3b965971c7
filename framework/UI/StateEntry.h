#pragma once

#include <string>
#include <vector>

#include "engine/assets/DataAsset.h"

namespace Morvent {

// The states of a layer.
struct StateEntry {
  static constexpr const char* EmptyStateName = "NONE";  // stands for a layer without a state
  int32_t Layer = 0;
  std::vector<std::string> StateList;
  RECORD(StateEntry)
};

struct DefaultStateEntry {
  int32_t Layer = 0;
  std::string State;  // "NONE": the layer starts empty
  RECORD(DefaultStateEntry)
};

// The map of all states, shared by several UI configurations.
class StateEntrySO : public Engine::DataAsset {
 public:
  std::vector<StateEntry> StateMap;
  std::vector<DefaultStateEntry> DefaultStates;
  void CopyFromStateMap(const std::vector<StateEntry>& stateEntries,
                        const std::vector<DefaultStateEntry>& defaultStates);  // one default for each entry
  DESCRIBED(StateEntrySO)
};

}  // namespace Morvent
