#pragma once

#include "engine/render/Texture.h"
#include "source/Common/Assets/BundleAssetContainer.h"
#include "source/Common/Util/Held.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Arena/TournamentArt.h"
#include "source/Features/Teams/StageRestrictions.h"

namespace Quib {

class ArenaTournamentInfo;
struct AssignConfirmationMessage;
struct TeamSelectionContext;

// Base of the screens for attackers, defenders and saved teams: checks whether the team can be confirmed, and confirms
// it. They are parts of TeamSelectionActivatorViewModel, which calls the functions below.
class TeamSelectionViewModel : public ViewModel {
 public:
  // CanClick: the team has enough characters; CanHeal: some of them are hurt.
  PropertyBinding<bool> CanClick, IsBlockedByMandatoryRule, CanHeal;
  PropertyBinding<std::string> Title, MainDescription;  // MainDescription: a key or a finished text
  PropertyBinding<std::string> StillMissing;            // says how many characters are still missing; "": none
  PropertyBinding<std::vector<GISlotRuleLocalization>> SlotRules;  // the rules of the stage
  PropertyBinding<Engine::Ref<Engine::Texture>> CoverImage;        // the picture of a tournament
  PropertyBinding<Engine::Color> CoverColor;
  PropertyBinding<bool> HasTotem, IsLoadingTotemImage, ShowRegionBanner;
  PropertyBinding<Engine::Ref<Engine::Texture>> TotemImage, TotemImageMask;

  // Called in this order, the last three each time the screen shows. Overriding functions have to call the base.
  virtual void InitializeScreen();
  virtual void SetScreenData(const Engine::Any& data);  // a std::shared_ptr<TeamSelectionContext>
  virtual void OnScreenShow();
  virtual void OnScreenHide();

  void FinishSelection();  // called by the button; takes effect at the end of the frame
  void OpenCharacterSelectionPopup();
  void OpenCharacterHealPopup();
  void ShowBanner(bool state);

 protected:
  virtual void Finish(bool isConfirmed) = 0;  // isConfirmed: the player has already agreed to empty slots
  // For a battle: false if the team can't fight, or has already been sent.
  bool MayFight() const { return CanClick && !IsBlockedByMandatoryRule; }
  // Whether the player is now asked about empty slots; the answer calls Finish again.
  bool AsksFirst(bool isConfirmed) const;
  void UpdateSelectionBindings();

  // ---- Pictures. If one can't be had, the screen goes without it
  void ShowTournament(const ArenaTournamentInfo& tournament);  // the tournament's colours and totem
  virtual void HandleTournament(const ArenaTournamentAssets& art);
  void ShowTotem(const std::string& imagePath);

  std::shared_ptr<TeamSelectionContext> _context;  // none: no mode asks for a team

 private:
  template <class F>
  void ForEachListener(F change);
  void UpdateTower();
  void HoldTopBar();
  void HandleConfirmation(const AssignConfirmationMessage&);

  TournamentArt _art;
  BundleAssetContainer<Engine::Texture> _totem;
  std::string _totemImageId;  // of the tournament's totem
  Held _topBar;
  DESCRIBED(TeamSelectionViewModel)
};

}  // namespace Quib
