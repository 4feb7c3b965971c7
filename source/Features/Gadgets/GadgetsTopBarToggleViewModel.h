#pragma once

#include <vector>

#include "source/Common/ViewModels/ViewModel.h"

namespace Engine {
struct UiRect;
}

namespace Quib {

// Where the switch of the top bar stands that shows what all characters wear, and whether it is on: a state of the
// interface has its own.
class GadgetsTopBarToggleManager : public Engine::Component {
 public:
  struct UIStateMapForTopBar {
    std::string UIState;
    Engine::Vector2 Position;
    bool CurrentToggleState = false;
    RECORD(UIStateMapForTopBar)
  };
  Engine::Event<const UIStateMapForTopBar&> OnRefresh;  // another state's counts

  UIStateMapForTopBar* GetCurrentUIStateMap();  // of the highest layer; null: nothing that shows has one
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

  // For portraits: whether they show what they wear. False where there is no switch.
  static bool GetToggleState();
  static Engine::Event<bool> OnToggleChanged;  // the player has tapped it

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
