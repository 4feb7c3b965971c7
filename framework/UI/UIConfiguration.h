#pragma once

#include <string>
#include <unordered_set>
#include <vector>

#include "framework/UI/AbstractView.h"
#include "framework/UI/StateEntry.h"

namespace Morvent {

// Registers the states and their layers with the UI manager, binds the views below it, or all loaded ones if there are
// none, and enters the initial states.
class UIConfiguration : public Engine::Component {
 public:
  // Returns the states of the shared asset if one is assigned, otherwise the configuration's own.
  std::vector<StateEntry>& StateMap() { return _stateMapSO ? _stateMapSO->StateMap : _stateMap; }
  // Returns the configuration's own default states, or those of the shared asset if there are none.
  std::vector<DefaultStateEntry>& DefaultState() {
    return _stateMapSO && _defaultState.empty() ? _stateMapSO->DefaultStates : _defaultState;
  }
  Engine::Ref<StateEntrySO> GetStateMapSO() const { return _stateMapSO; }
  void MoveStateMapToAsset();  // used by the authoring tool

  bool ForceActiveViews() const { return _forceActiveViews; }
  void SetForceActiveViews(bool forceActiveViews) { _forceActiveViews = forceActiveViews; }
  float StateChangeCooldown() const { return _stateChangeCooldown; }
  void SetStateChangeCooldown(float seconds) { _stateChangeCooldown = seconds; }
  bool BlockStateChangeDuringTransitions() const { return _blockStateChangeDuringTransitions; }
  void SetBlockStateChangeDuringTransitions(bool doBlock) { _blockStateChangeDuringTransitions = doBlock; }

  void SetDefaultState();

  std::vector<int32_t> GetPossibleLayers();  // one per entry
  std::vector<std::string> GetPossibleStates();
  std::vector<std::string> GetAllPossibleStates();  // begins with "NONE"
  std::vector<std::string> GetPossibleStatesInLayer(int32_t layer);
  std::vector<std::string> GetAllPossibleStatesInLayer(int32_t layer);  // begins with "NONE"

  void HandleSceneStart() override;

 private:
  std::vector<Engine::Ref<AbstractView>> FindViews();
  void BindView(AbstractView& view);
  void HandleVisibilityChange(AbstractView& view, const VisibilityChangedEventArgs& e);
  void BeginWithDefaultState();

  Engine::Ref<StateEntrySO> _stateMapSO;
  std::vector<StateEntry> _stateMap;
  std::vector<DefaultStateEntry> _defaultState;
  // Activates all views once at the start; the default states are entered when all are hidden again.
  bool _forceActiveViews = false;
  float _stateChangeCooldown = 0;  // real seconds; 0 leaves the manager's
  bool _blockStateChangeDuringTransitions = false;

  bool _initialStateSet = false;
  size_t _abstractViewCount = 0;
  std::unordered_set<Engine::Ref<AbstractView>> _hiddenViewSet;
  DESCRIBED(UIConfiguration)
};

}  // namespace Morvent
