#pragma once

#include "source/Battle/Model/BattleGadget.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Gadgets/GadgetDescriptions.h"
#include "source/Features/Rewards/GadgetLook.h"

namespace Quib {

namespace Battle {
class VadovCharacter;
}
class GadgetService;
struct EndMatchMessage;
struct EnterVadovCameraMessage;
struct ExitVadovCameraMessage;

// Shows the gadgets of a fighter during a battle, and their effects.
class GadgetsToonInspectPopupViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> ToonTeam;       // the fighter's side
  PropertyBinding<std::string> CharacterName;  // a key
  PropertyBinding<bool> ShowNoGadgetsMessage;
  PropertyBinding<std::vector<Battle::BattleGadget>> CharacterGadgets;
  PropertyBinding<std::vector<GadgetSetDescriptionItemContext>> GadgetSetDescriptionItemContexts;

  void HandleCreation() override;
  void SetData(const Engine::Any& data) override;  // a Battle::VadovCharacter
  void OnShow() override;
  void ClosePopup();

 private:
  using Skills = std::vector<std::shared_ptr<const Battle::ISkill>>;

  void HandleEndMatch(const EndMatchMessage&) { ClosePopup(); }
  Skills GetGadgetSetActiveSkills(const GIGadgetSet& set) const;

  Engine::Ref<Battle::VadovCharacter> _vadovCharacter;
  DESCRIBED(GadgetsToonInspectPopupViewModel)
};

// A gadget that a fighter wears in the battle.
class GadgetItemInspectViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> SetIconPath;
  PropertyBinding<Engine::Ref<Engine::Sprite>> RarityFrame, PrimaryStatIcon;
  PropertyBinding<int32_t> Level;

  void SetData(const Engine::Any& data) override;  // a Battle::BattleGadget
  void OnHide() override;

 private:
  void HandleLook();

  GadgetLook _look;
  DESCRIBED(GadgetItemInspectViewModel)
};

// A hint that this popup exists. It is shown until the player has opened the popup once.
class GadgetBattleTopMessageViewModel : public ViewModel {
 public:
  PropertyBinding<bool> ShowTopMessage;

  void HandleCreation() override;
  void OnShow() override;
  bool TryShowTopMessage();

 private:
  void OnEnterVadovCamera(const EnterVadovCameraMessage&) { ShowTopMessage = false; }
  void OnExitVadovCamera(const ExitVadovCameraMessage&) { TryShowTopMessage(); }
  void HandleViewStateChange(const std::string& former, const std::string& current, int32_t layer, const Engine::Any&);
  DESCRIBED(GadgetBattleTopMessageViewModel)
};

}  // namespace Quib
