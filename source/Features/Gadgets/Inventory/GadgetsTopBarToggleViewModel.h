#pragma once

#include <vector>

#include "source/Common/ViewModels/ViewModel.h"

namespace Engine {
struct UiRect;
}

namespace Quib {

// A portrait has begun to follow the switch, or ceased to; tutorials may wait for it.
struct LinkBindingToGadgetsTopBarToggleManagerMessage {};
struct UnlinkBindingToGadgetsTopBarToggleManagerMessage {};

// The switch on the top bar that makes portraits show gadgets: its place and its value, which each UI state has of its
// own.
class GadgetsTopBarToggleManager : public Engine::Component {
 public:
  struct UIStateMapForTopBar {  // the switch as it is in one UI state
    std::string UIState;
    Engine::Vector2 Position;
    bool CurrentToggleState = false;
    RECORD(UIStateMapForTopBar)
  };
  Engine::Event<const UIStateMapForTopBar&> OnRefresh;  // another UI state has become the current one

  UIStateMapForTopBar* GetCurrentUIStateMap();  // the one on the highest layer; null: no current state has a switch
  void RefreshUI();

  void HandleEnable() override;
  void HandleDisable() override;

 private:
  void HandleViewStateChange(const std::string& former, const std::string& current, int32_t layer,
                             const Engine::Any& context);

  std::vector<UIStateMapForTopBar> _toggleOnUIStatesMap;
  Engine::Ref<Engine::UiRect> _toggle;
  DESCRIBED(GadgetsTopBarToggleManager)
};

class GadgetsTopBarToggleViewModel : public ViewModel {
 public:
  PropertyBinding<bool> ShowToggleButton;
  PropertyBinding<bool> IsOn;
  PropertyBinding<std::string> ToggleLabel;

  // For portraits: whether they show the characters' gadgets. False without a switch.
  static bool GetToggleState();
  static Engine::Event<bool> OnToggleChanged;  // by a tap, or by another screen

  void HandleCreation() override;
  void OnShow() override;
  void OnHide() override;
  void ToggleClick();

 private:
  void Show(const GadgetsTopBarToggleManager::UIStateMapForTopBar& state);

  Engine::Ref<GadgetsTopBarToggleManager> _gadgetsTopBarToggleManager;
  DESCRIBED(GadgetsTopBarToggleViewModel)
};

}  // namespace Quib
