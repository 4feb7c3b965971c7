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

// Whether a state may be entered; may also put another one in its place.
class IUIStateValidator {
 public:
  virtual ~IUIStateValidator() = default;
  // currentStateList: one entry a layer, empty where nothing shows.
  virtual bool ValidateState(const std::vector<std::string>& currentStateList, std::string& targetState) = 0;
};
class DefaultUIStateValidator : public IUIStateValidator {
 public:
  bool ValidateState(const std::vector<std::string>&, std::string&) override { return true; }
};

// Told of a state that leaves a layer and the one that takes its place. Whoever comes or goes while it is raised counts
// from the next time on. A listener that fails is logged, the others are called all the same. One may ask for the next
// change at once: it comes when all have heard of this one.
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

// What the application shows: up to 32 layers with one named state each, main screens on layer 0, popups above. It only
// keeps the names and tells of their changes; views, bound through their controllers, follow.
class UIManager : public Engine::Component {
  std::unique_ptr<IDebugListenersStrategy> _debugListeners = MakeDebugListenersStrategy();  // the events need it

 public:
  static constexpr int32_t MaxLayerCount = 32, DebugLayerIndex = 31;

  // Made when first asked, and outlives all scenes. Once that one is gone, a dumb one without any state answers.
  static UIManager& Instance();

  // Shows the state on its layer; the views get the context. Nothing happens when it shows there already with an equal
  // context. While the layer cools down after a change, the last state asked for waits, without its context.
  void ChangeState(std::string viewState, Engine::Any uiContext = {});
  void ForceState(std::string viewState, Engine::Any uiContext = {});  // waits for no cooldown
  template <std::same_as<bool> T, class... A>
  void ChangeState(const std::string&, T, A&&...) = delete;  // a forced change is ForceState
  void DisableLayer(int32_t pLayer, Engine::Any context = {});

  // A layer without a state shows "NONE" to them.
  ViewStateEvent OnBeforeViewStateChange{"OnBeforeViewStateChange", *_debugListeners};
  ViewStateEvent OnAfterViewStateChange{"OnAfterViewStateChange", *_debugListeners};
  // Only tell; no state changes.
  void NotifyViewStateWillChange(const std::string& previous, const std::string& next, int32_t layer,
                                 const Engine::Any& context);
  void NotifyViewStateChanged(const std::string& previous, const std::string& next, int32_t layer,
                              const Engine::Any& context);

  Engine::OrderedMap<std::string, int32_t> PossibleStateMap;  // every state and its layer
  void RegisterState(int32_t pStateLayer, const std::string& pStateName);

  std::vector<std::string> CurrentStates() const;  // of the layers that show one, from layer 0 on
  template <class Collection>
  void GetCurrentStatesNonAlloc(Collection& list) const {
    for (const std::string& state : _currentStates) {
      if (!state.empty()) list.insert(list.end(), state);
    }
  }
  const std::vector<std::string>& OrderedStates() const { return _currentStates; }  // of all layers; empty: none
  std::vector<std::pair<std::string, Engine::Any>> CurrentStateContextMap() const;

  void SetStateChangeCooldown(float pCooldown) { _stateChangeCooldown = pCooldown; }  // real seconds
  // On: while a view leaves, requests are ignored.
  void SetBlockStateChangeDuringTransitions(bool doBlock) { _blockStateChangeDuringTransitions = doBlock; }
  void SetUIStateValidator(std::shared_ptr<IUIStateValidator> v);
  void UseDefaultUIStateValidator() { _uiStateValidator = _defaultUIStateValidator; }

  // The one controller of that class; views call it when they join.
  template <class TC>
  TC& Bind(BaseView<TC>& pView) {
    return static_cast<TC&>(BindController(typeid(TC), pView, [] { return Engine::Owned<BaseController>(new TC()); }));
  }
  template <class TC>
  Engine::Ref<TC> FindController() const {
    auto found = _controllers.find(std::type_index(typeid(TC)));
    return found == _controllers.end() ? nullptr : static_cast<TC*>(found->second.get());
  }
  void CheckAllRegisteredViews();  // forgets views that are gone
  void CheckRegisteredViews();     // and controllers without any

  const std::vector<DebugListenerItem>* GetCurrentListeners() const { return _debugListeners->GetItems(); }

  const std::string DebugState = "DEBUG_STATE_TEMP";  // the overlay for developers, by the keys [ and ]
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
  std::array<float, MaxLayerCount> _currentLayerCooldown{};  // seconds left
  std::array<std::string, MaxLayerCount> _currentStateQueue;
  float _stateChangeCooldown = 0;
  bool _blockStateChangeDuringTransitions = false;
  bool _includedDebugStates = false;
  bool _isInert = false;  // the one that answers when the real one is gone
  const std::shared_ptr<IUIStateValidator> _defaultUIStateValidator = std::make_shared<DefaultUIStateValidator>();
  std::shared_ptr<IUIStateValidator> _uiStateValidator = _defaultUIStateValidator;
  Engine::OrderedMap<std::type_index, Engine::Owned<BaseController>> _controllers;
  DESCRIBED(UIManager)
};

}  // namespace Morvent
