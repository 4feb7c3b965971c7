#pragma once

#include <string>
#include <unordered_set>
#include <vector>

#include "framework/UI/AbstractView.h"
#include "framework/UI/StateEntry.h"

namespace Morvent {

// Tells the UI manager which states there are and on which layers, binds the views of its scene and enters the states
// to begin with. One in the scene of the interface.
class UIConfiguration : public Engine::Component {
 public:
  // The states of the shared asset where one is assigned, else the configuration's own.
  std::vector<StateEntry>& StateMap() { return _stateMapSO ? _stateMapSO->StateMap : _stateMap; }
  // The configuration's own states, else those of the shared asset.
  std::vector<DefaultStateEntry>& DefaultState() {
    return _stateMapSO && _defaultState.empty() ? _stateMapSO->DefaultStates : _defaultState;
  }
  Engine::Ref<StateEntrySO> GetStateMapSO() const { return _stateMapSO; }
  void MoveStateMapToAsset();  // for the authoring tool

  bool ForceActiveViews() const { return _forceActiveViews; }
  void SetForceActiveViews(bool forceActiveViews) { _forceActiveViews = forceActiveViews; }
  float StateChangeCooldown() const { return _stateChangeCooldown; }
  void SetStateChangeCooldown(float seconds) { _stateChangeCooldown = seconds; }
  bool BlockStateChangeDuringTransitions() const { return _blockStateChangeDuringTransitions; }
  void SetBlockStateChangeDuringTransitions(bool doBlock) { _blockStateChangeDuringTransitions = doBlock; }

  void SetDefaultState();

  std::vector<int32_t> GetPossibleLayers();  // one for each entry
  std::vector<std::string> GetPossibleStates();
  std::vector<std::string> GetAllPossibleStates();  // "NONE" first
  std::vector<std::string> GetPossibleStatesInLayer(int32_t layer);
  std::vector<std::string> GetAllPossibleStatesInLayer(int32_t layer);  // "NONE" first

  void HandleSceneStart() override;

 private:
  std::vector<Engine::Ref<AbstractView>> FindViews();
  void BindView(AbstractView& view);
  void HandleVisibilityChange(AbstractView& view, const VisibilityChangedEventArgs& e);
  void BeginWithDefaultState();

  Engine::Ref<StateEntrySO> _stateMapSO;
  std::vector<StateEntry> _stateMap;
  std::vector<DefaultStateEntry> _defaultState;
  bool _forceActiveViews = false;  // all views run their start-up; the default states come when all have hidden again
  float _stateChangeCooldown = 0;  // real seconds; 0 leaves the manager's
  bool _blockStateChangeDuringTransitions = false;

  bool _initialStateSet = false;
  size_t _abstractViewCount = 0;
  std::unordered_set<Engine::Ref<AbstractView>> _hiddenViewSet;
  DESCRIBED(UIConfiguration)
};

}  // namespace Morvent
