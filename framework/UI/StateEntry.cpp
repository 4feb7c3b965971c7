/*
 * Fills a shared state asset from two plain lists and evens out their lengths.
 */
#include "framework/UI/StateEntry.h"

namespace Morvent {

DESCRIBE(StateEntry, void, Layer, StateList);
DESCRIBE(DefaultStateEntry, void, Layer, State);
DESCRIBE(StateEntrySO, Engine::DataAsset, StateMap, DefaultStates);

void StateEntrySO::CopyFromStateMap(const std::vector<StateEntry>& stateEntries,
                                    const std::vector<DefaultStateEntry>& defaultStates) {
  StateMap = stateEntries;
  DefaultStates = defaultStates;
  if (DefaultStates.size() > StateMap.size()) DefaultStates.resize(StateMap.size());
  while (DefaultStates.size() < StateMap.size()) {
    // With three entries and one default, this appends layers 1 and 2, numbered by position, with
    // "NONE", which SetDefaultState skips.
    DefaultStates.push_back({int32_t(DefaultStates.size()), StateEntry::EmptyStateName});
  }
}

}  // namespace Morvent
