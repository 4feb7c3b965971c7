#pragma once

#include <array>
#include <bitset>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "framework/Messaging/DebugListenersStrategy.h"
#include "framework/UI/BaseController.h"

namespace Engine {
struct ApplicationPart;
struct Scene;
enum class SceneMode : int32_t;
}  // namespace Engine

namespace Morvent {

template <class TC>
class BaseView;

// Decides whether a state may be entered; may also replace it by another.
class IUIStateValidator {
 public:
  virtual ~IUIStateValidator() = default;
  // currentStateList: one entry per layer, empty for a layer without a state.
  virtual bool ValidateState(const std::vector<std::string>& currentStateList, std::string& targetState) = 0;
};
class DefaultUIStateValidator : public IUIStateValidator {
 public:
  bool ValidateState(const std::vector<std::string>&, std::string&) override { return true; }
};

// Raised for each change of a layer's state. Listeners added or removed while it is raised count from the next time on.
// An exception in a listener is logged, and the others are still called. If a listener requests another change, that
// one follows after all listeners have received this one.
class ViewStateEvent {
 public:
  using Listener = Engine::Callback<void(const std::string& previous, const std::string& next, int32_t layer,
                                         const Engine::Any& context)>;

  ViewStateEvent(std::string name, IDebugListenersStrategy& debugListeners);
  void Add(const Listener& listener);
  void Remove(const Listener& listener);

 private:
  friend class UIManager;
  void Raise(const std::string& previous, const std::string& next, int32_t layer, const Engine::Any& context) const;

  std::string _name;
  IDebugListenersStrategy& _debugListeners;
  std::shared_ptr<const HandlerList> _listeners;
};

// Stores the current UI state of each layer: main screens are on layer 0, popups above. It only reports changes; the
// views react to them through their controllers.
class UIManager : public Engine::Component {
  std::unique_ptr<IDebugListenersStrategy> _debugListeners = MakeDebugListenersStrategy();  // used by the events

 public:
  static constexpr int32_t MaxLayerCount = 32, DebugLayerIndex = 31;

  // Created on first use and kept across scenes. After its end, an inert instance without any state is returned.
  static UIManager& Instance();

  // Enters a state on its layer and passes the context to the views. Does nothing if the state is already active with
  // an equal context. During a layer's cooldown after a change, the last requested state is kept for later, without its
  // context.
  void ChangeState(std::string viewState, Engine::Any uiContext = {});
  void ForceState(std::string viewState, Engine::Any uiContext = {});  // ignores the cooldown
  template <std::same_as<bool> T, class... A>
  void ChangeState(const std::string&, T, A&&...) = delete;  // use ForceState to force a change
  void DisableLayer(int32_t pLayer, Engine::Any context = {});

  // For a layer without a state, listeners receive "NONE".
  ViewStateEvent OnBeforeViewStateChange{"OnBeforeViewStateChange", *_debugListeners};
  ViewStateEvent OnAfterViewStateChange{"OnAfterViewStateChange", *_debugListeners};
  // These only notify the listeners and don't change a state.
  void NotifyViewStateWillChange(const std::string& previous, const std::string& next, int32_t layer,
                                 const Engine::Any& context);
  void NotifyViewStateChanged(const std::string& previous, const std::string& next, int32_t layer,
                              const Engine::Any& context);

  Engine::OrderedMap<std::string, int32_t> PossibleStateMap;  // every state and its layer
  void RegisterState(int32_t pStateLayer, const std::string& pStateName);

  std::vector<std::string> CurrentStates() const;  // of all layers with a state, from layer 0 on
  template <class Collection>
  void GetCurrentStatesNonAlloc(Collection& list) const {
    for (const std::string& state : _currentStates) {
      if (!state.empty()) list.insert(list.end(), state);
    }
  }
  const std::vector<std::string>& OrderedStates() const { return _currentStates; }  // one per layer; empty: no state
  std::vector<std::pair<std::string, Engine::Any>> CurrentStateContextMap() const;

  void SetStateChangeCooldown(float pCooldown) { _stateChangeCooldown = pCooldown; }  // real seconds
  // If true, ChangeState and ForceState do nothing while a view is being hidden.
  void SetBlockStateChangeDuringTransitions(bool doBlock) { _blockStateChangeDuringTransitions = doBlock; }
  void SetUIStateValidator(std::shared_ptr<IUIStateValidator> v);
  void UseDefaultUIStateValidator() { _uiStateValidator = _defaultUIStateValidator; }

  // Returns the controller of class TC and registers the view with it.
  template <class TC>
  TC& Bind(BaseView<TC>& pView) {
    return static_cast<TC&>(BindController(typeid(TC), pView, [] { return Engine::Owned<BaseController>(new TC()); }));
  }
  template <class TC>
  Engine::Ref<TC> FindController() const {
    auto found = _controllers.find(std::type_index(typeid(TC)));
    return found == _controllers.end() ? nullptr : static_cast<TC*>(found->second.get());
  }
  void CheckAllRegisteredViews();  // removes destroyed views
  void CheckRegisteredViews();     // also removes controllers without views

  const std::vector<DebugListenerItem>* GetCurrentListeners() const { return _debugListeners->GetItems(); }

  const std::string DebugState = "DEBUG_STATE_TEMP";  // state of the debug overlay, opened and closed with [ or ]
  void IncludeDebugStates();

  void HandleCreation() override;
  void HandleFrame() override;
  void HandleLateFrame() override;

 private:
  BaseController& BindController(std::type_index type, AbstractView& view, Engine::Owned<BaseController> (*make)());
  void Change(std::string viewState, bool force, Engine::Any uiContext);
  void Enter(int32_t layer, const std::string& viewState, const Engine::Any& uiContext);
  bool IsAnyViewHiding() const;
  void HandleSceneLoaded(Engine::Scene& scene, Engine::SceneMode mode);
  void HandleSceneUnloaded(Engine::Scene& scene);

  static Engine::Ref<UIManager> _instance;
  static Engine::Owned<UIManager> _goneInstance;
  static bool _isEnding;
  static const Engine::ApplicationPart _part;

  std::vector<std::string> _currentStates = std::vector<std::string>(MaxLayerCount);
  std::array<Engine::Any, MaxLayerCount> _currentContexts;
  std::bitset<MaxLayerCount> _coolingLayers;
  std::array<float, MaxLayerCount> _currentLayerCooldown{};  // remaining seconds
  std::array<std::string, MaxLayerCount> _currentStateQueue;
  float _stateChangeCooldown = 0;
  bool _blockStateChangeDuringTransitions = false;
  bool _includedDebugStates = false;
  bool _isInert = false;  // true for the instance used after the end of the real one
  const std::shared_ptr<IUIStateValidator> _defaultUIStateValidator = std::make_shared<DefaultUIStateValidator>();
  std::shared_ptr<IUIStateValidator> _uiStateValidator = _defaultUIStateValidator;
  Engine::OrderedMap<std::type_index, Engine::Owned<BaseController>> _controllers;
  DESCRIBED(UIManager)
};

}  // namespace Morvent
