#pragma once

#include "engine/render/Texture.h"
#include "source/Common/Assets/BundleAssetContainer.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Teams/StageRestrictions.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

struct AssignConfirmationMessage;
struct TeamSelectionArt;
struct TeamSelectionContext;

// Base of the screens for attackers, defenders and saved teams: checks whether the team can be confirmed, and confirms
// it. They are parts of TeamSelectionActivatorViewModel, which calls the functions below. What is special to a mode is
// in its context.
class TeamSelectionViewModel : public ViewModel {
 public:
  // CanClick: the team has enough characters; CanHeal: some of them are hurt.
  PropertyBinding<bool> CanClick, IsBlockedByMandatoryRule, CanHeal;
  PropertyBinding<int32_t> TeamSelectionKind;  // the look of the header: 0 usual, 1 arena, 2 boss event, 3 war, 4 tower
  PropertyBinding<std::string> Title, MainDescription;  // keys or finished texts
  PropertyBinding<std::string> StillMissing;            // says how many characters are still missing; "": none
  PropertyBinding<std::vector<GISlotRuleLocalization>> SlotRules;  // the rules of the stage
  PropertyBinding<std::string> TournamentTimer;                    // the time left to begin in this mode
  PropertyBinding<bool> HasTimer, HasHealing, HasInfo;             // HasInfo: the totem or "?" can be tapped
  PropertyBinding<Engine::Ref<Engine::Texture>> CoverImage;        // the picture of a tournament
  PropertyBinding<Engine::Color> CoverColor;
  PropertyBinding<bool> HasTotem, IsLoadingTotemImage, ShowRegionBanner;
  PropertyBinding<Engine::Ref<Engine::Texture>> TotemImage, TotemImageMask;

  // Called in this order, the last three each time the screen shows. Overriding functions have to call the base.
  virtual void InitializeScreen();
  virtual void SetScreenData(const Engine::Any& data);  // a std::shared_ptr<TeamSelectionContext>
  virtual void OnScreenShow();
  virtual void OnScreenHide();
  void HandleDisable() override;

  void FinishSelection();  // called by the button; takes effect at the end of the frame
  void OpenCharacterSelectionPopup();
  void OpenCharacterHealPopup();
  void OnTotemClick();
  void ShowBanner(bool state);

 protected:
  virtual void Finish(bool isConfirmed) = 0;  // isConfirmed: the player has already agreed to empty slots
  // For a battle: false if the team can't fight, or has already been sent.
  bool IsReadyToFight() const { return CanClick && !IsBlockedByMandatoryRule; }
  // Returns whether the player is now asked about empty slots; the answer calls Finish again.
  bool MustConfirm(bool isConfirmed) const;
  void UpdateSelectionBindings();
  virtual void HandleArt(const TeamSelectionArt& art);

  std::shared_ptr<TeamSelectionContext> _context;  // null: no mode needs a team
  ServerCountdown _clock{TournamentTimer, Engine::Bind<&TeamSelectionViewModel::HandleTimeOut>(this)};

 private:
  template <class F>
  void ForEachListener(F change);
  void ShowMode();
  void HandleHealth();
  void HandleTimeOut();
  void HandleConfirmation(const AssignConfirmationMessage&);

  BundleAssetContainer<Engine::Texture> _totem;
  SharedGuard _art, _topBar;
  DESCRIBED(TeamSelectionViewModel)
};

}  // namespace Quib
